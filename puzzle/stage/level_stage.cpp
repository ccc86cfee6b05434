#include "puzzle/stage/level_stage.h"

#include "app/sound/sound_service.h"
#include "app/text/localization_service.h"
#include "platform/base/log.h"
#include "platform/content/content.h"
#include "platform/scene/scenes.h"
#include "puzzle/stage/stage_controller.h"
#include "puzzle/stage/stage_prompter.h"

namespace Vexo::Pimlo {

using namespace Dedoduva;

namespace {

// The engine only announces events that its map doesn't hold yet, so the map is emptied each time.
class StageEventSystem final : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  StageEventSystem(DedoduvaContext& context, const std::unique_ptr<BaseStageController>& controller)
      : ReactiveSystem(context, {AddedOrRemoved(DedoduvaMatcher::StageEvents)}),
        context(context),
        controller(controller) {}

 private:
  void React(const std::vector<DedoduvaEntity*>&) override {
    const auto events = std::exchange(context.StageEvents().events, {});
    if (!controller) return;  // The engine's first tick runs before there is one.
    for (const auto& [key, message] : events) controller->ProcessDedoduvaMessage(message);
  }

  DedoduvaContext& context;
  const std::unique_ptr<BaseStageController>& controller;
};

}  // namespace

LevelStage::LevelStage() = default;

LevelStage::~LevelStage() { ClearStageView(); }

void LevelStage::Inject(Injector& i) { i(content, soundService, localizationService); }

Task<> LevelStage::Load(std::string stageId, Place newPlace) {
  place = std::move(newPlace);
  co_await LoadStageConfig(stageId);
  co_await LoadStageView(config ? config->asset : stageId);
}

Task<> LevelStage::LoadStageConfig(std::string stageId) {
  const std::string address = stageId + "_config";
  if (!content->Exists(address)) co_return;
  const Asset<std::string> text = co_await content->Load<std::string>(address);
  config = ReadJson<std::shared_ptr<StageConfig>>(*text, address);
  if (!config || config->asset.empty()) throw Error("There is no asset name in the configuration!");
}

Task<> LevelStage::LoadStageView(std::string address) {
  if (!content->Exists(address)) {
    LogWarning("Couldn't locate stage with address '" + address + "'!");
    address = "stage_debug";
  }
  const Asset<Template> document = co_await content->Load<Template>(address);
  const StageView* original = document->Root().Get<StageView>();
  if (!original || !original->scaler) throw Error(address + " has no StageView with a scaler on its root");

  ClearStageView();
  view = Copy(*document, place.parent.Get()).Get<StageView>();
  SetSoundServiceOnThisAndInChildren(view->Owner(), *soundService);
  view->scaler->SetCamera(*place.camera);
  view->scaler->SetViewPortRect(place.band);
}

void LevelStage::ClearStageView() {
  performance.End();
  controller.reset();
  if (view) Destroy(view->Owner());
}

Colour LevelStage::BackgroundTint() const { return view->BackgroundTint(); }

MakeSystem LevelStage::MakeStageEventSystem() {
  return [this](const EngineParts& engine) {
    return std::make_unique<StageEventSystem>(engine.context, controller);
  };
}

void LevelStage::InitStage(int levelTurns, const std::vector<GoalConfig>& goals, int seed) {
  if (const auto* cutscene = dynamic_cast<const CutsceneStageConfig*>(config.get())) {
    auto* stage = view->As<CutsceneStageView>();
    if (!stage) throw Error(config->asset + " is no CutsceneStageView, which its configuration needs");
    controller =
        std::make_unique<CutsceneStageController>(*stage, *localizationService, *cutscene, levelTurns, goals);
  } else {
    controller = std::make_unique<DefaultStageController>(*view, *localizationService);
  }
  if (auto* prompter = view->Owner().FindBelow<StagePrompter>()) prompter->ChooseLines(seed);
  view->SetHeld(true);
  performance.Run(controller->PlayIntro());
}

void LevelStage::Begin() { view->SetHeld(false); }

Task<> LevelStage::PlayOutro(OutcomeType outcome) { return performance.Own(controller->PlayOutro(outcome)); }

Task<> LevelStage::Replace(std::string address) {
  co_await LoadStageView(address);
  config.reset();
  InitStage(0, {}, 0);
  Begin();
}

}  // namespace Vexo::Pimlo
