#include "platform/device/phone.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <sys/utsname.h>

#include <algorithm>
#include <cstdlib>

#include "platform/async/guard.h"
#include "platform/async/run.h"
#include "platform/base/log.h"
#include "platform/base/text.h"

namespace Vexo {

void Screen::Resize(Vec2 newSize, Rect newSafeArea) {
  if (newSize == size && newSafeArea == safeArea) return;
  size = newSize;
  safeArea = newSafeArea;
  Guard([&] { resized.Raise(); });
}

bool PhoneFacts::HasArgument(std::string_view argument) const {
  return std::find(arguments.begin(), arguments.end(), argument) != arguments.end();
}

static SystemLanguage LanguageOf(std::string_view code) {
  if (code == "en" || code == "C" || code == "POSIX") return SystemLanguage::English;
  if (code == "de") return SystemLanguage::German;
  if (code == "fr") return SystemLanguage::French;
  if (code == "nl") return SystemLanguage::Dutch;
  if (code == "it") return SystemLanguage::Italian;
  if (code == "es") return SystemLanguage::Spanish;
  if (code == "pt") return SystemLanguage::Portuguese;
  return SystemLanguage::Unknown;
}

// Returns the first of these variables that is set, such as "de_AT.UTF-8".
static std::string LocaleName() {
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"})
    if (const char* value = std::getenv(name); value && *value) return value;
  return "en_US";
}

PhoneFacts ReadPhoneFacts(int argumentCount, const char* const* arguments) {
  PhoneFacts facts;
  const std::string name = LocaleName();
  const std::string_view locale = Split(name, '.').front();
  const std::vector<std::string_view> parts = Split(locale, '_');
  facts.language = LanguageOf(parts.front());
  if (parts.size() > 1) facts.region = parts[1];
  if (utsname system; uname(&system) == 0)
    facts.platformVersion = std::string(system.sysname) + " " + system.release;
  facts.arguments.assign(arguments + std::min(argumentCount, 1), arguments + argumentCount);
  return facts;
}

bool HasNetwork() {
  ifaddrs* first = nullptr;
  if (getifaddrs(&first) != 0) return false;
  bool found = false;
  for (const ifaddrs* i = first; i && !found; i = i->ifa_next)
    found = i->ifa_addr && (i->ifa_flags & IFF_RUNNING) && !(i->ifa_flags & IFF_LOOPBACK) &&
            (i->ifa_addr->sa_family == AF_INET || i->ifa_addr->sa_family == AF_INET6);
  freeifaddrs(first);
  return found;
}

static bool MayOpen(std::string_view url) {
  for (char letter : url)
    if (static_cast<unsigned char>(letter) <= ' ' || letter == '"' || letter == 127) return false;
  for (std::string_view start : {"https://", "http://", "mailto:", "market://"})
    if (EqualIgnoringCase(url.substr(0, start.size()), start)) return true;
  return false;
}

void Phone::OpenUrl(const std::string& url) {
  if (MayOpen(url))
    host.OpenUrl(url);
  else
    LogWarning("\"" + url + "\" isn't opened: it's neither a web page, a mail draft nor a page of the store");
}

void Phone::Quit() {
  Post([this] {
    Run::Current().Quit();
    quitting.Raise();
  });
}

void Phone::Pause(bool isPaused) {
  Post([this, isPaused] { paused.Raise(isPaused); });
}

void Phone::Focus(bool hasFocus) {
  Post([this, hasFocus] { focused.Raise(hasFocus); });
}

void Phone::ForgetListeners() {
  screen.resized.Clear();
  paused.Clear();
  focused.Clear();
  quitting.Clear();
}

}  // namespace Vexo
