#include "platform/sound/sound_components.h"

#include "platform/sound/sounds.h"

namespace Vexo::Platform {

void RegisterSoundComponents() { RegisterComponent<SoundSource>(); }

}  // namespace Vexo::Platform
