#include "engine/frame/attempt.h"
#include "engine/frame/ports.h"
#include "engine/frame/systems.h"

// What the game hears of an attempt: the messages of each tick, their totals, and notices on the screen.
namespace Vexo::Dedoduva {

namespace {

class SendMessagesSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit SendMessagesSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context,
                       {Added(DedoduvaMatcher::Resolved), Added(DedoduvaMatcher::ProcessedTurns),
                        Added(DedoduvaMatcher::HammerPowerUp)}),
        context(engine.context) {}

 private:
  void React(const std::vector<DedoduvaEntity*>& entities) override {
    for (const DedoduvaEntity* entity : entities) Tell(*entity);
  }

  // The hammer counts when it is aimed, and its target when that is destroyed.
  void Tell(const DedoduvaEntity& entity) {
    if (entity.HasProcessedTurns())
      AddMessage(context, GeneralStageEvent::Turn, entity.ProcessedTurns().amount);
    if (entity.HasResolved()) {
      if (entity.HasBlaster()) AddMessage(context, entity.Blaster().type, 0);
      if (entity.HasFace()) AddMessage(context, entity.Face().color, 0);
    } else if (entity.IsHammerPowerUp()) {
      AddMessage(context, PowerUpType::Hammer, 0);
    }
  }

  DedoduvaContext& context;
};

class MessagesCollectorSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit MessagesCollectorSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {AddedOrRemoved(DedoduvaMatcher::Messages)}),
        context(engine.context) {}

 private:
  void React(const std::vector<DedoduvaEntity*>&) override {
    auto& totals = context.MessagesCollector().values;
    for (const DedoduvaMessage& message : context.Messages().queue) {
      if (message.enumValue == EnumValue(GeneralStageEvent::Turn))
        totals[message.enumValue] = message.amount;  // turns left, not a count
      else
        ++totals[message.enumValue];
    }
  }

  DedoduvaContext& context;
};

class ShowToastSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit ShowToastSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Added(DedoduvaMatcher::Toast)}),
        context(engine.context),
        ui(engine.ui) {}

 private:
  bool Filter(DedoduvaEntity* entity) override {
    return entity->HasToast() && !context.IsPostPuzzlePhaseTriggered() && !IsLevelOver(context);
  }
  void React(const std::vector<DedoduvaEntity*>& toasts) override {
    const Core::Toast& toast = toasts.front()->Toast();
    if (ui) ui->ShowToast(toast.firstKey, toast.secondKey);
  }

  DedoduvaContext& context;
  IDedoduvaUI* ui;
};

}  // namespace

const MakeSystem Systems::makeSendMessagesSystem = Make<SendMessagesSystem>;
const MakeSystem Systems::makeMessagesCollectorSystem = Make<MessagesCollectorSystem>;
const MakeSystem Systems::makeShowToastSystem = Make<ShowToastSystem>;

}  // namespace Vexo::Dedoduva
