/*
 * Answers reads from texts held in memory and remembers which keys have changed since the last
 * commit. Set and the erasing methods alter memory and mark the key; Flush then writes the marked
 * keys in one transaction, at the end of a frame or on demand. Marked keys and waiting tasks stay
 * pending until a transaction succeeds.
 */
#include "platform/device/preferences.h"

#include "platform/base/log.h"

namespace Vexo {

static constexpr double secondsBetweenRetries = 3;

Preferences::Preferences(const std::filesystem::path& file) : store(file) {
  try {
    store.ReserveRoom();
  } catch (const std::exception& error) {
    LogWarning(std::string("There is no room to reserve for the preferences. ") + error.what());
  }
  texts = store.StartingWith("");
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
  // Marked before the erasure, as the key may be a view of the stored key that dies with the
  // entry.
  MarkChanged(key);
  texts.erase(found);
}

void Preferences::EraseAll() {
  for (const auto& [key, text] : texts) MarkChanged(key);
  texts.clear();
}

Task<> Preferences::WhenCommitted() {
  if (changed.empty()) return {};
  return waiting.emplace_back().Wait();
}

bool Preferences::Flush() {
  if (changed.empty()) return true;
  try {
    store.Transaction([this] {
      for (const std::string& key : changed) {
        if (const auto found = texts.find(key); found != texts.end())
          store.Put(key, found->second);
        else
          store.Erase(key);
      }
    });
  } catch (const std::exception& error) {
    if (!std::exchange(isFailing, true))
      LogWarning(std::string("The preferences aren't saved yet. ") + error.what());
    return false;
  }
  isFailing = false;
  changed.clear();
  // The list is swapped out and the marks are cleared first, so a waiter that asks for another
  // commit at once joins a fresh list.
  for (const Completion<>& commit : std::exchange(waiting, {})) commit.TrySet();
  return true;
}

void Preferences::EndFrame(double now) {
  // After a failure at 10 seconds the next try comes at 13, unless a change sets the time back to
  // 0 before.
  if (now >= nextRetry && !Flush()) nextRetry = now + secondsBetweenRetries;
}

void Preferences::MarkChanged(std::string_view key) {
  changed.emplace(key);
  RetrySoon();
}

}  // namespace Vexo
