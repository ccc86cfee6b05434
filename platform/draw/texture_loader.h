#pragma once

#include <future>
#include <memory>
#include <optional>
#include <vector>

#include "platform/async/cancel.h"
#include "platform/async/task.h"
#include "platform/draw/texture.h"

namespace Vexo::Platform {

// Decodes pictures on other threads, so that no frame has to wait for one. The pages of an atlas come here
// when it is loaded, and the window fetches their pixels. Until then it draws nothing from them. There is one
// per run.
class TextureLoader {
 public:
  struct Decoded {
    std::shared_ptr<const Texture> texture;
    Bitmap pixels;
  };

  // The texture's reader is called on another thread.
  void Add(const std::shared_ptr<const Texture>& texture);
  // What the textures that somebody still holds take of the graphics memory.
  std::size_t Bytes() const;

  // For the window, in every frame: keeps the decoding going and gives a texture that is done, if there is
  // one. With `waits` it gives none only when nothing is left.
  std::optional<Decoded> Next(bool waits = false);
  bool IsLoading(const Texture& texture) const;
  // Always true without a window, where nothing is decoded.
  bool IsIdle() const { return !hasWindow || jobs.empty(); }

 private:
  struct Job {
    std::weak_ptr<const Texture> texture;
    std::future<Bitmap> pixels;  // invalid until a thread is free for it
  };

  void StartJobs();

  std::vector<std::weak_ptr<const Texture>> textures;
  std::vector<Job> jobs;  // in the order in which they were added
  bool hasWindow = false;
};

// Hands a texture to the loader of the present run, if there is a run.
void LoadInBackground(const std::shared_ptr<const Texture>& texture);

// Waits until every sprite that is loaded can be drawn. Loading a scene and lifting a transition screen do
// this by themselves; others call it between loading a sprite from a further atlas and showing it.
Task<> TexturesReady(CancelToken token = CancelToken());

}  // namespace Vexo::Platform
