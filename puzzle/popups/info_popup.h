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
  void Fields(Platform::FieldVisitor& f) override;

  Platform::Handle<Platform::Object> starsInfoPanel;
};

// Explains how a level's three stars and its crown are won.
class PopupInfoSceneController final : public PopupSceneController<PopupInfoSceneRoot> {
 public:
  void Inject(Platform::Injector& i) override;

  void Init(InfoType infoType);
  // The explanations appear once the popup stands.
  Platform::Task<> ShowAndAwait() override;

 private:
  LocalizationService* localizationService = nullptr;
};

// Opens the popup that explains the stars, and ends when it is open.
class LoadPopupInfoCommandAsync final : public CommandAsync {
 public:
  void Inject(Platform::Injector& i) override { i(sceneControllerService); }
  LoadPopupInfoCommandAsync& Init(InfoType type) {
    infoType = type;
    return *this;
  }

 private:
  Platform::Task<> ExecuteInternal() override;

  SceneControllerService* sceneControllerService = nullptr;
  InfoType infoType = InfoType::Star;
};

// The question mark that opens that popup. Its template is level/info_button.
class InfoButtonView final : public Platform::Component {
 public:
  void Fields(Platform::FieldVisitor& f) override;
  void Inject(Platform::Injector& i) override { i(container); }

  // The button answers taps until the lifetime ends.
  void AddListeners(Platform::Lifetime& listeners);

 private:
  Platform::Handle<Platform::Button> button;
  InfoType infoType = InfoType::Star;
  Platform::Container* container = nullptr;
};

}  // namespace Vexo::Pimlo
