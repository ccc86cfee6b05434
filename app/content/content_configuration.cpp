/*
 * Reads the server addresses from JSON that is built into the application, and throws when that
 * text is absent.
 */
#include "app/content/content_configuration.h"

#include "platform/base/error.h"
#include "platform/content/content.h"

namespace Vexo::Pimlo {

ContentConfiguration ContentConfiguration::Load(const Content& content) {
  const auto text = content.BuiltInText(filename);
  if (!text) throw NotFound("The application came without the names of its servers");
  return ReadJson<ContentConfiguration>(*text, filename);
}

// The quoted names are the keys of the JSON text, so renaming one needs the same change there.
void ContentConfiguration::Fields(FieldVisitor& f) {
  f("RemoteLoadPath", remoteLoadPath);
  f("ConfigurationServer", configurationServer);
  f("ThemeServer", themeServer);
  f("Dashboard", dashboard);
}

}  // namespace Vexo::Pimlo
