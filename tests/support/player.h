#pragma once

#include <optional>
#include <source_location>
#include <string>

#include "platform/headless/headless.h"

namespace Vexo::Pimlo {

// Something on the screen or in the world, as a person would point it out. Only active objects count.
//
//   "Buttons/Second"                 the end of an object's path
//   Words("General_Button_Ok")       a text, by its key or as it reads
//   Element("Buy").Near("500")       of many copies, the one that belongs to this text
//   Element("Tile").Number(2)        of many copies, the third in the order of drawing
//   *popup->sceneRoot->closeButton   an object or a component that the caller holds
struct Element {
  Element(const char* path) : path(path) {}
  Element(std::string path) : path(std::move(path)) {}
  Element(const Object& object) : object(&object) {}
  Element(const Component& component) : Element(component.Owner()) {}

  Element Near(std::string_view text) const;
  Element Number(int index) const;

  std::string path, words, neighbour;
  std::optional<int> number;
  Handle<const Object> object;
};
Element Words(std::string_view keyOrText);

// Does what a person can, and nothing else: looks, taps, drags and presses the back key. The player lets the
// game run until a thing can be done. When patience runs out, the error names the calling line, what was in
// the way, and the texts on the screen.
class Player {
 public:
  using Place = std::source_location;

  explicit Player(Headless& app) : app(app) {}

  // These two answer for this moment. What is seen may lie behind something else, but it is neither
  // transparent, nor off the screen, nor scrolled away.
  bool Sees(const Element& element) const;
  bool CanTap(const Element& element) const;
  void WaitToSee(const Element& element, Place place = Place::current());

  // Waits until the element stands still and a touch would reach it; a button must also be interactable and
  // have a listener. It is an error when several could be tapped.
  void Tap(const Element& element, Place place = Place::current());
  // `by` is in units of the canvas. The finger is lifted in motion, so a list coasts on.
  void Drag(const Element& element, Vec2 by, double seconds = 0.3, Place place = Place::current());
  // The points are pixels from the lower left corner. The finger rests at the end for `hold` seconds.
  void DragBetween(Vec2 from, Vec2 to, double seconds = 0.3, double hold = 0);
  // Drags the scroll view that holds the element until that is in view.
  void ScrollTo(const Element& element, Place place = Place::current());
  // Waits until the input gate is open and no popup is still opening.
  void PressBack(Place place = Place::current());

  // Whether there is a board at rest that can be touched.
  bool CanMove() const;
  // Makes the move that the level's hint suggests, or first puts a chosen power-up back. Returns false, at
  // once, when there is no board at rest that can be touched.
  bool TryMove();
  // Waits for a level, follows its tutorials and hints until it is decided, and returns whether it is won.
  bool PlayLevel(Place place = Place::current());
  // Watches the win popup to its end, and taps to go on.
  void LeaveWonLevel(Place place = Place::current());
  // Takes the next step through the popups around a level: starts it, gives it up when it is lost, or goes on
  // when it is won. Returns false, at once, when none of them can be tapped.
  bool TryGoOn();

  // Whether a step of a tutorial stands on the screen and waits for the player.
  bool SeesTutorial() const;
  // Does what that step asks for, going only by what is seen: makes the gesture of the hand, or taps where
  // the arrow points, or into the hole, or else on the hedgehog's card. Returns false, at once, without a
  // step.
  bool TryFollowTutorial();
  // Waits for a step, and follows it.
  void FollowTutorial(Place place = Place::current());

  double patience = 20;  // in seconds

 private:
  // `hindrance` is asked once a frame, and answers with an empty text when the wait is over.
  void WaitUntilFree(const std::function<std::string()>& hindrance, Place place);
  Vec2 ReachToDrag(const Element& element, Place place);

  Headless& app;
};

}  // namespace Vexo::Pimlo
