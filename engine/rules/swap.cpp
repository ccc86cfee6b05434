/*
 * Four reactive systems hand a token on through its components. An added Swap moves the token and
 * starts its MainTimer. An added UnswapCheck then either removes Swap, which settles the move, or
 * sets Unswap. An added Unswap sends the token back if it still can and removes Swap, and the end
 * of MainTimer clears Unswap and asks for a new check. Each system moves only the token at hand,
 * so in a pair both tokens need a Swap of their own.
 */
#include "engine/frame/attempt.h"
#include "engine/frame/constants.h"
#include "engine/frame/sound_keys.h"
#include "engine/frame/systems.h"
#include "engine/frame/token_helpers.h"

// Two tokens change places, or one moves onto an empty square. They stand on their new squares at once; only
// their views take time. When the move has led to nothing, they go back and the turn is returned.
namespace Vexo::Dedoduva {

namespace {

using DedoduvaConstants::tokenSwapDurationInSeconds;

// The square that a token leaves when nobody comes the other way. Nothing falls into it for a while.
void LeaveEmpty(DedoduvaEntity* square, float seconds) {
  square->ReplaceMainTimer(seconds);
  square->RemoveContent();
}

bool HasLedToSomething(const DedoduvaEntity* token) { return token->HasGroup() || token->HasDamage(); }

// Moves each token that has received a Swap. The partner of a pair is moved by its own Swap, not
// by this one.
class StartSwapSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit StartSwapSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Added(DedoduvaMatcher::Swap)}), contexts(engine.contexts) {}

 private:
  static constexpr float emptySquareTime = 0.4f;

  void React(const std::vector<DedoduvaEntity*>& tokens) override {
    for (DedoduvaEntity* token : tokens) Start(token);
  }

  void Start(DedoduvaEntity* token) {
    const Core::Swap& swap = token->Swap();
    token->ReplaceMainTimer(tokenSwapDurationInSeconds);
    // This describes the move for the view only. It lasts as long as the main timer set above, so
    // the token stays busy until its picture has arrived.
    token->ReplaceSwapAnimation(
        {.animationDuration = tokenSwapDurationInSeconds,
         .animationMaxScale = DedoduvaConstants::tokenSwapMaxScale,
         .animationMinScale = DedoduvaConstants::tokenSwapMinScale,
         .from = swap.originSquare->Position().Vector(),
         .to = swap.targetSquare->Position().Vector(),
         .isPlayerInputToken = swap.isPlayerInputToken,
         .isGloveSwap = swap.isForced || contexts.input.PowerUp().powerUpType == PowerUpType::Glove});
    if (token->HasSpawnProtectedBlaster()) token->RemoveSpawnProtectedBlaster();
    SetLocation(token, swap.targetSquare);
    // In a pair the partner takes the origin square, so only a lone token leaves a square to be
    // emptied.
    if (!swap.otherToken) LeaveEmpty(swap.originSquare, emptySquareTime);
    if (!swap.isForced) AddSound(contexts.dedoduva, DedoduvaSoundKeys::swap);
  }

  Contexts& contexts;
};

// Accepts a swap when one of its tokens has matched, fired or been hit. It costs one turn, whoever it was.
class ResolveSwapSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit ResolveSwapSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Added(DedoduvaMatcher::UnswapCheck)}), context(engine.context) {}

 private:
  // Decide reads Swap, so a token without one must not get through. One that is already going back
  // has been decided.
  bool Filter(DedoduvaEntity* token) override { return token->HasSwap() && !token->IsUnswap(); }
  void React(const std::vector<DedoduvaEntity*>& tokens) override {
    for (DedoduvaEntity* token : tokens) Decide(token);
  }

  // A forced swap is accepted without a look at its outcome and costs nothing here. Any other
  // needs a group or damage on either token; otherwise Swap is kept, because StartUnswapSystem
  // reads the squares from it.
  void Decide(DedoduvaEntity* token) {
    token->SetUnswapCheck(false);
    const Core::Swap& swap = token->Swap();
    const DedoduvaEntity* partner = swap.otherToken;
    if (!swap.isForced) {
      if (!HasLedToSomething(token) && !(partner && HasLedToSomething(partner))) {
        token->SetUnswap(true);
        return;
      }
      // The pair pays once because Swap is removed at the end of each decision. If A and B have
      // changed places and A is decided first, B still has its Swap and the turn is counted; when
      // B follows, A has none left and nothing is counted.
      const bool isFirstOfPair = !partner || partner->HasSwap();
      if (isFirstOfPair) {
        AddMessage(context, GeneralStageEvent::TurnsPlayed, 1);
        context.ReplaceProcessedTurns(context.ProcessedTurns().amount - 1);
      }
    }
    token->RemoveSwap();
  }

  DedoduvaContext& context;
};

