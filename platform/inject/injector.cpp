/*
 * Maps types to services, which are made on first request. Several types can share one service,
 * and a separate list keeps owned services alive when their binding is replaced or removed.
 * Temporary ones stay out of that list.
 */
#include "platform/inject/injector.h"

#include <algorithm>

#include "platform/async/run.h"

namespace Vexo {

// This pointer owns nothing, so the container does not keep or destroy itself.
Container::Container() { BindValue(*this); }

Container::Container(Run& run) : Container() {
  run.OnClose(Closing::Services, [this] { Clear(); });
}

Container::~Container() { Clear(); }

void Container::Clear() {
  // The table is already empty while its entries are destroyed, so a destructor that looks
  // something up finds nothing. Then the kept services go, the latest first.
  std::exchange(bindings, {}).clear();
  while (!services.empty()) services.pop_back();
}

void Container::Set(TypeMark type, Entry entry) {
  const Service& service = *entry.service;
  // A use count of zero marks an object that is owned elsewhere.
  const bool isOwned = service.make || service.object.use_count() > 0;
  const bool isKept = std::ranges::any_of(services, [&](const std::shared_ptr<Service>& kept) {
    return kept == entry.service || (service.object && kept->object == service.object);
  });
  if (isOwned && !isKept && !entry.isTemporary) services.push_back(entry.service);
  // Needed because emplace leaves an existing entry as it is.
  Remove(type);
  bindings.emplace(type, std::move(entry));
}

// The entry is destroyed only after it has left the table, since a destructor may use the container.
void Container::Remove(TypeMark type) { const auto removed = bindings.extract(type); }

std::shared_ptr<void> Container::Find(TypeMark type) {
  const auto found = bindings.find(type);
  if (found == bindings.end()) return nullptr;
  // The copy keeps the service alive if making or filling it changes the table.
  const Entry entry = found->second;
  Service& service = *entry.service;
  // Marked as filled beforehand, so a cycle ends: if A needs B and B needs A, the second request
  // for A returns the object made so far.
  if (service.make && !std::exchange(service.isFilled, true)) {
    try {
      if (!service.object) service.object = service.make();
      service.fill(service.object.get());
    } catch (...) {
      service.isFilled = false;  // the next to ask must not get it half filled
      throw;
    }
  }
  // Shares ownership of the whole object but points to its bound type.
  return {service.object, entry.toBound(service.object.get())};
}

static std::string NameOfTarget(const std::type_info& pointer) {
  const std::string& name = TypeName(pointer);
  // Cuts off the star of the pointer type.
  return name.substr(0, name.size() - 1);
}

void* Container::FindLasting(TypeMark type, const std::type_info& pointer) {
  // A plain pointer would not keep a temporary object alive.
  if (const auto found = bindings.find(type); found != bindings.end() && found->second.isTemporary)
    throw Error(NameOfTarget(pointer) + " is bound only for a time: ask for it as a shared pointer");
  return Find(type).get();
}

void Container::ThrowNotBound(const std::type_info& pointer, const std::type_info* asker) {
  throw NotFound(NameOfTarget(pointer) + " is not bound" +
                 (asker ? ", and " + TypeName(*asker) + " needs it" : ""));
}

std::shared_ptr<Container::Service> Container::MakeValue(std::shared_ptr<void> object) {
  auto service = std::make_shared<Service>();
  service->object = std::move(object);
  return service;
}

}  // namespace Vexo
