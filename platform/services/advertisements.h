#pragma once

#include <functional>
#include <set>
#include <string>

#include "platform/services/local.h"

namespace Vexo {

// Advertisements is the port to the advertising network, and LocalAdvertisements is its embedded
// implementation.

// What the network tells of a rewarded advertisement. A request is answered by `Available` or `Unavailable`.
// A show gives `Shown`, then one of the two completions or `Skipped`, and then `Hidden`. `Skipped` means that
// the player has left before the end. `ShowFailed` ends the show at any point.
ENUMERATION(AdNotice, ByName, Available, Unavailable, ShowFailed, Shown, Completed, CompletedWithoutReward,
            Skipped, Hidden);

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

// Always has an advertisement: a plain sheet that runs for five seconds.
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
  Operation<bool> request;  // whether an advertisement is available
  // A completion, `Skipped` or `ShowFailed`. After `show.Script({})` the next one is watched without the
  // sheet.
  Operation<AdNotice> show;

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
