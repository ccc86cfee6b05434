#include "platform/inject/injector.h"

#include "platform/async/run.h"

namespace Vexo::Platform {

Container::Container() { BindValue(*this); }

Container::Container(Run& run) : Container() {
  run.OnClose(Closing::Services, [this] { Clear(); });
}

Container::~Container() { Clear(); }

void Container::Clear() {
  bindings.clear();
  while (!services.empty()) services.pop_back();
}

void Container::Set(TypeMark type, Entry entry) {
  if (services.empty() || services.back() != entry.service) services.push_back(entry.service);
  bindings.insert_or_assign(type, std::move(entry));
}

void* Container::Find(TypeMark type) {
  const auto found = bindings.find(type);
  if (found == bindings.end()) return nullptr;
  const std::shared_ptr<Service> service = found->second.service;
  const auto toBound = found->second.toBound;
  if (!service->object) {
    service->object = service->make();
    service->fill(service->object.get());
  }
  return toBound(service->object.get());
}

std::shared_ptr<Container::Service> Container::MakeValue(std::shared_ptr<void> object) {
  auto service = std::make_shared<Service>();
  service->object = std::move(object);
  return service;
}

}  // namespace Vexo::Platform
