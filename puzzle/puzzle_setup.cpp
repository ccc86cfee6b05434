/*
 * Registers the sorting layers and component types from which the puzzle's scene, popups and views
 * are built. The function is one flat run of calls, grouped by where the parts appear: the board's
 * scene, the stage, the screen around the board, the popups, the squares, the pieces, and last the
 * projectiles and effects. A new component class needs its header above and a line in the fitting
 * group. Scene controllers such as PopupWinDedoduvaSceneController have no line, since they get
 * their services through Inject and only their roots have fields to be filled.
 */
#include "puzzle/puzzle_setup.h"

#include "engine/frame/constants.h"
#include "puzzle/popups/buy_item_popup.h"
#include "puzzle/popups/info_popup.h"
#include "puzzle/popups/interludes.h"
#include "puzzle/popups/lose_popup.h"
#include "puzzle/popups/play_popup.h"
#include "puzzle/popups/quit_popup.h"
#include "puzzle/popups/rested_panel.h"
#include "puzzle/popups/stamina_popups.h"
#include "puzzle/popups/win_popup.h"
#include "puzzle/scene/board_animations_view.h"
#include "puzzle/scene/dedoduva_scene_root.h"
#include "puzzle/screen/booster_placement_animation.h"
#include "puzzle/screen/dedoduva_ui_scene_root.h"
#include "puzzle/screen/mission_toast.h"
#include "puzzle/stage/stage_actor.h"
#include "puzzle/stage/stage_prompter.h"
#include "puzzle/stage/stage_view.h"
#include "puzzle/views/background_views.h"
#include "puzzle/views/blaster_views.h"
#include "puzzle/views/kite_view.h"
#include "puzzle/views/piece_view.h"
#include "puzzle/views/projectile_views.h"
#include "puzzle/views/square_view.h"

namespace Vexo::Pimlo {

// Has to run before a document that holds one of these components is loaded, since the document
// can only name types that are known by then.
void RegisterPuzzleComponents() {
  // Renderers choose their layer by name, as BoardAnimationsView does when it moves its dark
  // sheet, so the names are made known here along with the components.
  RegisterSortingLayer(Dedoduva::DedoduvaConstants::sortingLayerDedoduvaTokens);
  RegisterSortingLayer(Dedoduva::DedoduvaConstants::sortingLayerDedoduvaFX);

  // DedoduvaSceneRoot has handles to the four types below it, so the scene's document needs all
  // five.
  RegisterComponent<DedoduvaSceneRoot>();
  RegisterComponent<DedoduvaInputReceiver>();
  RegisterComponent<DedoduvaAssets>();
  RegisterComponent<BoardScaler>();
  RegisterComponent<BoardAnimationsView>();

  RegisterComponent<StageView>();
  RegisterComponent<CutsceneStageView>();
  RegisterComponent<StageScaler>();
  RegisterComponent<StageBackground>();
  RegisterComponent<StageActorView>();
  RegisterComponent<CharacterStageView>();
  RegisterComponent<StagePrompter>();
  RegisterComponent<PuppetFace>();

  RegisterComponent<DedoduvaUISceneRoot>();
  RegisterComponent<TurnsDisplay>();
  RegisterComponent<BoosterPlacementAnimation>();
  RegisterComponent<GoalView>();
  RegisterComponent<GoalsPanelView>();
  RegisterComponent<DedoduvaRequirementPanelView>();
  RegisterComponent<StarMeterView>();
  RegisterComponent<MeterStarView>();
  RegisterComponent<StarsProgress>();
  RegisterComponent<BottomBarView>();
  RegisterComponent<PowerUpButton>();
  RegisterComponent<BoosterInventorySlot>();
  RegisterComponent<PowerUpExplanationView>();
  RegisterComponent<DedoduvaMenuView>();
  RegisterComponent<PostPuzzlePhaseView>();
  RegisterComponent<LevelTypeView>();
  RegisterComponent<PopupToastMissionGoalsSceneRoot>();

  RegisterComponent<PopupPlayDedoduvaSceneRoot>();
  // The win popup takes two types of its own: the root, and the star view that its starViews point
  // to. It also points to LevelTypeView, DedoduvaRequirementPanelView and InfoButtonView, which
  // other groups of this function register.
  RegisterComponent<PopupWinDedoduvaSceneRoot>();
  RegisterComponent<WinOverlayStarView>();
  RegisterComponent<PopupLoseDedoduvaSceneRoot>();
  RegisterComponent<PopupQuitDedoduvaSceneRoot>();
  RegisterComponent<PopupBuyItemSceneRoot>();
  RegisterComponent<PopupInfoSceneRoot>();
  RegisterComponent<InfoButtonView>();
  RegisterComponent<RestedPanelView>();
  RegisterComponent<PopupRestedBonusEmptySceneRoot>();
  RegisterComponent<PopupRestedBonusFullSceneRoot>();
  RegisterComponent<RestedBonusTransitionSceneRoot>();
  RegisterComponent<BrokenBoneSceneRoot>();

  RegisterComponent<SquareView>();
  RegisterComponent<SpecialSpawnerView>();
  RegisterComponent<BackgroundCellView>();
  RegisterComponent<BackgroundCellLayerView>();
  RegisterComponent<BoardsBackgroundCellLayerView>();
  RegisterComponent<BoardBackgroundCellLayerView>();
  RegisterComponent<BoardsView>();
  RegisterComponent<DonutGoalView>();

  RegisterComponent<PieceView>();
  RegisterComponent<BlasterView>();
  RegisterComponent<ColorBlasterTokenView>();
  RegisterComponent<LineBlasterTokenView>();
  RegisterComponent<BombBlasterTokenView>();
  RegisterComponent<SmartBlasterTokenView>();
  RegisterComponent<SqobParameterView>();
  // DedoduvaAssets keeps an inactive one of these to be copied, so it has to be a component
  // although it isn't fetched by name like the views.
  RegisterComponent<SqobParameterParticlesProvider>();
  RegisterComponent<GoalEffect>();
  RegisterComponent<GoalFlights>();

  RegisterComponent<ColorBlasterProjectileView>();
  RegisterComponent<LineBlasterProjectileView>();
  RegisterComponent<SmartBlasterProjectileView>();
  RegisterComponent<SmartBlasterShadowView>();
  RegisterComponent<BombEffectView>();
  RegisterComponent<DoubleBombEffectView>();
  RegisterComponent<ParticleSystemGate>();
  RegisterComponent<SharedEffects>();
}

}  // namespace Vexo::Pimlo
