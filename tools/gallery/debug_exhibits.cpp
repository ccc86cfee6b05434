/*
 * Shows the debug menu: the strip follows it just after opening, and the still sheet has its start
 * and a text panel further down.
 */
#include "state/seams/navigator.h"
#include "tools/gallery/exhibit.h"

namespace Vexo::Pimlo {
namespace {

void Menu(Visit& visit) {
  visit.Await(visit.Get<INavigator>()->OpenDebugMenu());
  if (visit.moves) return visit.Look(12, 0.05);
  visit.Look(1);
  visit.player.ScrollTo(Element("TextPanel").Number(2));
  visit.Look(1);
}

const Exhibits exhibits{{.name = "debug_menu", .open = &Menu, .moves = true}};

}  // namespace
}  // namespace Vexo::Pimlo
