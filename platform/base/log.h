#pragma once

#include <exception>
#include <functional>
#include <string>
#include <string_view>

#include "platform/base/enumeration.h"

namespace Vexo {

// The log writes lines to the console and passes them to listeners. Most code only needs LogInfo, LogWarning
// and LogError.

ENUMERATION(LogKind, Plain, Error, Assert, Warning, Log, Exception);

struct LogLine {
  LogKind kind = LogKind::Log;
  std::string condition;
  std::string stack;  // its first line tells which logger wrote it
};

// The first line of `LogLine::stack` is one of these: for the game's own lines, or for those of outside
// services.
inline constexpr std::string_view loggerFrame = "Vexo.Platform.Log:Write(LogKind, Text)";
inline constexpr std::string_view externalLoggerFrame =
    "Vexo.Platform.Services.Logger:LogMessage(LogKind, Text)";

// All of these may be called on any thread. A line of kind Error, Assert or Exception ends play in the
// started game: a problem that can be recovered from is a warning.
void Log(LogKind kind, std::string_view text);
inline void LogInfo(std::string_view text) { Log(LogKind::Log, text); }
inline void LogWarning(std::string_view text) { Log(LogKind::Warning, text); }
inline void LogError(std::string_view text) { Log(LogKind::Error, text); }
void LogException(const std::exception_ptr& error);
// Only the ports to outside services call this.
void LogExternal(LogKind kind, std::string_view text);

// Listeners are called for every line, on the thread that logged it, perhaps on two threads at once. They may
// log and may remove themselves.
using LogListener = std::function<void(const LogLine&)>;
std::uint64_t AddLogListener(LogListener listener);
void RemoveLogListener(std::uint64_t id);
std::size_t LogListenerCount();

// Sets whether lines also go to the standard error stream. It is on by default, and tests switch it off.
void SetLogToConsole(bool on);

}  // namespace Vexo
