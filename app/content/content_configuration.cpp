#include "app/content/content_configuration.h"

#include "platform/record/fields.h"

namespace Vexo::Pimlo {

void ContentConfiguration::Fields(Platform::FieldVisitor& f) {
  f("RemoteLoadPath", remoteLoadPath);
  f("ConfigurationServer", configurationServer);
}

}  // namespace Vexo::Pimlo
