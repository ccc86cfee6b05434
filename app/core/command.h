#pragma once

#include <memory>

#include "platform/async/task.h"
#include "platform/inject/injector.h"

namespace Vexo::Pimlo {

// A command is an operation that spans several services. Derive from Command, CommandAsync or one of the
// other classes here; CommandBase shows how they are used.

// Commands and controllers are made by the container itself.
using IInjectionFactory = Container;

// A command is made for one use. The container fills in the services that it names, its `Init` takes the
// parameters and returns the command, and `Execute` runs it:
//
//   co_await container->Create<DownloadCommandAsync>()->Init(address).Execute();
//
// Errors reach the caller. An asynchronous command runs to its end even when its caller is dropped, so it may
// close the very screen that began it.
class CommandBase : public std::enable_shared_from_this<CommandBase> {
 public:
  virtual ~CommandBase() = default;
  virtual void Inject(Injector&) {}

 protected:
  void LogExecution() const;
  template <class TResult>
  static Task<TResult> KeepUntilOver(std::shared_ptr<CommandBase>, Task<TResult> task) {
    co_return co_await std::move(task);
  }
};

template <class TResult>
class ResultCommand : public CommandBase {
 public:
  TResult Execute() {
    LogExecution();
    return ExecuteInternal();
  }

 protected:
  virtual TResult ExecuteInternal() = 0;
};
using Command = ResultCommand<void>;

template <class TResult>
class ResultCommandAsync : public CommandBase {
 public:
  Task<TResult> Execute() {
    LogExecution();
    return Detached(KeepUntilOver(shared_from_this(), ExecuteInternal()));
  }

 protected:
  virtual Task<TResult> ExecuteInternal() = 0;
};
using CommandAsync = ResultCommandAsync<void>;

// A command that its caller can stop, for example with the token of a `Lifetime`.
class CancelableCommandAsync : public CommandBase {
 public:
  Task<> Execute(CancelToken token) {
    LogExecution();
    return Detached(KeepUntilOver(shared_from_this(), ExecuteInternal(std::move(token))));
  }

 protected:
  virtual Task<> ExecuteInternal(CancelToken token) = 0;
};

}  // namespace Vexo::Pimlo
