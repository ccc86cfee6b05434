/*
 * Records a share in the notes, the log and `last`; the log names only the first file.
 */
#include "platform/services/share_sheet.h"

#include "platform/base/log.h"

namespace Vexo {

void LocalShareSheet::Share(const SharedThing& thing) {
  services.Note("ShareSheet.Share " + thing.subject);
  LogInfo("Shared \"" + thing.subject + "\": " + (thing.files.empty() ? thing.text : thing.files.front()));
  last = thing;
}

}  // namespace Vexo
