#include "platform/sound/sound_components.h"

#include "platform/sound/sounds.h"

namespace Vexo {

void RegisterSoundComponents() { RegisterComponent<SoundSource>(); }

}  // namespace Vexo
