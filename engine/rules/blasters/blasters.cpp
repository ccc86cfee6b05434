#include "engine/rules/blasters/blasters.h"

#include <utility>

#include "engine/frame/attempt.h"
#include "engine/frame/directions.h"
#include "engine/frame/lists.h"
#include "engine/frame/token_helpers.h"
#include "engine/rules/rules.h"
#include "platform/base/error.h"
#include "platform/base/log.h"

namespace Vexo::Dedoduva {

FiringSystem::FiringSystem(DedoduvaContext& context, std::vector<CheckResult> results)
    : ReactiveSystem(context, {Added(DedoduvaMatcher::Group)}),
      context(context),
      results(std::move(results)) {}

bool FiringSystem::Filter(DedoduvaEntity* token) {
  return token->HasGroup() && Includes(results, token->Group().result) && token->HasBlaster() &&
         !token->HasResolved() && !token->IsMoveBlasterWithoutTriggering() &&
         !token->HasSpawnProtectedBlaster();
}

void FiringSystem::React(const std::vector<DedoduvaEntity*>& tokens) {
  for (DedoduvaEntity* token : tokens) Fire(token, token->Group().result);
}

void BlastSquare(DedoduvaEntity* square, DestructionType destruction, bool spreadsBoards) {
  if (square->HasContent()) return ReceiveBlasterDamage(square->Content().sqob, destruction, spreadsBoards);
  square->SetBlasterMark(true);
  if (spreadsBoards) square->SetBoards(true);
}

void PlaceBlasterEffectOnSquare(DedoduvaEntity* square, BlasterType type, DedoduvaContext& context,
                                bool isBoardsSpreader) {
  if (type == BlasterType::Bomb) {
    square->ReplaceBombBlasterProgress(CheckResult::BombBlasterTriggered, isBoardsSpreader);
    return;
  }
  if (type != BlasterType::LineH && type != BlasterType::LineV) throw OutOfRange("type");
  const Direction forward = type == BlasterType::LineH ? Direction::E : Direction::N;
  for (Direction direction : {forward, Invert(forward)})
    CreateRocket(context, direction, square->Position().VectorInt(), false, isBoardsSpreader);
  PlayLineBlasterSound(context);
}

void TriggerBlaster(DedoduvaEntity* token, BlasterType type, DedoduvaContext& context, bool withBoards,
                    DestructionType destruction) {
  if (!token->HasBlaster()) LogError("Trigger Blaster should only be called on blaster entities");
  DedoduvaEntity* square = token->Location().square;
  const bool spreadsBoards = square->IsBoards() || withBoards;
  switch (type) {
    case BlasterType::Smart:
      token->SetCheck(true);
      token->SetBoardsSpreader(spreadsBoards);
      return;
    case BlasterType::LineV:
    case BlasterType::LineH:
      return TriggerLineBlaster(token, type, context, spreadsBoards, destruction);
    case BlasterType::Bomb:
      square->ReplaceBombBlasterProgress(CheckResult::BombBlasterTriggered, spreadsBoards);
      return AddResolvedIfHasNone(token, DestructionType::Hide);
    case BlasterType::Color:
      token->SetBoardsSpreader(spreadsBoards);
      token->ReplaceGroup(CheckResult::ColorBlasterTriggered, noGroupId);
      return;
    case BlasterType::LineBoards:
      token->SetCheck(true);
      token->SetBoardsSpreader(true);
      token->Damageable().vulnerabilities = Without(token->Damageable().vulnerabilities, DamageType::Reveal);
      token->ReplaceGroup(CheckResult::LineBlasterBoardsTriggered, noGroupId);
      return;
    case BlasterType::None:
      break;
  }
  throw OutOfRange("type");
}

}  // namespace Vexo::Dedoduva
