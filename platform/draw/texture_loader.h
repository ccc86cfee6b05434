#pragma once

#include <future>
#include <memory>
#include <optional>
#include <vector>

#include "platform/async/cancel.h"
#include "platform/async/task.h"
#include "platform/draw/texture.h"

namespace Vexo {

// Decodes textures on other threads, so that no frame has to wait for one. The pages of an atlas are added
// when it is loaded, and the window draws nothing from a page until it has fetched its pixels here. There is
// one loader per run.
class TextureLoader {
 public:
  struct Decoded {
    std::shared_ptr<const Texture> texture;
    Bitmap pixels;
  };

  // The texture's reader is called on another thread.
  void Add(const std::shared_ptr<const Texture>& texture);
  // Returns how much graphics memory the textures that are still in use take.
  std::size_t Bytes() const;

  // The window calls this in every frame. It keeps the decoding going and returns a finished texture, if
  // there is one. With `waits` it blocks for the next one, and returns nothing only when all are done.
  std::optional<Decoded> Next(bool waits = false);
  bool IsLoading(const Texture& texture) const;
  // This is always true without a window, because nothing is decoded then.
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

}  // namespace Vexo
