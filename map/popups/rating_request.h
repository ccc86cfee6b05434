#pragma once

#include "app/core/command.h"
#include "platform/services/forward.h"
#include "ui/popups/popup_message_scene_controller.h"

namespace Vexo::Pimlo {

class GameStateInfoService;
class IConfigService;
class ICustomerSupportService;
class IGameStateService;
class SceneControllerService;
class TrackingService;

// TryShowRatingsPopupCommand asks whether the player likes the game. After a yes it asks for a rating in the
// store, and after a no it offers to write to customer support. It does nothing once the player has rated, or
// wants no more questions.
class TryShowRatingsPopupCommand final : public CommandAsync {
 public:
  void Inject(Injector& i) override;

 private:
  Task<> ExecuteInternal() override;
  Task<> AskForRating();
  Task<> AskForFeedback();
  void Report(std::string_view step);

  SceneControllerService* sceneControllerService = nullptr;
  IConfigService* configService = nullptr;
  IGameStateService* gameStateService = nullptr;
  GameStateInfoService* gameStateInfoService = nullptr;
  Container* container = nullptr;
  ICustomerSupportService* customerSupportService = nullptr;
  TrackingService* trackingService = nullptr;
  RatingPage* ratingPage = nullptr;
};

// The first question is a message with a scene of its own.
class PopupRatingLikeSceneController final : public PopupMessageSceneController {};

class PopupRatingSceneRoot final : public PopupSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Text> titleText, bodyText, toggleText;
  Handle<ClickButton> yesButton, noButton;
  Handle<Toggle> toggle;  // "Don't ask again"
};

// This popup asks the second question. Its check box is saved at once, and counts as having rated.
class PopupRatingSceneController : public PopupSceneController<PopupRatingSceneRoot> {
 public:
  void Inject(Injector& i) override;
  // Ends when the popup is hidden again, with true for the yes button.
  Task<bool> ShowAndAwaitResult(bool likesGame);

 private:
  void Prepare(bool likesGame);
  void AddListeners() override;

  LocalizationService* localizationService = nullptr;
  IGameStateService* gameStateService = nullptr;
  GameStateInfoService* gameStateInfoService = nullptr;
  TrackingService* trackingService = nullptr;
};

// This is the same popup with other pictures, for a player who does not like the game.
class PopupRatingFeedbackSceneController final : public PopupRatingSceneController {};

}  // namespace Vexo::Pimlo
