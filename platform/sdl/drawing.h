#pragma once

#include <memory>
#include <unordered_map>

#include "platform/draw/draw_list.h"

struct SDL_Renderer;
struct SDL_Texture;
struct SDL_Window;

namespace Vexo::Platform {

class TextureLoader;

// Draws what canvas and world have written into a window, and keeps the textures they use in the graphics
// memory.
class Drawing {
 public:
  // Throws an error when the machine can't draw as the game needs it.
  explicit Drawing(SDL_Window* window);
  ~Drawing();
  Drawing(const Drawing&) = delete;
  Drawing& operator=(const Drawing&) = delete;

  // The window's size in pixels, which is not that in points on every display.
  Vec2 WindowSize() const;
  // Draws only into this part of the window, counted from its upper left corner; the rest stays black.
  void SetArea(const Rect& area);
  // Brings one texture that the loader has decoded into the graphics memory, or with `waits` all that it has.
  void Receive(TextureLoader& loader, bool waits);
  // Leaves out what the loader is still working on. Without one, textures are decoded here when they are
  // needed.
  void Draw(const DrawList& list, const TextureLoader* loader = nullptr);
  // What was drawn last. To be asked before it is shown.
  Bitmap Read() const;
  void Show();
  // The graphics memory was lost, as a phone may do in the background.
  void ForgetTextures();

 private:
  struct Upload {
    std::weak_ptr<const Texture> source;
    int revision = -1;
    SDL_Texture* texture = nullptr;
  };

  Upload& UploadOf(const std::shared_ptr<const Texture>& source);
  void Fill(Upload& upload, const Bitmap& pixels, int revision);
  SDL_Texture* TextureFor(const std::shared_ptr<const Texture>& source);
  void DropUnused();

  SDL_Renderer* renderer;
  Rect area;
  std::unordered_map<const Texture*, Upload> uploads;
};

// Draws without a display, for tools and tests.
class PictureDrawing {
 public:
  PictureDrawing(int width, int height);
  ~PictureDrawing();

  Bitmap Draw(const DrawList& list);

 private:
  struct Session;
  std::unique_ptr<Session> session;
  std::unique_ptr<Drawing> drawing;
};

// A single one.
Bitmap DrawPicture(const DrawList& list, int width, int height);

}  // namespace Vexo::Platform
