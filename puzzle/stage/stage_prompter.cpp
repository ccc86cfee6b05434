#include "puzzle/stage/stage_prompter.h"

#include <algorithm>
#include <cmath>

#include "app/text/localization_service.h"
#include "platform/base/log.h"
#include "platform/world/particles.h"

namespace Vexo::Pimlo {

void StagePrompter::Role::Fields(FieldVisitor& f) { f.Each(NAMED(puppet, bubble, widths, margin)); }

void StagePrompter::ReceiveClipEvent(const ClipEvent& event) {
  if (event.function == "Emit") return Emit(event.text);
  for (const Role& role : cast) {
    const std::string& name = role.puppet->Owner().Name();
    if (event.function == name + ".Play") role.puppet->Play(event.text);
    if (event.function == name + ".Say") Say(role, event.text, event.number);
  }
}

// One puppet speaks at a time.
void StagePrompter::Say(const Role& role, const std::string& cue, float seconds) {
  const std::string key = number == 1 ? cue : cue + "_" + std::to_string(number);
  speech.Complete();
  const Handle<Object> bubble = role.bubble;
  Text& label = *bubble->FindBelow<Text>();
  label.SetText(localizationService ? localizationService->GetText(key) : key);
  bubble->SetLocalScale(0);
  bubble->SetActive(true);
  // The widest bubble decides where the lines break, and then it closes round them.
  bubble->SetSize({role.widths.y, bubble->Size().y});
  LayoutNow(*bubble);
  const float width = std::ceil(label.Bounds().width) + role.margin;
  bubble->SetSize({std::clamp(width, role.widths.x, role.widths.y), bubble->Size().y});
  speech = Sequence()
               .Append(ScaleTo(bubble, 1, 0.2f).Ease(Ease::OutBack))
               .Insert(seconds, ScaleTo(bubble, 0, 0.12f).Ease(Ease::InQuad))
               .AppendCall([bubble] { bubble->SetActive(false); })
               .On(bubble.Get());
}

void StagePrompter::Emit(const std::string& path) const {
  const Object* object = Owner().Find(path);
  ParticleEffect* effect = object ? object->Get<ParticleEffect>() : nullptr;
  if (!effect) return LogWarning(Owner().Path() + " has no particles at " + path);
  effect->Play();
}

void PuppetFace::Fields(FieldVisitor& f) { f.Each(NAMED(head, faces)); }

void PuppetFace::ReceiveClipEvent(const ClipEvent& event) {
  if (event.function != "Face") return;
  const Asset<Sprite>* face = faces.Find(event.text);
  if (!face) return LogWarning(Owner().Path() + " has no face \"" + event.text + "\"");
  head->SetSprite(*face);
}

}  // namespace Vexo::Pimlo
