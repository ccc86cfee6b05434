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
// Members are plain pointers; one whose type is not bound becomes null. A subclass calls its base first.
class Injector {
 public:
  explicit Injector(Container& container) : container(container) {}

  template <class... Service>
  void operator()(Service*&... members);

 private:
  Container& container;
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
    return TypeRef(typeid(T), MarkOf<T>(), &MakeObject<T>, &ToExact<T>);
  }

  // Without namespace: "HudSceneController".
  const std::string& Name() const { return TypeName(*type); }
  std::type_index Index() const { return *type; }
  bool operator==(const TypeRef& other) const { return *type == *other.type; }

 private:
  friend class Container;

  TypeRef(const std::type_info& type, TypeMark mark, std::shared_ptr<Base> (*make)(Container&),
          void* (*toExact)(Base*))
      : type(&type), mark(mark), make(make), toExact(toExact) {}

  template <class T>
  static std::shared_ptr<Base> MakeObject(Container& container);
  template <class T>
  static void* ToExact(Base* object) {
    return dynamic_cast<T*>(object);
  }

  const std::type_info* type;
  TypeMark mark;
  std::shared_ptr<Base> (*make)(Container&);
  void* (*toExact)(Base*);
};

// Makes objects by their type and fills in the services they name. There is one per run:
// `Run::Current().Get<Container>()`.
//
// The container itself is bound, too. A bound service is made when it is first asked for, and known before
// its own services are filled in, so that services may name each other in a ring. For the same reason
// constructors only store. Whatever was ever bound lives until the run ends: unbinding only hides it.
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

  template <class T>
  void Unbind() {
    bindings.erase(MarkOf<T>());
  }
  template <class Base>
  void Unbind(const TypeRef<Base>& type) {
    bindings.erase(type.mark);
  }

  template <class T>
  bool Has() const {
    return bindings.contains(MarkOf<T>());
  }
  // None when it is not bound.
  template <class T>
  T* Get() {
    return static_cast<T*>(Find(MarkOf<T>()));
  }

  // A new object of a type that need not be bound, filled.
  template <class T>
  std::shared_ptr<T> Create() {
    auto object = std::make_shared<T>();
    Fill(*object);
    return object;
  }
  template <class Base>
  std::shared_ptr<Base> Create(const TypeRef<Base>& type) {
    return type.make(*this);
  }

  // Again for an object that is used again: every service it names is replaced by the present one.
  template <class T>
  void Fill(T& object) {
    Injector injector(*this);
    if constexpr (Injectable<T>) object.Inject(injector);
  }

 private:
  struct Service {
    std::function<std::shared_ptr<void>()> make;
    std::function<void(void*)> fill;
    std::shared_ptr<void> object;
  };
  struct Entry {
    std::shared_ptr<Service> service;
    std::function<void*(void*)> toBound;  // from the object's own type to the one it is bound as
  };

  void Clear();
  void Set(TypeMark type, Entry entry);
  void* Find(TypeMark type);
  static std::shared_ptr<Service> MakeValue(std::shared_ptr<void> object);

  std::unordered_map<TypeMark, Entry> bindings;
  std::vector<std::shared_ptr<Service>> services;  // all that were ever bound
};

template <class... Types>
class Container::Binding {
 public:
  explicit Binding(Container& container) : container(container) {}

  template <class Implementation>
  void To() {
    static_assert((std::derived_from<Implementation, Types> && ...));
    auto service = std::make_shared<Service>();
    service->make = [] { return std::make_shared<Implementation>(); };
    service->fill = [&to = container](void* object) { to.Fill(*static_cast<Implementation*>(object)); };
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

template <class... Service>
void Injector::operator()(Service*&... members) {
  ((members = container.Get<Service>()), ...);
}

template <class Base>
template <class T>
std::shared_ptr<Base> TypeRef<Base>::MakeObject(Container& container) {
  return container.Create<T>();
}

}  // namespace Vexo::Platform
