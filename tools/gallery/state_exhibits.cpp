/*
 * Opens the merge popup with two sets of three figures; the strip then taps one button and follows
 * what the popup does next.
 */
#include "state/cloud/popup_merge_scene_controller.h"
#include "tools/gallery/exhibit.h"

namespace Vexo::Pimlo {
namespace {

void Merge(Visit& visit) {
  visit.Load<PopupMergeSceneController>()->ShowAndAwait({45, 1250, 118}, {152, 103100, 431}).Detach();
  if (!visit.moves) return visit.Look(1);
  visit.Look(15, 0.03);
  visit.player.Tap("ButtonB");
  visit.Look(8, 0.04);
}

const Exhibits exhibits{{.name = "merge", .open = &Merge, .moves = true}};

}  // namespace
}  // namespace Vexo::Pimlo
