#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <string>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "platform/base/type_name.h"

namespace Vexo {

// Dependency injection. The Container keeps the services of a run, and the Injector fills in those that an
// object names in its function `Inject`.

class Container;
class Run;

// Goes through the services that an object names, and fills them in:
//   void Inject(Injector& i) { i(soundService, timeService); }
// Members are plain pointers, or shared pointers for what is bound with `BindTemporary`. A subclass calls its
// base first.
class Injector {
 public:
  // Errors name the type `asker`. If it is null, every service is optional.
  Injector(Container& container, const std::type_info* asker) : container(container), asker(asker) {}

  // A service that is not bound is an error.
  template <class... Member>
  void operator()(Member&... members) {
    (Set(members, asker), ...);
  }
  // A service that is not bound becomes null.
  template <class... Member>
  void Optional(Member&... members) {
    (Set(members, nullptr), ...);
  }

 private:
  template <class Service>
  void Set(Service*& member, const std::type_info* requiredBy);
  template <class Service>
  void Set(std::shared_ptr<Service>& member, const std::type_info* requiredBy);

  Container& container;
  const std::type_info* asker;
};

template <class T>
concept Injectable = requires(T& object, Injector& injector) {
  object.Inject(injector);
};

// Identifies a type, even one that is only forward-declared.
using TypeMark = const char*;
template <class T>
inline char typeMark = 0;
template <class T>
TypeMark MarkOf() {
  return &typeMark<T>;
}

// Represents a type derived from Base as a value, so that it can stand in a list or be a key.
template <class Base>
class TypeRef {
 public:
  template <std::derived_from<Base> T>
  static TypeRef Of() {
    return TypeRef(typeid(T), MarkOf<T>(), &MakeObject<T>, &ToExact<T>, &RenewObject<T>);
  }

  // Returns the name without its namespace, such as "HudSceneController".
  const std::string& Name() const { return TypeName(*type); }
  std::type_index Index() const { return *type; }
  bool operator==(const TypeRef& other) const { return *type == *other.type; }

  // Creates an object whose services are not filled in yet.
  std::shared_ptr<Base> Make() const { return make(); }
  // Destroys an object of this type and constructs a new one in its place, so that pointers to it stay valid.
  void Renew(Base& object) const { renew(object); }

 private:
  friend class Container;

  TypeRef(const std::type_info& type, TypeMark mark, std::shared_ptr<Base> (*make)(), void* (*toExact)(Base*),
          void (*renew)(Base&))
      : type(&type), mark(mark), make(make), toExact(toExact), renew(renew) {}

  template <class T>
  static std::shared_ptr<Base> MakeObject() {
    return std::make_shared<T>();
  }
  template <class T>
  static void RenewObject(Base& object) {
    T* exact = &dynamic_cast<T&>(object);
    std::destroy_at(exact);
    std::construct_at(exact);
  }
  template <class T>
  static void* ToExact(Base* object) {
    return dynamic_cast<T*>(object);
  }

  const std::type_info* type;
  TypeMark mark;
  std::shared_ptr<Base> (*make)();
  void* (*toExact)(Base*);
  void (*renew)(Base&);
};

// Creates objects by their type and fills in the services that they name. There is one per run:
// `Run::Current().Get<Container>()`. The container itself can be injected too.
//
// A bound service is created when it is first asked for. It can be handed out before its own services are
// filled in, so services may depend on each other in a cycle. For the same reason a constructor must not use
// other services. Whatever was bound lives until the run ends, so no pointer to it dangles: unbinding only
// hides it. The exception is what is bound with `BindTemporary`.
class Container {
 public:
  Container();
  explicit Container(Run& run);
  ~Container();
  Container(const Container&) = delete;
  Container& operator=(const Container&) = delete;

  template <class... Types>
  class Binding;

  // Bind<Clock>() binds a class to itself. Bind<IStore, IShop>().To<LocalStore>() binds several types to one
  // object. A new binding replaces the old one.
  template <class... Types>
  Binding<Types...> Bind();
  template <class T>
  void BindValue(std::shared_ptr<T> object);
  // Binds an object that is owned elsewhere. It must live at least as long as the run.
  template <class T>
  void BindValue(T& object) {
    BindValue(std::shared_ptr<T>(std::shared_ptr<void>(), &object));
  }
  template <class Base>
  void BindValue(const TypeRef<Base>& type, std::shared_ptr<Base> object) {
    void* exact = type.toExact(object.get());
    Set(type.mark, {MakeValue(std::move(object)), [exact](void*) { return exact; }});
  }

