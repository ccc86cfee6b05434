#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/async/run.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace Vexo {

// Scenes loads and owns every Scene of a run. The functions at the end create, copy and destroy objects.

// A set of objects that are loaded and unloaded together.
class Scene final : public HandleTarget {
 public:
  const std::string& Name() const { return top->Name(); }
  // Returns the roots in the order of the document.
  std::vector<Object*> Roots() const { return top->Children(); }
  // Finds an object by a path that begins with a root, such as "Shop/Title". Returns null when there is none.
  Object* Find(std::string_view path) const { return top->Find(path); }

 private:
  friend class Scenes;
  friend class Object;

  explicit Scene(std::string name);
  std::unique_ptr<Object> top;
};

// The scenes that are always built in and need no download. Their names are their addresses.
ENUMERATION(BuildScene, ByName, Start, DebugError, ReleaseError);

// Loads scenes, calls the hooks of components, and frees destroyed objects at the end of the frame. Inject
// it, or use `Run::Current().Get<Scenes>()`.
class Scenes {
 public:
  explicit Scenes(Run& run);
  ~Scenes();
  Scenes(const Scenes&) = delete;
  Scenes& operator=(const Scenes&) = delete;

  // Adds a scene to those that are loaded; its objects are active at once. The handle is null when the
  // address is unknown. A cancelled load leaves nothing behind.
  Task<Handle<Scene>> Load(std::string address, CancelToken token = CancelToken());
  Task<Handle<Scene>> Load(BuildScene scene, CancelToken token = CancelToken());
  Task<> Unload(Handle<Scene> scene);

  // The first scene lasts for the whole run. It holds the objects that must outlive other scenes.
  Scene& First() const { return *scenes.front(); }
  // Fills the first scene, whose components then start the game. The application does this once.
  void Start();
  // Objects that are made without a parent become roots of the active scene.
  Scene& Active() const;
  void SetActive(Scene& scene) { active = &scene; }
  std::vector<Scene*> All() const;

  // Returns the first such component in the loaded scenes, on inactive objects too, or null.
  template <class T>
  T* Find() const {
    for (const std::unique_ptr<Scene>& scene : scenes)
      if (T* found = scene->top->FindBelow<T>()) return found;
    return nullptr;
  }
  std::size_t CountObjects() const;

  // These implement the free functions below.
  Object& Make(std::string name, Object* parent);
  Object& Copy(const Object& original, Object* parent);
  Object& Copy(const Template& original, Object* parent);
  void Destroy(Object& object);

 private:
  friend class Component;
  friend class Object;

  Content& Assets() const;
  Scene& Add(std::string name);
  void Fill(Scene& scene, const Template& document);
  Object& Begin(std::unique_ptr<Object> object, Object* parent);
  void List(Component& component);
  void BeginLife(const std::vector<Object*>& roots);
  void EndLife(Object& object);
  void Update();
  void LateUpdate();
  void Close();

  Container& container;
  std::vector<std::unique_ptr<Scene>> scenes;
  Handle<Scene> active;
  std::vector<Component*> running;                 // in the order in which they were enabled; gaps are null
  std::size_t updated = 0;                         // how many of them had their update in this frame
  std::vector<std::unique_ptr<Object>> destroyed;  // kept until the frame ends
};

// Creates an empty object. Without a parent it becomes a root of the active scene.
Object& MakeObject(std::string name, Object* parent = nullptr);
// Copies the whole tree with its local placement and the current values of all named fields. Other members
// get their initial values. References within the tree lead to the copies, and other references stay the
// same.
Object& Copy(const Object& original, Object* parent = nullptr);
Object& Copy(const Template& original, Object* parent = nullptr);
// Copies the component's object, and returns the matching component of the copy.
template <std::derived_from<Component> T>
T& Copy(const T& original, Object* parent = nullptr) {
  return *Copy(original.Owner(), parent).template Get<T>();
}
// Tells the object's components at once. Then the object leaves its parent, and handles to it become null.
// The delay is in seconds.
void Destroy(Object& object);
void Destroy(Handle<Object> object, float delay);

}  // namespace Vexo
