#include "platform/scene/scenes.h"

#include <algorithm>

#include "platform/async/guard.h"
#include "platform/content/content.h"
#include "platform/draw/texture_loader.h"
#include "platform/scene/tree_copier.h"

namespace Vexo {

Scene::Scene(std::string name) : top(new Object(std::move(name))) {
  top->scene = this;
  top->isTop = top->living = top->active = true;
}

Scenes::Scenes(Run& run) : container(run.Get<Container>()) {
  Add("Start");
  run.On(Stage::Update, [this] { Update(); });
  run.On(Stage::Late, [this] { LateUpdate(); });
  run.On(
      Stage::End, [this] { std::exchange(destroyed, {}).clear(); }, Order::Last);
  run.OnClose(Closing::Scenes, [this] { Close(); });
}

Scenes::~Scenes() = default;

void Scenes::Start() {
  const auto document = GetAsset<Template>(Assets(), First().Name());
  if (!document) throw NotFound("There is no scene \"" + First().Name() + "\" to start with");
  Fill(First(), *document);
}

Task<Handle<Scene>> Scenes::Load(std::string address, CancelToken token) {
  co_await NextFrame(token);
  const auto document = GetAsset<Template>(Assets(), address);
  if (!document) co_return nullptr;
  co_await TexturesReady(token);
  Scene& scene = Add(std::move(address));
  const Handle<Scene> loaded(&scene);
  Fill(scene, *document);
  co_return loaded;
}

void Scenes::Fill(Scene& scene, const Template& document) {
  const std::unique_ptr<Object> copy = TreeCopier::Copy(document.Top());
  const std::vector<Object*> roots = copy->Children();
  for (Object* root : roots) scene.top->Insert(copy->Release(*root), scene.top->children.size());
  BeginLife(roots);
}

Task<Handle<Scene>> Scenes::Load(BuildScene scene, CancelToken token) {
  return Load(NameOf(scene), std::move(token));
}

Task<> Scenes::Unload(Handle<Scene> scene) {
  const auto found =
      std::find_if(scenes.begin(), scenes.end(), [&](const auto& s) { return s.get() == scene.Get(); });
  if (found == scenes.end() || found == scenes.begin()) co_return;  // gone or going, or the first one
  std::unique_ptr<Scene> unloaded = std::move(*found);
  scenes.erase(found);
  EndLife(*unloaded->top);
  unloaded->top->scene = nullptr;
  destroyed.push_back(std::move(unloaded->top));
  unloaded.reset();
  co_await NextFrame();
}

Scene& Scenes::Add(std::string name) {
  return *scenes.emplace_back(std::unique_ptr<Scene>(new Scene(std::move(name))));
}

Scene& Scenes::Active() const { return active ? *active : First(); }

std::vector<Scene*> Scenes::All() const {
  std::vector<Scene*> all;
  for (const std::unique_ptr<Scene>& scene : scenes) all.push_back(scene.get());
  return all;
}

static std::size_t CountTree(const Object& object) {
  std::size_t count = 1;
  for (int i = 0; i < object.ChildCount(); i++) count += CountTree(object.Child(i));
  return count;
}

std::size_t Scenes::CountObjects() const {
  std::size_t count = 0;
  for (const std::unique_ptr<Scene>& scene : scenes) count += CountTree(*scene->top) - 1;
  return count;
}

Content& Scenes::Assets() const { return *container.Get<Content>(); }

Object& Scenes::Make(std::string name, Object* parent) {
  return Begin(std::unique_ptr<Object>(new Object(std::move(name))), parent);
}

Object& Scenes::Copy(const Object& original, Object* parent) {
  return Begin(TreeCopier::Copy(original), parent);
}

Object& Scenes::Copy(const Template& original, Object* parent) { return Copy(original.Root(), parent); }

Object& Scenes::Begin(std::unique_ptr<Object> object, Object* parent) {
  Object& begun = *object;
  Object& above = parent ? *parent : *Active().top;
  above.Insert(std::move(object), above.children.size());
  BeginLife({&begun});
  return begun;
}

static void Collect(const Object& object, std::vector<Component*>& all) {
  for (const std::unique_ptr<Component>& component : object.Components()) all.push_back(component.get());
  for (int i = 0; i < object.ChildCount(); i++) Collect(object.Child(i), all);
}

void Scenes::BeginLife(const std::vector<Object*>& roots) {
  std::vector<Component*> all;
  for (Object* root : roots) {
    Collect(*root, all);
    root->SetLiving();
    root->held = true;
  }
  for (Component* component : all) Guard([&] { container.Fill(*component); });
  for (Component* component : all)
    if (!component->IsGone()) component->Begin();
  for (Object* root : roots) {
    root->held = root->dying;
    root->RefreshActivity();
  }
}

void Scenes::EndLife(Object& object) {
  object.held = object.dying = true;
  object.RefreshActivity();
  std::vector<Component*> all;
  Collect(object, all);
  for (Component* component : all) {
    const bool isStillHere = component->owner == &object || component->owner->IsBelow(object);
    if (isStillHere && std::exchange(component->created, false)) Guard([&] { component->Destroyed(); });
  }
  object.EndLives();
}

void Scenes::Destroy(Object& object) {
  if (object.IsGone() || object.dying) return;
  EndLife(object);
  destroyed.push_back(object.parent->Release(object));
}

void Scenes::List(Component& component) {
  if (component.running) {
    component.slot = running.size();
    running.push_back(&component);
  } else {
    running[component.slot] = nullptr;
  }
}

void Scenes::Update() {
  std::size_t kept = 0;
  for (Component* component : running) {
    if (!component) continue;
    component->slot = kept;
    running[kept++] = component;
  }
  running.resize(kept);
  updated = kept;
  for (std::size_t i = 0; i < updated; i++)
    if (running[i]) Guard([&] { running[i]->Update(); });
}

void Scenes::LateUpdate() {
  for (std::size_t i = 0; i < updated; i++)
    if (running[i]) Guard([&] { running[i]->LateUpdate(); });
}

// The first scene stands till the last moment: hooks may still make objects.
void Scenes::Close() {
  for (std::size_t i = scenes.size(); i-- > 0;) EndLife(*scenes[i]->top);
  destroyed.clear();
}

Object& MakeObject(std::string name, Object* parent) {
  return Run::Current().Get<Scenes>().Make(std::move(name), parent);
}

Object& Copy(const Object& original, Object* parent) {
  return Run::Current().Get<Scenes>().Copy(original, parent);
}

Object& Copy(const Template& original, Object* parent) {
  return Run::Current().Get<Scenes>().Copy(original, parent);
}

void Destroy(Object& object) { Run::Current().Get<Scenes>().Destroy(object); }

static Task<> DestroyLater(Handle<Object> object, float delay) {
  co_await Seconds(delay);
  if (object) Destroy(*object);
}

void Destroy(Handle<Object> object, float delay) { DestroyLater(std::move(object), delay).Detach(); }

}  // namespace Vexo