// Sends tokens back to their origin squares, where the move allows it, and gives one turn back.
class StartUnswapSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit StartUnswapSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Added(DedoduvaMatcher::Unswap)}), context(engine.context) {}

 private:
  void React(const std::vector<DedoduvaEntity*>& tokens) override {
    for (DedoduvaEntity* token : tokens) {
      if (CanGoBack(token))
        GoBack(token);
      else if (!token->HasMainTimer())
        token->SetUnswap(false);  // no timer would end it
      // GoBack and CanGoBack both read Swap, so it may go only after them.
      token->RemoveSwap();
    }
    // This stands outside the loop, so the two tokens of a pair handled together give back one
    // turn, not two.
    context.ReplaceSafeTurns(context.SafeTurns().amount + 1);
    AddSound(context, DedoduvaSoundKeys::swap);
  }

  // A token stays where it is while a main timer runs on it, once it has resolved, or when its
  // partner is dead or resolved. Requires Swap.
  static bool CanGoBack(const DedoduvaEntity* token) {
    const DedoduvaEntity* partner = token->Swap().otherToken;
    const bool hasLostPartner = partner && (!partner->IsAlive() || partner->HasResolved());
    return !token->HasMainTimer() && !token->HasResolved() && !hasLostPartner;
  }

  static void GoBack(DedoduvaEntity* token) {
    const Core::Swap& swap = token->Swap();
    token->ReplaceMainTimer(tokenSwapDurationInSeconds);
    token->ReplaceSwapAnimation({.animationDuration = tokenSwapDurationInSeconds,
                                 .animationMaxScale = DedoduvaConstants::tokenSwapMaxScale,
                                 .animationMinScale = DedoduvaConstants::tokenSwapMaxScale,
                                 .from = swap.targetSquare->Position().Vector(),
                                 .to = swap.originSquare->Position().Vector(),
                                 .isPlayerInputToken = swap.isPlayerInputToken});
    SetLocation(token, swap.originSquare);
    // The partner returns to the target square by its own Swap, so that square is emptied only
    // after a lone move.
    if (swap.otherToken) return;
    LeaveEmpty(swap.targetSquare, tokenSwapDurationInSeconds);
    // It comes to rest beside others again, which must not fire it.
    if (token->HasColorBlaster()) token->SetMoveBlasterWithoutTriggering(true);
  }

  DedoduvaContext& context;
};

// What has gone back is checked again where it came from.
class ResolveUnswapSystem : public Ecs::ReactiveSystem<DedoduvaEntity> {
 public:
  explicit ResolveUnswapSystem(const EngineParts& engine)
      : ReactiveSystem(engine.context, {Removed(DedoduvaMatcher::MainTimer)}), context(engine.context) {}

 private:
  // Main timers also run for other reasons, such as on emptied squares; Unswap picks out the
  // tokens meant here. A timer that has been set anew keeps the token waiting for its next end.
  bool Filter(DedoduvaEntity* token) override { return !token->HasMainTimer() && token->IsUnswap(); }
  void React(const std::vector<DedoduvaEntity*>& tokens) override {
    for (DedoduvaEntity* token : tokens) {
      token->BlasterPositionTimeStamp().ticks = context.Tick().current;
      token->SetCheck(true);
      // If the flag stayed, the end of any later main timer would bring the token here again.
      token->SetUnswap(false);
      token->SetBoardsSpreader(false);
    }
  }

  DedoduvaContext& context;
};

}  // namespace

const MakeSystem Systems::makeStartSwapSystem = Make<StartSwapSystem>;
const MakeSystem Systems::makeResolveSwapSystem = Make<ResolveSwapSystem>;
const MakeSystem Systems::makeStartUnswapSystem = Make<StartUnswapSystem>;
const MakeSystem Systems::makeResolveUnswapSystem = Make<ResolveUnswapSystem>;

}  // namespace Vexo::Dedoduva
