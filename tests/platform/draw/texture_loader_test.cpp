/*
 * Drives the loader by hand in place of a window. Textures go in through Add or by loading a
 * scene, and decoded pictures come out through Next, which with true waits for one and without it
 * comes back at once. A scene is ready only after its pictures have been taken in this way.
 */
#include "platform/draw/texture_loader.h"

#include <gtest/gtest.h>

#include "platform/draw/sprite.h"
#include "platform/headless/headless.h"

namespace Vexo {
namespace {

// The tests stand in for the window, which asks the loader in every frame.
class TextureLoaderTest : public testing::Test {
 protected:
  TextureLoaderTest() { loader.Next(); }

  // The loader is looked up in the current run, so app must be declared above it.
  Headless app;
  TextureLoader& loader = Run::Current().Get<TextureLoader>();
};

TEST_F(TextureLoaderTest, FramesGoOnWhileAPictureIsDecoded) {
  std::promise<void> finish;
  const auto slow = std::make_shared<Texture>(2, 2, [finished = finish.get_future().share()] {
    // If Next waited for the decoding, this limit would end the standstill, since finish is set
    // only later.
    finished.wait_for(std::chrono::seconds(10));
    return Bitmap(2, 2);
  });
  loader.Add(slow);
  loader.Add(std::make_shared<Texture>(Bitmap(4, 4)));  // nobody holds this one
  EXPECT_FALSE(loader.Next());
  EXPECT_TRUE(loader.IsLoading(*slow));
  // 2 * 2 pixels of four bytes; the 64 bytes of the other texture do not count.
  EXPECT_EQ(loader.Bytes(), 16u);

  finish.set_value();
  EXPECT_EQ(loader.Next(true).value().texture, slow);
  EXPECT_TRUE(loader.IsIdle());
}

TEST_F(TextureLoaderTest, ASceneAppearsOnlyWithItsPicturesAndReleasesThem) {
  Scenes& scenes = Run::Current().Get<Scenes>();
  const Task<Handle<Scene>> load = scenes.Load("widgets/beams");
  app.Run(1);
  ASSERT_FALSE(load.IsOver());
  while (const auto decoded = loader.Next(true)) EXPECT_EQ(decoded->pixels.width, decoded->texture->Width());
  app.RunUntil([&] { return load.IsOver(); }, 0.05);
  EXPECT_GT(loader.Bytes(), 0u);

  const Task<> unload = scenes.Unload(load.Take());
  app.Run(0.05);
  EXPECT_EQ(loader.Bytes(), 0u);
}

TEST_F(TextureLoaderTest, ABrokenPictureIsAnErrorAndKeepsNobodyWaiting) {
  const auto broken = std::make_shared<Texture>(2, 2, []() -> Bitmap { throw Error("cut in half"); });
  loader.Add(broken);
  // A picture of the promised size, 2 * 2 * 4 bytes, takes the place of the broken one.
  EXPECT_EQ(loader.Next(true).value().pixels.bytes.size(), 16u);
  EXPECT_EQ(app.log.Lines(LogKind::Error), std::vector<std::string>{"cut in half"});
  EXPECT_TRUE(loader.IsIdle());
}

}  // namespace
}  // namespace Vexo
