#pragma once

#include <functional>
#include <string>
#include <typeindex>
#include <vector>

#include "state/seams/tutorial_service.h"
#include "tutorial/overlay/tutorial_scene_controller.h"

namespace Vexo::Pimlo {

class MapStateService;

// A tutorial is a list of steps that run one after the other. Each step builds the overlay and sets the mode,
// which says what leads to the next. Past the last step the overlay hides, and `onCompleted` is raised.
//
// Tutorials derive from `BaseTutorial` below, and are listed in tutorial_service.cpp.
class Tutorial {
 public:
  virtual ~Tutorial() = default;
  virtual void Inject(Injector& i) { i(mapStateService); }

  // The exact type of the trigger data that can start it. The next two functions are given no other.
  virtual std::type_index TriggerType() const = 0;
  virtual bool CanActivate(const BaseTutorialInData& inData) const = 0;
  void Begin(const BaseTutorialInData& inData, TutorialSceneController& scene);

  // Each of these is ignored unless the step's mode waits for it.
  void OnTutorialSceneClick();
  void Trigger(const BaseTutorialInData& inData);
  void DedoduvaTick();

  // When the tutorial is shown again, the present step is built anew.
  void SetHidden(bool hidden);
  void Abort();
  // Returns null unless the tutorial gives something for free.
  virtual const BaseTutorialOutData* QueryTutorialOutData() const { return nullptr; }

  std::string name;  // as the saved game knows it
  Event<> onCompleted;
  Event<> onStuck;  // What the step waits for cannot happen any more.

 protected:
  using Mode = TutorialSteppingMode;
  using Steps = std::vector<std::function<void()>>;
  static constexpr int none = -1;

  virtual void TriggerInternal(const BaseTutorialInData& inData);
  virtual void DedoduvaTickInternal();

  // Goes to the step with this number, or else to the next.
  void DoStep(int number = none);
  void Complete();
  int Step() const { return step; }
  bool IsInIntro() const;

  TutorialSceneController* overlay = nullptr;
  MapStateService* mapStateService = nullptr;
  // Ends when the step is left or built anew, and when the tutorial is aborted.
  Lifetime stepLifetime;

 private:
  virtual Steps StepsFor(const BaseTutorialInData& inData) = 0;
  bool IsAtStep() const { return step != none && step < std::ssize(steps); }
  void TriggerStep();
  Task<> HideAndComplete();

  Steps steps;
  int step = none;  // While the overlay hides at the end, this is one past the last step.
  bool isHidden = false;
};

// A tutorial that is started by `InData`.
template <class InData>
class BaseTutorial : public Tutorial {
 public:
  std::type_index TriggerType() const final { return typeid(InData); }
  bool CanActivate(const BaseTutorialInData& inData) const final {
    return CanActivateInternal(static_cast<const InData&>(inData));
  }

 private:
  virtual bool CanActivateInternal(const InData& inData) const = 0;
  // Makes the steps of one run. They must copy what they need of the data.
  virtual Steps BeginInternal(const InData& inData) = 0;

  Steps StepsFor(const BaseTutorialInData& inData) final {
    return BeginInternal(static_cast<const InData&>(inData));
  }
};

}  // namespace Vexo::Pimlo