  // Binds what comes and goes many times in a run, such as an attempt at a level. Once it is unbound or
  // replaced, it is freed with its last holder. So it is only handed out as a shared pointer.
  template <class T>
  void BindTemporary(std::shared_ptr<T> object) {
    Set(MarkOf<T>(), {MakeValue(std::move(object)), [](void* same) { return same; }, true});
  }
  // Like the function above, but the object is created when it is first asked for.
  template <class T>
  void BindTemporary() {
    Set(MarkOf<T>(), {MakeService<T>(), [](void* same) { return same; }, true});
  }

  template <class T>
  void Unbind() {
    Remove(MarkOf<T>());
  }
  template <class Base>
  void Unbind(const TypeRef<Base>& type) {
    Remove(type.mark);
  }

  template <class T>
  bool Has() const {
    return bindings.contains(MarkOf<T>());
  }
  // These throw an error with the name of the type when it is not bound.
  template <class T>
  T* Get() {
    if (!Has<T>()) ThrowNotBound(typeid(T*), nullptr);
    return TryGet<T>();
  }
  template <class T>
  std::shared_ptr<T> GetShared() {
    if (!Has<T>()) ThrowNotBound(typeid(T*), nullptr);
    return TryGetShared<T>();
  }
  // These return null when the type is not bound.
  template <class T>
  T* TryGet() {
    return static_cast<T*>(FindLasting(MarkOf<T>(), typeid(T*)));
  }
  template <class T>
  std::shared_ptr<T> TryGetShared() {
    return std::static_pointer_cast<T>(Find(MarkOf<T>()));
  }

  // Creates an object and fills in its services. Its type need not be bound.
  template <class T>
  std::shared_ptr<T> Create() {
    auto object = std::make_shared<T>();
    Fill(*object);
    return object;
  }

  // Fills in the object's services. If it had some already, they are replaced by those that are bound now.
  template <class T>
  void Fill(T& object) {
    Injector injector(*this, &typeid(object));
    if constexpr (Injectable<T>) object.Inject(injector);
  }
  // Fills in the services that are bound by now, and sets the others to null.
  template <Injectable T>
  void FillAvailable(T& object) {
    Injector injector(*this, nullptr);
    object.Inject(injector);
  }

 private:
  friend class Injector;

  struct Service {
    std::function<std::shared_ptr<void>()> make;
    std::function<void(void*)> fill;
    std::shared_ptr<void> object;
    bool isFilled = false;
  };
  struct Entry {
    std::shared_ptr<Service> service;
    std::function<void*(void*)> toBound;  // casts from the object's own type to the bound type
    bool isTemporary = false;
  };

  void Clear();
  void Set(TypeMark type, Entry entry);
  void Remove(TypeMark type);
  std::shared_ptr<void> Find(TypeMark type);
  // These take the type of a pointer to the service, because the service itself may only be forward-declared.
  void* FindLasting(TypeMark type, const std::type_info& pointer);
  [[noreturn]] static void ThrowNotBound(const std::type_info& pointer, const std::type_info* asker);
  template <class T>
  std::shared_ptr<Service> MakeService() {
    auto service = std::make_shared<Service>();
    service->make = [] { return std::make_shared<T>(); };
    service->fill = [this](void* object) { Fill(*static_cast<T*>(object)); };
    return service;
  }
  static std::shared_ptr<Service> MakeValue(std::shared_ptr<void> object);

  std::unordered_map<TypeMark, Entry> bindings;
  std::vector<std::shared_ptr<Service>> services;  // all that are kept until the run ends
};

template <class... Types>
class Container::Binding {
 public:
  explicit Binding(Container& container) : container(container) {}

  template <class Implementation>
  void To() {
    static_assert((std::derived_from<Implementation, Types> && ...));
    const auto service = container.template MakeService<Implementation>();
    (container.Set(MarkOf<Types>(), {service,
                                     [](void* object) -> void* {
                                       return static_cast<Types*>(static_cast<Implementation*>(object));
                                     }}),
     ...);
  }

 private:
  Container& container;
};

template <class... Types>
Container::Binding<Types...> Container::Bind() {
  Binding<Types...> binding(*this);
  if constexpr (sizeof...(Types) == 1) {
    if constexpr ((std::default_initializable<Types> && ...)) (binding.template To<Types>(), ...);
  }
  return binding;
}

template <class T>
void Container::BindValue(std::shared_ptr<T> object) {
  Set(MarkOf<T>(), {MakeValue(std::move(object)), [](void* same) { return same; }});
}

template <class Service>
void Injector::Set(Service*& member, const std::type_info* requiredBy) {
  member = container.TryGet<Service>();
  if (!member && requiredBy) Container::ThrowNotBound(typeid(Service*), requiredBy);
}

template <class Service>
void Injector::Set(std::shared_ptr<Service>& member, const std::type_info* requiredBy) {
  member = container.TryGetShared<Service>();
  if (!member && requiredBy) Container::ThrowNotBound(typeid(Service*), requiredBy);
}

}  // namespace Vexo
