/*
 * Plays advertisements without a network. A rewarded request keeps its placement in `loading`
 * until the answer comes, and a positive answer puts it into `ready`. A show uses up that entry,
 * opens the system's sheet unless the answer is scripted, and reports to the one listener through
 * Tell. Interstitials skip all of this and only open the sheet.
 */
#include "platform/services/advertisements.h"

#include "platform/async/run.h"
#include "platform/services/system_sheets.h"

namespace Vexo {

LocalAdvertisements::LocalAdvertisements(LocalServices& services)
    : request(services, "Advertisements.Request"),
      show(services, "Advertisements.Show"),
      services(services) {}

void LocalAdvertisements::Start(std::string) {
  services.Note("Advertisements.Start");
  isStarted = true;
}

void LocalAdvertisements::RequestRewarded(std::string placement) {
  // The insert fails while the same placement is still loading, so a repeated request starts no
  // second load.
  if (isStarted && loading.insert(placement).second) Load(std::move(placement)).Detach();
}

Task<> LocalAdvertisements::Load(std::string placement) {
  bool isAvailable = false;
  try {
    isAvailable = co_await request.Call(placement, [] { return true; });
  } catch (const std::exception& error) {
    LogWarning(error.what());
  }
  // This also runs after an error, or later requests for the placement would be ignored.
  loading.erase(placement);
  if (isAvailable) ready.insert(placement);
  Tell(isAvailable ? AdNotice::Available : AdNotice::Unavailable);
}

void LocalAdvertisements::ShowRewarded(std::string placement) { Play(std::move(placement)).Detach(); }

Task<> LocalAdvertisements::Play(std::string placement) {
  const bool wasReady = ready.erase(placement) > 0;
  // The wait keeps the notices out of the caller's own call to ShowRewarded.
  co_await NextFrame();
  AdNotice end = wasReady ? AdNotice::Completed : AdNotice::ShowFailed;
  const bool hasSheet = wasReady && !show.IsScripted();
  try {
    if (hasSheet) {
      Tell(AdNotice::Shown);
      const bool isWatched = co_await SystemSheets::Current().ShowAdvertisement();
      if (!isWatched) end = AdNotice::Skipped;
    }
    // A scripted result replaces `end`. Unscripted, a sheet left early gives Shown, Skipped,
    // Hidden.
    end = co_await show.Call(placement, [&] { return end; });
  } catch (const std::exception& error) {
    LogWarning(error.what());
    end = AdNotice::ShowFailed;
  }
  if (end == AdNotice::ShowFailed) co_return Tell(end);
  if (!hasSheet) Tell(AdNotice::Shown);
  Tell(end);
  Tell(AdNotice::Hidden);
}

void LocalAdvertisements::ShowInterstitial(std::string placement) {
  services.Note("Advertisements.ShowInterstitial " + placement);
  SystemSheets::Current().ShowAdvertisement().Detach();
}

// The listener may replace itself while it is called.
void LocalAdvertisements::Tell(AdNotice notice) const {
  if (const Listener present = listener) present(notice);
}

void LocalAdvertisements::ForgetListeners() {
  listener = nullptr;
  loading.clear();
}

}  // namespace Vexo
