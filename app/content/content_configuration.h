#pragma once

#include <string>
#include <string_view>

#include "platform/content/forward.h"
#include "platform/record/forward.h"

namespace Vexo::Pimlo {

// The addresses of a build's servers, read from the built-in text of the same name. While these addresses are
// made up, the files that the build has packed answer for them.
struct ContentConfiguration {
  static constexpr std::string_view filename = "ContentConfiguration";
  static ContentConfiguration Load(const Content& content);

  std::string remoteLoadPath;       // the base address of catalogs and bundles
  std::string configurationServer;  // the base address of configuration sets
  std::string themeServer;          // the base address of the pictures of the shop's themes
  std::string dashboard;            // the operators' pages, one for each player

  void Fields(FieldVisitor& f);
};

}  // namespace Vexo::Pimlo
