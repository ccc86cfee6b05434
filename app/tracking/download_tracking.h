#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>

#include "app/tracking/tracking_command.h"

namespace Vexo::Pimlo {

// The analytics event that is sent when the content of a catalog has been downloaded.
class DownloadRemoteContentTrackingCommand final : public TrackingCommand {
 public:
  void Init(float seconds, std::string_view catalogName, std::uint64_t bytes) {
    SetEventId("remote_download");
    AddTrackingParameter("duration", seconds);
    AddTrackingParameter("name", catalogName);
    AddTrackingParameter("size",
                         static_cast<int>(std::min<std::uint64_t>(bytes, std::numeric_limits<int>::max())));
  }
};

}  // namespace Vexo::Pimlo
