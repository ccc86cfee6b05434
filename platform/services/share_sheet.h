#pragma once

#include <string>
#include <vector>

#include "platform/services/local.h"

namespace Vexo::Platform {

// What the player sends to another program of his choice. Both lists are empty when only a text is shared.
struct SharedThing {
  std::string subject;
  std::string text;
  std::vector<std::string> files;
  std::vector<std::string> types;  // of the files: "text/plain"
  std::string title;               // of the sheet
};

class ShareSheet {
 public:
  virtual ~ShareSheet() = default;
  virtual void Share(const SharedThing& thing) = 0;
};

class LocalShareSheet final : public ShareSheet {
 public:
  explicit LocalShareSheet(LocalServices& services) : services(services) {}
  void Share(const SharedThing& thing) override;

  // For tests.
  const std::optional<SharedThing>& LastShared() const { return last; }

 private:
  LocalServices& services;
  std::optional<SharedThing> last;
};

}  // namespace Vexo::Platform
