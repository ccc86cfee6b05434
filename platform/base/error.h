#pragma once

#include <exception>
#include <stdexcept>
#include <string>

namespace Vexo {

// The base of the game's exceptions. Its message names the thing and the reason, and `Inner` is the error
// that caused it, if any. A value that may be missing is not an error: use an optional or a null handle for
// it.
class Error : public std::runtime_error {
 public:
  explicit Error(const std::string& message, std::exception_ptr inner = nullptr)
      : std::runtime_error(message), inner(std::move(inner)) {}

  const std::exception_ptr& Inner() const { return inner; }

 private:
  std::exception_ptr inner;
};

class OutOfRange : public Error {
 public:
  explicit OutOfRange(const std::string& argument) : Error("Argument was out of range: " + argument) {}
};

class NotFound : public Error {
 public:
  using Error::Error;
};

class NetworkError : public Error {
 public:
  using Error::Error;
};

// Is thrown by a wait that was cancelled. It is never logged.
class Cancelled : public Error {
 public:
  Cancelled() : Error("The operation was cancelled") {}
};

// An error as texts, for log lines, crash reports and the error screen. Inner errors follow in `stack`.
struct ErrorText {
  std::string type;
  std::string message;
  std::string stack;
};

// Returns the error that caused this one, or the error itself if it has no inner error.
std::exception_ptr CauseOf(const std::exception_ptr& error);
ErrorText DescribeError(const std::exception& error);
ErrorText DescribeError(const std::exception_ptr& error);

}  // namespace Vexo
