/*
 * Asks the player up to two questions and reports each step as a "rating" event with its own step
 * name. TryShowRatingsPopupCommand counts the showing, asks whether the player likes the game, and
 * uses the answer to open one of two further popups, which share the code of
 * PopupRatingSceneController. A yes there leads to the store page or to the support conversation.
 * The check box of the second popup writes the same flag that the command tests at its start, so a
 * ticked box keeps later runs from asking.
 */
#include "map/popups/rating_request.h"

#include "account/support_meta_data.h"
#include "app/config/config_service.h"
#include "app/core/amounts.h"
#include "app/scene/scene_controller_service.h"
#include "app/support/customer_support_service.h"
#include "app/text/loca_keys.h"
#include "app/text/localization_service.h"
#include "app/tracking/tracking_command.h"
#include "platform/services/rating_page.h"
#include "state/player/game_state_info_service.h"
#include "state/saving/game_state_service.h"
#include "ui/widgets/click_button.h"

namespace Vexo::Pimlo {

namespace {

class TrackingRatingFunnelCommand final : public TrackingCommand {
 public:
  void Inject(Injector& i) override {
    TrackingCommand::Inject(i);
    i(gameStateInfoService);
  }
  // Reads the count from the injected service, so Inject has to run first. The command raises the
  // count before its first report. On the first showing it goes from 0 to 1, and the events of
  // that run carry 1.
  void Init(std::string_view step) {
    SetEventId("rating");
    AddTrackingParameter("rating", step);
    AddTrackingParameter("rating_count", gameStateInfoService->RatingsPopupCount());
  }

 private:
  GameStateInfoService* gameStateInfoService = nullptr;
};

}  // namespace

void TryShowRatingsPopupCommand::Inject(Injector& i) {
  i(sceneControllerService, configService, gameStateService, gameStateInfoService, container,
    customerSupportService, trackingService, ratingPage);
}

void TryShowRatingsPopupCommand::Report(std::string_view step) {
  trackingService->Send<TrackingRatingFunnelCommand>(step);
}

Task<> TryShowRatingsPopupCommand::ExecuteInternal() {
  if (gameStateInfoService->HasRatedGame()) co_return;
  // The showing is counted before the popup opens, so it counts even if the player never answers.
  gameStateService->ExecuteTransaction([this] {
    gameStateInfoService->SetRatingsPopupCount(SaturatingAdd(gameStateInfoService->RatingsPopupCount(), 1));
  });
  Report("1_open");

  auto* popup = co_await sceneControllerService->OpenAsync<PopupRatingLikeSceneController>();
  const PopupResult answer =
      co_await popup->ShowAndAwait(LocaKeys::PopupRating_Title_Fun, LocaKeys::PopupRating_Body_Fun,
                                   LocaKeys::General_Button_Yes, LocaKeys::General_Button_No);
  // Every result other than Confirmed counts as a dislike and leads to the feedback question.
  const bool likes = answer == PopupResult::Confirmed;
  Report(likes ? "2_like" : "2_dislike");
  const Task<> question = likes ? AskForRating() : AskForFeedback();
  co_await question;
}

Task<> TryShowRatingsPopupCommand::AskForRating() {
  auto* popup = co_await sceneControllerService->OpenAsync<PopupRatingSceneController>();
  const bool rates = co_await popup->ShowAndAwaitResult(true);
  Report(rates ? "3_like_rate" : "3_like_no");
  if (!rates) co_return;
  // The flag is set as soon as the player agrees, before the store page opens. Whether a rating is
  // really left there is not checked, and the next run of the command returns at once.
  gameStateService->ExecuteTransaction([this] { gameStateInfoService->SetHasRatedGame(true); });
  ratingPage->Open(configService->PlatformVersionConfig().storeUrl);
}

// Leaves the rated flag alone. Unless the box was ticked, a later run of the command asks again,
// whatever the player answers here.
Task<> TryShowRatingsPopupCommand::AskForFeedback() {
  auto* popup = co_await sceneControllerService->OpenAsync<PopupRatingFeedbackSceneController>();
  const bool writes = co_await popup->ShowAndAwaitResult(false);
  Report(writes ? "3_dislike_contact" : "3_dislike_no");
  if (!writes) co_return;
  // The tag and the description of the progress are handed over before the conversation is shown.
  customerSupportService->AddTag(CustomerSupportConstants::Tags::Feedback);
  DescribeProgressToSupport(*container);
  customerSupportService->ShowConversation();
}

void PopupRatingSceneRoot::Fields(FieldVisitor& f) {
  PopupSceneRoot::Fields(f);
  f.Each(NAMED(titleText, bodyText, toggleText, yesButton, noButton, toggle));
}

void PopupRatingSceneController::Inject(Injector& i) {
  InjectPopup(i);
  i(localizationService, gameStateService, gameStateInfoService, trackingService);
}

Task<bool> PopupRatingSceneController::ShowAndAwaitResult(bool likesGame) {
  const Task<PopupResult> asked = Ask([this, likesGame] { Prepare(likesGame); });
  const PopupResult answer = co_await asked;
  // The command goes no further when the flag is already set, so a set flag here comes from the
  // box. AskForRating sets the flag only after this method has returned, so a plain yes is not
  // reported as "deactivate".
  if (gameStateInfoService->HasRatedGame()) trackingService->Send<TrackingRatingFunnelCommand>("deactivate");
  co_return answer == PopupResult::Confirmed;
}

// Fills the shared popup for one of its two uses. The title, the body and the no button depend on
// likesGame, while the yes button and the box read the same in both.
void PopupRatingSceneController::Prepare(bool likesGame) {
  using namespace LocaKeys;
  const auto text = [this](std::string_view key) { return localizationService->GetText(key); };
  const PopupRatingSceneRoot& root = *sceneRoot;
  root.titleText->SetText(text(likesGame ? PopupRating_Title_Rating : PopupRating_Title_Feedback));
  root.bodyText->SetText(text(likesGame ? PopupRating_Body_Rating : PopupRating_Body_Feedback));
  root.noButton->SetText(text(likesGame ? PopupRating_Button_Later : General_Button_No));
  root.yesButton->SetText(text(General_Button_Yes));
  root.toggleText->SetText(text(PopupRating_Toggle));

  // The box can be ticked while the popup still moves, so its listener lasts for the whole showing.
  root.toggle->SetOnSilently(gameStateInfoService->HasRatedGame());
  // Each change is written in its own transaction, whichever button follows. Unticking the box
  // writes false again, but a yes to the rating question sets the flag to true afterwards in any
  // case.
  root.toggle->changed.Add(showing, [this](bool isOn) {
    gameStateService->ExecuteTransaction([&] { gameStateInfoService->SetHasRatedGame(isOn); });
  });
}

void PopupRatingSceneController::AddListeners() {
  PopupSceneController::AddListeners();
  sceneRoot->yesButton->clicked.Add(listeners, [this] { Answer(PopupResult::Confirmed); });
  sceneRoot->noButton->clicked.Add(listeners, [this] { Answer(PopupResult::Cancelled); });
}

}  // namespace Vexo::Pimlo
