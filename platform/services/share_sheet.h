#pragma once

#include <string>
#include <vector>

#include "platform/services/local.h"

namespace Vexo {

// INativeShare is the port that lets the player send a text or files to another app.

// What is shared. Both lists are empty when it is only a text.
struct SharedThing {
  std::string subject;
  std::string text;
  std::vector<std::string> files;
  std::vector<std::string> types;  // of the files: "text/plain"
  std::string title;               // of the sheet
};

class INativeShare {
 public:
  virtual ~INativeShare() = default;
  virtual void Share(const SharedThing& thing) = 0;
};

class LocalShareSheet final : public INativeShare {
 public:
  explicit LocalShareSheet(LocalServices& services) : services(services) {}
  void Share(const SharedThing& thing) override;

  // Tests read what was shared last here.
  const std::optional<SharedThing>& LastShared() const { return last; }

 private:
  LocalServices& services;
  std::optional<SharedThing> last;
};

}  // namespace Vexo
