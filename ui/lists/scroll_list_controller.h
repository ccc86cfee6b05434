#pragma once

#include <memory>

#include "app/scene/scene_controller.h"
#include "app/sound/sound_service.h"
#include "platform/canvas/layout.h"
#include "ui/lists/template_pool.h"

namespace Vexo::Pimlo {

// ScrollListController shows a list of data. Each item gets a view, derived from ListElementView, and a
// controller that implements IListElementViewController.

// Returns the element's rectangle in world coordinates, which on a canvas are pixels of the screen.
Rect BoundsOf(const Object& element);

// The base class of the view of one item.
class ListElementView : public Component {
 public:
  Rect GetBounds() const { return BoundsOf(Owner()); }
};

template <class TData, std::derived_from<ListElementView> TView>
class IListElementViewController : public IDisposable {
 public:
  virtual TView& View() const = 0;
  virtual void Init(TView& view, const TData& data, int index) = 0;
};

// Tells whether the rectangles share more than an edge.
bool Overlap(const Rect& a, const Rect& b);

// The list creates a controller for each item and fills in its services. It keeps the views and reuses them
// when the data changes.
//
//   auto list = container->Create<ScrollListController<Bundle, BundleView, BundleController>>();
//   list->Init(*sceneRoot->bundleTemplate, viewPort, *sceneRoot->content);
//   list->UpdateData(bundles);
template <class TData, std::derived_from<ListElementView> TView,
          std::derived_from<IListElementViewController<TData, TView>> TController>
class ScrollListController final : public IDisposable {
 public:
  void Inject(Injector& i) { i(container, soundService); }

  // An item counts as visible when it overlaps `viewPort`, which is in world coordinates.
  void Init(const TView& original, Rect viewPort, Object& content) {
    viewPortRect = viewPort;
    contentRoot = &content;
    pool.emplace(content);
    pool->template Register<TView>(original, 1);
  }

  void UpdateData(const std::vector<TData>& data) {
    DisposeControllers();
    for (const TData& item : data) Add(item);
    for (; views.size() > data.size(); views.pop_back()) pool->Despawn(*views.back());
    LayoutNow(*contentRoot);
  }

  void Add(const TData& data) {
    const std::size_t index = controllers.size();
    std::shared_ptr<TController> controller = container->Create<TController>();
    controller->Init(GetView(index), data, static_cast<int>(index));
    controllers.push_back(std::move(controller));
  }

  void RemoveController(const TController& controller) {
    for (std::size_t i = 0; i < controllers.size(); i++) {
      if (controllers[i].get() != &controller) continue;
      const std::shared_ptr<TController> removed = controllers[i];
      controllers.erase(controllers.begin() + static_cast<std::ptrdiff_t>(i));
      removed->Dispose();
      pool->Despawn(*views[i]);
      views.erase(views.begin() + static_cast<std::ptrdiff_t>(i));
      return;
    }
  }

  const std::vector<std::shared_ptr<TController>>& Controllers() const { return controllers; }
  std::vector<TController*> GetVisibleElements() const {
    std::vector<TController*> visible;
    for (const std::shared_ptr<TController>& controller : controllers)
      if (IsElementVisible(controller->View())) visible.push_back(controller.get());
    return visible;
  }
  bool IsElementVisible(const TView& view) const { return Overlap(view.GetBounds(), viewPortRect); }

  void SetActive(bool active) {
    for (const std::shared_ptr<TController>& controller : controllers)
      controller->View().Owner().SetActive(active);
  }
  // Hides the views and disposes their controllers. The list can be filled again afterwards.
  void Dispose() override {
    SetActive(false);
    DisposeControllers();
  }

 private:
  TView& GetView(std::size_t index) {
    if (index == views.size()) views.push_back(&pool->template Spawn<TView>());
    TView& view = *views[index];
    SetSoundServiceOnThisAndInChildren(view.Owner(), *soundService);  // some views play a sound on activation
    view.Owner().SetActive(true);
    return view;
  }
  void DisposeControllers() {
    for (const std::shared_ptr<TController>& controller : controllers) controller->Dispose();
    controllers.clear();
  }

  Container* container = nullptr;
  ISoundService* soundService = nullptr;
  Rect viewPortRect;
  Handle<Object> contentRoot;
  std::optional<TemplatePool> pool;
  std::vector<Handle<TView>> views;  // one for each controller; they stay after `Dispose`
  std::vector<std::shared_ptr<TController>> controllers;
};

}  // namespace Vexo::Pimlo
