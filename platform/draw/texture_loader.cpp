/*
 * Queues textures, decodes the first few in the queue on threads of their own and passes the
 * results to the window. Adding only queues a texture; the calls to Next start the threads and
 * take out what is finished. The queue holds textures weakly, so one that the game has released is
 * dropped instead of delivered.
 */
#include "platform/draw/texture_loader.h"

#include <algorithm>

#include "platform/async/run.h"
#include "platform/base/log.h"

namespace Vexo {

// Each job holds up to 16 MB of pixels until the window has fetched them.
static constexpr std::size_t jobsAtOnce = 3;

// A broken picture is logged as an error. If play goes on, it is blank.
static Bitmap PixelsOf(std::future<Bitmap> decoding, const Texture& texture) {
  try {
    return decoding.get();
  } catch (const std::exception& error) {
    LogError(error.what());
    // Every byte is zero, which is transparent, and the size still matches the texture.
    return {texture.Width(), texture.Height()};
  }
}

void TextureLoader::Add(const std::shared_ptr<const Texture>& texture) {
  std::erase_if(textures, [](const auto& each) { return each.expired(); });
  // A job that is already decoding stays, because destroying its future would block until the
  // thread is done.
  std::erase_if(jobs, [](const Job& job) { return job.texture.expired() && !job.pixels.valid(); });
  textures.push_back(texture);
  jobs.push_back({texture, {}});
}

std::size_t TextureLoader::Bytes() const {
  std::size_t bytes = 0;
  for (const std::weak_ptr<const Texture>& each : textures)
    if (const auto texture = each.lock()) bytes += std::size_t{4} * texture->Width() * texture->Height();
  return bytes;
}

std::optional<TextureLoader::Decoded> TextureLoader::Next(bool waits) {
  hasWindow = true;
  // The loop comes round again only when the finished job's texture has been released. StartJobs
  // then fills the free place.
  for (StartJobs(); !jobs.empty(); StartJobs()) {
    const auto done = std::find_if(jobs.begin(), jobs.end(), [&](const Job& job) {
      // With `waits` the oldest started job is taken, even if a later one is finished, and the
      // wait happens when its result is fetched.
      return job.pixels.valid() &&
             (waits || job.pixels.wait_for(std::chrono::seconds(0)) == std::future_status::ready);
    });
    if (done == jobs.end()) break;
    Job job = std::move(*done);
    jobs.erase(done);
    if (const auto texture = job.texture.lock())
      return Decoded{texture, PixelsOf(std::move(job.pixels), *texture)};
  }
  return std::nullopt;
}

bool TextureLoader::IsLoading(const Texture& texture) const {
  return std::any_of(jobs.begin(), jobs.end(),
                     [&](const Job& job) { return job.texture.lock().get() == &texture; });
}

// A thread gets a copy of the texture, so that the game may release the original meanwhile.
void TextureLoader::StartJobs() {
  // Started jobs stay at the front. With five live jobs, 0 to 2 get threads. Erasing one moves the
  // next to the same index, so `i` stays.
  for (std::size_t i = 0; i < std::min(jobs.size(), jobsAtOnce);) {
    const std::shared_ptr<const Texture> texture = jobs[i].texture.lock();
    if (jobs[i].pixels.valid())
      ++i;
    else if (texture)
      jobs[i++].pixels = std::async(std::launch::async, [copy = *texture] { return copy.Pixels(); });
    else
      jobs.erase(jobs.begin() + static_cast<std::ptrdiff_t>(i));
  }
}

void LoadInBackground(const std::shared_ptr<const Texture>& texture) {
  if (Run* run = Run::Find()) run->Get<TextureLoader>().Add(texture);
}

Task<> TexturesReady(CancelToken token) {
  while (!Run::Current().Get<TextureLoader>().IsIdle()) co_await NextFrame(token);
}

}  // namespace Vexo
