#pragma once

#include "app/core/command.h"
#include "ui/popups/popup_scene_controller.h"

namespace Vexo::Pimlo {

// PopupInfoSceneController is the popup behind the question mark of the play popup and the win popup.

class LocalizationService;
class SceneControllerService;

ENUMERATION(InfoType, ByName, Star);

class PopupInfoSceneRoot final : public PopupSceneRoot {
 public:
  void Fields(FieldVisitor& f) override;

  Handle<Object> starsInfoPanel;
};

// Explains how a level's three stars and its crown are won.
class PopupInfoSceneController final : public PopupSceneController<PopupInfoSceneRoot> {
 public:
  void Inject(Injector& i) override;

  void Init(InfoType infoType);
  // The explanations appear once the popup stands.
  Task<> ShowAndAwait() override;

 private:
  LocalizationService* localizationService = nullptr;
};

// Opens the popup that explains the stars, and ends when it is open.
class LoadPopupInfoCommandAsync final : public CommandAsync {
 public:
  void Inject(Injector& i) override { i(sceneControllerService); }
  LoadPopupInfoCommandAsync& Init(InfoType type) {
    infoType = type;
    return *this;
  }

 private:
  Task<> ExecuteInternal() override;

  SceneControllerService* sceneControllerService = nullptr;
  InfoType infoType = InfoType::Star;
};

// The question mark that opens that popup. Its template is level/info_button.
class InfoButtonView final : public Component {
 public:
  void Fields(FieldVisitor& f) override;
  void Inject(Injector& i) override { i(container); }

  // The button answers taps until the lifetime ends.
  void AddListeners(Lifetime& listeners);

 private:
  Handle<Button> button;
  InfoType infoType = InfoType::Star;
  Container* container = nullptr;
};

}  // namespace Vexo::Pimlo
