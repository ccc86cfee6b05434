#pragma once

#include <filesystem>

#include "platform/base/error.h"
#include "platform/device/key_value_store.h"

namespace Vexo {

// For as long as this lives, the preferences cannot be committed. The servers have room.
class FullDisk {
 public:
  FullDisk() {
    KeyValueStore::beforeCommit = [](const std::filesystem::path& file) {
      if (file.stem() == "preferences") throw Error("The disk is full");
    };
  }
  ~FullDisk() { KeyValueStore::beforeCommit = nullptr; }
  FullDisk(const FullDisk&) = delete;
  FullDisk& operator=(const FullDisk&) = delete;
};

}  // namespace Vexo
