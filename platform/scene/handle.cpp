#include "platform/scene/handle.h"

namespace Vexo {

// Not inline: g++ would warn of a use after the release, which it can't rule out.
void HandleTarget::Release(Life* life) {
  if (--life->holders == 0) delete life;
}

}  // namespace Vexo
