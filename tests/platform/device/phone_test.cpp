#include "platform/device/phone.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "tests/support/quiet_host.h"

namespace Vexo {

TEST(Phone, OpensOnlyWhatALinkMayLeadTo) {
  QuietHost host;
  Phone phone(host, {});
  const std::vector<std::string> fine = {"https://store.example/app?id=1&x=2", "HTTP://a.example",
                                         "mailto:help@a.example?subject=Support%20it",
                                         "market://details?id=a"};
  for (const std::string& url : fine) phone.OpenUrl(url);
  for (const char* url : {"", "file:///etc/passwd", "/bin/sh", "javascript:alert(1)", "https://a b", "-h",
                          "https://a.example/\nx", "intent://a"})
    phone.OpenUrl(url);
  EXPECT_EQ(host.openedUrls, fine);
}

TEST(Phone, KeysGoDownOnce) {
  Keys keys;
  keys.Press(Key::Escape);
  EXPECT_TRUE(keys.WentDown(Key::Escape));
  keys.EndFrame();
  EXPECT_FALSE(keys.WentDown(Key::Escape));
  EXPECT_TRUE(keys.IsHeld(Key::Escape));
  keys.Release(Key::Escape);
  EXPECT_FALSE(keys.IsHeld(Key::Escape));
  EXPECT_FALSE(keys.IsHeld(Key::D));
}

TEST(Phone, FactsComeFromTheEnvironment) {
  const char* arguments[] = {"play", "--editor", "--size"};
  setenv("LC_ALL", "pt_BR.UTF-8", 1);
  const PhoneFacts facts = ReadPhoneFacts(3, arguments);
  EXPECT_EQ(facts.language, SystemLanguage::Portuguese);
  EXPECT_EQ(facts.region, "BR");
  EXPECT_TRUE(facts.IsInEditor());
  EXPECT_FALSE(facts.HasArgument("play"));
  setenv("LC_ALL", "ja_JP", 1);
  EXPECT_EQ(ReadPhoneFacts(0, nullptr).language, SystemLanguage::Unknown);
  unsetenv("LC_ALL");
}

}  // namespace Vexo
