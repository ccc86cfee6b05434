#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/async/run.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace Vexo::Platform {

// Objects that were loaded together and go together.
class Scene final : public HandleTarget {
 public:
  const std::string& Name() const { return top->Name(); }
  // In the order of the document.
  std::vector<Object*> Roots() const { return top->Children(); }
  // "Shop/Title", beginning with a root. None when there is no such object.
  Object* Find(std::string_view path) const { return top->Find(path); }

 private:
  friend class Scenes;
  friend class Object;

  explicit Scene(std::string name);
  std::unique_ptr<Object> top;
};

// Scenes that are there whatever was downloaded; their names are their addresses.
ENUMERATION(BuildScene, ByName, Start, DebugError, ReleaseError);

// All objects of a run: injected, or `Run::Current().Get<Scenes>()`. It loads scenes, calls the hooks of
// components, and frees what was destroyed at the end of the frame.
class Scenes {
 public:
  explicit Scenes(Run& run);
  ~Scenes();
  Scenes(const Scenes&) = delete;
  Scenes& operator=(const Scenes&) = delete;

  // Beside those that are there already, and active at once. None when there is no scene of that address. One
  // that is cancelled leaves nothing behind.
  Task<Handle<Scene>> Load(std::string address, CancelToken token = CancelToken());
  Task<Handle<Scene>> Load(BuildScene scene, CancelToken token = CancelToken());
  Task<> Unload(Handle<Scene> scene);

  // Stands for the whole run, for what must outlive other scenes.
  Scene& First() const { return *scenes.front(); }
  // Fills the first scene, whose components then start the game. The application does this once.
  void Start();
  // Objects made without a parent become its roots.
  Scene& Active() const;
  void SetActive(Scene& scene) { active = &scene; }
  std::vector<Scene*> All() const;

  // Anywhere in the loaded scenes, inactive objects included.
  template <class T>
  T* Find() const {
    for (const std::unique_ptr<Scene>& scene : scenes)
      if (T* found = scene->top->FindBelow<T>()) return found;
    return nullptr;
  }
  std::size_t CountObjects() const;

  // See the functions below.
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
  std::vector<std::unique_ptr<Object>> destroyed;  // until the frame ends
};

// An object with nothing on it. Without a parent it becomes a root of the active scene.
Object& MakeObject(std::string name, Object* parent = nullptr);
// Copies the whole tree with the present values of all named fields; whatever is no field starts fresh. The
// local placement stays. References within the tree lead to the copies, others stay.
Object& Copy(const Object& original, Object* parent = nullptr);
Object& Copy(const Template& original, Object* parent = nullptr);
// The component's counterpart on a copy of its object.
template <std::derived_from<Component> T>
T& Copy(const T& original, Object* parent = nullptr) {
  return *Copy(original.Owner(), parent).template Get<T>();
}
// Its components are told at once; then it leaves its parent, and handles to it become none. A delay is in
// seconds.
void Destroy(Object& object);
void Destroy(Handle<Object> object, float delay);

}  // namespace Vexo::Platform
