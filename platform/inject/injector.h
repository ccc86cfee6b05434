#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <string>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "platform/base/type_name.h"

namespace Vexo::Platform {

class Container;
class Run;

// Goes through the services that an object names, and fills them in:
//   void Inject(Injector& i) { i(soundService, timeService); }
// Members are plain pointers, or shared pointers for what is bound with `BindTemporary`. A subclass calls its
// base first.
class Injector {
 public:
  // `asker` is named in errors. Without one, every service is optional.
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

// Tells types apart, also those of which a header only knows the name.
using TypeMark = const char*;
template <class T>
inline char typeMark = 0;
template <class T>
TypeMark MarkOf() {
  return &typeMark<T>;
}

// A type as a value: for lists of things to make, and as a key. Base is what its objects are used as.
template <class Base>
class TypeRef {
 public:
  template <std::derived_from<Base> T>
  static TypeRef Of() {
    return TypeRef(typeid(T), MarkOf<T>(), &MakeObject<T>, &ToExact<T>, &RenewObject<T>);
  }

  // Without namespace: "HudSceneController".
  const std::string& Name() const { return TypeName(*type); }
  std::type_index Index() const { return *type; }
  bool operator==(const TypeRef& other) const { return *type == *other.type; }

  // A new object whose services are not filled in yet.
  std::shared_ptr<Base> Make() const { return make(); }
  // Destroys an object of this type and makes a new one in its place, so that pointers to it stay good.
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

// Makes objects by their type and fills in the services they name. There is one per run:
// `Run::Current().Get<Container>()`.
//
// The container itself is bound, too. A bound service is made when it is first asked for, and known before
// its own services are filled in, so that services may name each other in a ring. For the same reason
// constructors only store. Whatever was bound lives until the run ends, so that no pointer to it dangles:
// unbinding only hides it. The exception is what is bound with `BindTemporary`.
class Container {
 public:
  Container();
  explicit Container(Run& run);
  ~Container();
  Container(const Container&) = delete;
  Container& operator=(const Container&) = delete;

  template <class... Types>
  class Binding;

  // Bind<Clock>() binds to itself, Bind<IStore, IShop>().To<LocalStore>() one object to several types.
  // Binding again replaces.
  template <class... Types>
  Binding<Types...> Bind();
  template <class T>
  void BindValue(std::shared_ptr<T> object);
  // Lives elsewhere, at least as long as the run.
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
  // The same for an object that is made when it is first asked for.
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
  // These give null when it is not bound.
  template <class T>
  T* TryGet() {
    return static_cast<T*>(FindLasting(MarkOf<T>(), typeid(T*)));
  }
  template <class T>
  std::shared_ptr<T> TryGetShared() {
    return std::static_pointer_cast<T>(Find(MarkOf<T>()));
  }

  // A new object of a type that need not be bound, filled.
  template <class T>
  std::shared_ptr<T> Create() {
    auto object = std::make_shared<T>();
    Fill(*object);
    return object;
  }

  // Again for an object that is used again: every service it names is replaced by the present one.
  template <class T>
  void Fill(T& object) {
    Injector injector(*this, &typeid(object));
    if constexpr (Injectable<T>) object.Inject(injector);
  }
  // Fills in what is bound by now, for an object whose other services are still on their way.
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
    std::function<void*(void*)> toBound;  // from the object's own type to the one it is bound as
    bool isTemporary = false;
  };

  void Clear();
  void Set(TypeMark type, Entry entry);
  void Remove(TypeMark type);
  std::shared_ptr<void> Find(TypeMark type);
  // Types are named by their pointers here, because a header may know no more of them than their names.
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

}  // namespace Vexo::Platform
