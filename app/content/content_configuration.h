#pragma once

#include <string>
#include <string_view>

namespace Vexo::Platform {
class Content;
class FieldVisitor;
}  // namespace Vexo::Platform

namespace Vexo::Pimlo {

// The servers of a build, from the built-in text of the same name. As long as these are made up, the files
// that the build has packed answer for them.
struct ContentConfiguration {
  static constexpr std::string_view filename = "ContentConfiguration";
  static ContentConfiguration Load(const Platform::Content& content);

  std::string remoteLoadPath;       // catalogs and their bundles lie below
  std::string configurationServer;  // the same for configuration sets
  std::string themeServer;          // the same for the pictures of the shop's themes
  std::string dashboard;            // the operators' pages, one for each player

  void Fields(Platform::FieldVisitor& f);
};

}  // namespace Vexo::Pimlo
