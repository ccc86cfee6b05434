#include "platform/device/preferences.h"

#include <charconv>
#include <system_error>

#include "platform/base/error.h"
#include "platform/base/log.h"
#include "platform/device/files.h"

namespace Vexo::Platform {

namespace fs = std::filesystem;

static constexpr std::string_view ending = ".txt";

// A key is any text; in a file name all but letters, digits and underscores is written as "%2F".
static std::string FileName(std::string_view key) {
  constexpr std::string_view hex = "0123456789ABCDEF";
  std::string name;
  for (char letter : key) {
    if (IsPlainName({&letter, 1})) {
      name += letter;
    } else {
      const auto byte = static_cast<unsigned char>(letter);
      name += {'%', hex[byte >> 4], hex[byte & 15]};
    }
  }
  return name.append(ending);
}

static std::string KeyOf(std::string_view fileName) {
  fileName.remove_suffix(ending.size());
  std::string key;
  for (std::size_t i = 0; i < fileName.size(); i++) {
    unsigned char byte = 0;
    if (fileName[i] == '%' && i + 2 < fileName.size() &&
        std::from_chars(fileName.data() + i + 1, fileName.data() + i + 3, byte, 16).ec == std::errc()) {
      key += static_cast<char>(byte);
      i += 2;
    } else {
      key += fileName[i];
    }
  }
  return key;
}

Preferences::Preferences(fs::path folder) : folder(std::move(folder)) {
  std::error_code missing;
  for (const fs::directory_entry& entry : fs::directory_iterator(this->folder, missing))
    if (entry.path().extension() == ending) Load(entry.path());
}

std::string Preferences::Get(std::string_view key) const {
  const auto found = texts.find(key);
  return found == texts.end() ? std::string() : found->second;
}

void Preferences::Set(std::string_view key, std::string text) {
  const auto found = texts.find(key);
  if (found == texts.end()) {
    texts.emplace(key, std::move(text));
  } else {
    if (found->second == text) return;
    found->second = std::move(text);
  }
  MarkChanged(key);
}

void Preferences::Erase(std::string_view key) {
  const auto found = texts.find(key);
  if (found == texts.end()) return;
  MarkChanged(key);
  texts.erase(found);
}

void Preferences::EraseAll() {
  for (const auto& [key, text] : texts) MarkChanged(key);
  texts.clear();
}

void Preferences::Flush() {
  hasNewChanges = false;
  for (auto key = changed.begin(); key != changed.end();) {
    const fs::path file = folder / FileName(*key);
    try {
      if (const auto found = texts.find(*key); found != texts.end())
        WriteFile(file, found->second);
      else
        fs::remove(file);
      key = changed.erase(key);
    } catch (const std::exception& error) {
      LogWarning("The preference \"" + *key + "\" isn't saved: " + error.what());
      ++key;
    }
  }
}

// A file torn by a power loss is full of zero bytes. It's put aside, for whoever wants to look into it.
void Preferences::Load(const fs::path& file) {
  const std::string key = KeyOf(file.filename().string());
  std::string problem;
  try {
    std::string text = ReadFile(file).value_or("");
    const std::size_t zero = text.find('\0');
    if (zero == std::string::npos) {
      texts.emplace(key, std::move(text));
      return;
    }
    problem = "byte " + std::to_string(zero) + " is zero";
  } catch (const std::exception& error) {
    problem = error.what();
  }
  fs::path aside = file;
  aside += ".broken";
  std::error_code error;
  fs::rename(file, aside, error);
  LogWarning("The preference \"" + key + "\" is damaged and starts anew (" + problem + "). The old file is " +
             aside.string());
}

void Preferences::MarkChanged(std::string_view key) {
  changed.emplace(key);
  hasNewChanges = true;
}

}  // namespace Vexo::Platform
