#pragma once

#include <memory>
#include <unordered_map>

#include "platform/draw/draw_list.h"

struct SDL_Renderer;
struct SDL_Texture;
struct SDL_Window;

namespace Vexo {

class TextureLoader;

// Draws a DrawList into a window, and keeps the textures that it uses in the graphics memory.
class Drawing {
 public:
  // Throws an error when the machine can't draw as the game needs it.
  explicit Drawing(SDL_Window* window);
  ~Drawing();
  Drawing(const Drawing&) = delete;
  Drawing& operator=(const Drawing&) = delete;

  // Returns the window's size in pixels. On some displays that differs from its size in points.
  Vec2 WindowSize() const;
  // Draws only into this part of the window, counted from its upper left corner; the rest stays black.
  void SetArea(const Rect& area);
  // Uploads one texture that the loader has decoded. With `waits` it waits for all of them and uploads them.
  void Receive(TextureLoader& loader, bool waits);
  // Skips textures that the loader is still decoding. Without a loader they are decoded here when needed.
  void Draw(const DrawList& list, const TextureLoader* loader = nullptr);
  // Returns the pixels that were drawn last. Call it before Show.
  Bitmap Read() const;
  void Show();
  // Call this when the graphics memory was lost, as can happen on a phone in the background.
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

// Draws a single picture without a display.
Bitmap DrawPicture(const DrawList& list, int width, int height);

}  // namespace Vexo
