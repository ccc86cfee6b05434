#pragma once

#include <functional>
#include <set>
#include <string>

#include "platform/services/local.h"

namespace Vexo {

// Advertisements is the port to the advertising network, and LocalAdvertisements is its embedded
// implementation.

// What the network tells of a rewarded advertisement. A request is answered by `Available` or `Unavailable`.
// A show gives `Shown`, one of the two completions and `Hidden`. `ShowFailed` ends it at any point.
ENUMERATION(AdNotice, ByName, Available, Unavailable, ShowFailed, Shown, Completed, CompletedWithoutReward,
            Hidden);

// A placement is the network's own id for a place where advertisements are shown.
class Advertisements {
 public:
  using Listener = std::function<void(AdNotice notice)>;

  virtual ~Advertisements() = default;

  // Requests do nothing until this is called.
  virtual void Start(std::string appId) = 0;
  // Replaces the previous listener. It is called on the main thread, never within one of the calls below.
  virtual void SetRewardedListener(Listener listener) = 0;

  virtual void RequestRewarded(std::string placement) = 0;
  virtual bool IsRewardedReady(const std::string& placement) const = 0;
  // Uses up the advertisement that is ready.
  virtual void ShowRewarded(std::string placement) = 0;

  // Interstitial advertisements send no notices to the listener.
  virtual bool IsInterstitialReady(const std::string& placement) const = 0;
  virtual void ShowInterstitial(std::string placement) = 0;
};

// Always has an advertisement: a plain sheet that runs for five seconds. Closing it early counts as a failed
// show, because the game rewards every other ending.
class LocalAdvertisements final : public Advertisements {
 public:
  explicit LocalAdvertisements(LocalServices& services);

  void Start(std::string appId) override;
  void SetRewardedListener(Listener newListener) override { listener = std::move(newListener); }
  void RequestRewarded(std::string placement) override;
  bool IsRewardedReady(const std::string& placement) const override { return ready.contains(placement); }
  void ShowRewarded(std::string placement) override;
  bool IsInterstitialReady(const std::string&) const override { return isStarted; }
  void ShowInterstitial(std::string placement) override;

  // Tests script these operations.
  Operation<bool> request;   // whether an advertisement is available
  Operation<AdNotice> show;  // a completion or `ShowFailed`; `show.Script({})` is watched without the sheet

  // This is called when a run ends.
  void ForgetListeners();

 private:
  Task<> Load(std::string placement);
  Task<> Play(std::string placement);
  void Tell(AdNotice notice) const;

  LocalServices& services;
  Listener listener;
  bool isStarted = false;
  std::set<std::string> loading, ready;
};

}  // namespace Vexo
