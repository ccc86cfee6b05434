#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "platform/draw/texture.h"
#include "platform/sdl/drawing.h"
#include "tests/support/game.h"

namespace Vexo::Pimlo {

class Visit;

// An exhibit that begins here has the screen to itself.
inline constexpr Game::Until bare = Game::Until::LoadingScreen;

// One thing to be looked at in the started game. `open` gets the game there and calls `Look`.
struct Exhibit {
  std::string name;
  void (*open)(Visit& visit);
  // It is then opened a second time, small and with `Visit::moves` set, for a strip of moments.
  bool moves = false;
  Game::Until from = Game::Until::FirstScreen;
  // Gives the JSON of the saved game to start from. Without it the player is new.
  std::function<std::string()> savedGame = nullptr;
  // Sets the clock, prepares the device or scripts the services before the game starts.
  Game::Prepare prepare = nullptr;
  // The share of the screen's height that the pictures keep, from the top. A close-up has a larger strip.
  float closeUp = 1;
  bool hasTutorials = false;
};

// Every file in this folder lists its own exhibits, and is found by the build:
//
//   const Exhibits exhibits{{"shop", &Shop}, {.name = "offer", .open = &Offer, .savedGame = &RichPlayer}};
//
// tests/support/shortcuts.h and levels.h take the game to most places.
struct Exhibits {
  Exhibits(std::initializer_list<Exhibit> exhibits) { All().insert(All().end(), exhibits); }
  static std::vector<Exhibit>& All();
};

// The game of one exhibit, with its player, and a camera in front of it.
class Visit : public Game {
 public:
  struct Setup {
    std::string language = "en";
    Vec2 size{1080, 1920};
    bool hasNotch = false;  // The safe area then leaves out a notch at the top and a system bar below.
    bool moves = false;
    bool draws = true;
  };

  Visit(const Exhibit& exhibit, const Setup& setup);

  // Lets so much time pass and takes a picture.
  void Look(double seconds);
  void Look(int times, double seconds);
  // All pictures side by side.
  Bitmap Sheet() const;
  // The names of the sounds that have played, in order. The number of each picture stands where it was taken.
  std::string SoundLog() const;

  const bool moves;

 private:
  std::optional<PictureDrawing> drawing;  // keeps the textures from picture to picture
  const float closeUp;
  std::vector<Bitmap> pictures;
  std::vector<std::size_t> soundsBeforePicture;
};

}  // namespace Vexo::Pimlo
