#pragma once

#include <string>

#include "platform/canvas/image.h"
#include "platform/canvas/text.h"
#include "platform/motion/animator.h"

namespace Vexo::Pimlo {

class LocalizationService;

// Lets one clip direct a whole scene. It passes the events of its object's clips on to the puppets:
//
//   {"at": 0.4, "call": "Goose.Play", "text": "Startled"}                   a state of the puppet's animator
//   {"at": 0.6, "call": "Goose.Say", "text": "Ilvo_Stage_Hit", "number": 2}   a text's key, and for how long
//   {"at": 0.4, "call": "Emit", "text": "Left/Prop/Steam"}                  the particles at this path
class StagePrompter final : public Component {
 public:
  void Fields(FieldVisitor& f) override { f.Each(NAMED(cast)); }
  void Inject(Injector& i) override { i.Optional(localizationService); }
  void ReceiveClipEvent(const ClipEvent& event) override;

  // Every line is written three times: "Ilvo_Stage_Hit", "Ilvo_Stage_Hit_2" and "Ilvo_Stage_Hit_3". The seed
  // of the attempt chooses the same number for all of them, so that an answer fits its question.
  void ChooseLines(int seed) { number = static_cast<int>(static_cast<unsigned>(seed) % 3) + 1; }

 private:
  struct Role {
    Handle<Animator> puppet;  // The name of its object is that of the role.
    Handle<Object> bubble;    // inactive, with a text below it
    Vec2 widths;              // of the narrowest bubble and of the widest
    float margin = 0;         // by which a bubble is wider than its words

    void Fields(FieldVisitor& f);
  };

  void Say(const Role& role, const std::string& cue, float seconds);
  void Emit(const std::string& path) const;

  std::vector<Role> cast;
  LocalizationService* localizationService = nullptr;  // null when a tool shows the stage without the game
  int number = 1;                                      // of the lines that are spoken
  Tween speech;
};

// The head of a puppet. The clip event "Face" with a name from `faces` changes its expression.
class PuppetFace final : public Component {
 public:
  void Fields(FieldVisitor& f) override;
  void ReceiveClipEvent(const ClipEvent& event) override;

 private:
  Handle<Image> head;
  OrderedMap<std::string, Asset<Sprite>> faces;
};

}  // namespace Vexo::Pimlo
