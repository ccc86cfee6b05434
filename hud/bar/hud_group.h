#pragma once

#include <map>
#include <memory>
#include <vector>

#include "hud/bar/hud_displays.h"
#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Pimlo {

// The heads-up display has several bars of counters, called groups, and shows one at a time.
// HudGroupController drives one of them.

// Lists the counters of one bar in the scene.
class HudGroup final : public Component {
 public:
  void Fields(FieldVisitor& f) override { f.Each(NAMED(huds)); }

  std::vector<Handle<HudView>> huds;
};

// Gives each counter of a group its controller, and slides the group in and out.
class HudGroupController {
 public:
  void Inject(Injector& i) { i(container); }
  // Hides the group. A counter of keys, or two of one currency, are errors of the scene.
  void Init(HudGroupType type, HudGroup& newView);

  HudGroupType GroupType() const { return groupType; }
  // These return null when the group has no such counter.
  CurrencyHudController* GetCurrencyHudController(CurrencyType type) const;
  BadgeHudController* GetBadgeHudController() const;

  void UpdateAll();
  // The counters listen only while the group stands still on the screen.
  Tween Show();
  Tween Hide();

 private:
  template <class Controller, class View>
  Controller& Add(View& hudView);
  void AddCurrency(CurrencyHudView& hudView);
  void AddListeners();
  void RemoveListeners();

  Container* container = nullptr;
  HudGroupType groupType = HudGroupType::Undefined;
  Handle<HudGroup> view;
  std::vector<std::shared_ptr<HudController>> huds;
  std::map<CurrencyType, CurrencyHudController*> currencyHuds;
};

}  // namespace Vexo::Pimlo
