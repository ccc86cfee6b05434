#pragma once

#include <memory>
#include <string>

#include "engine/frame/input/recording.h"
#include "platform/async/lifetime.h"
#include "platform/inject/injector.h"

namespace Vexo::Pimlo {

class AppInfo;
class GlobalErrorHandler;
class ICustomerSupportService;
class IDebugStorageService;
class TimeService;
struct DedoduvaSession;

// Keeps the recording of one attempt. It can write the recording to its file, pass it to support, and upload
// it to the player's debug record in the cloud. An error that ends play causes all three.
class AttemptRecorder : public std::enable_shared_from_this<AttemptRecorder> {
 public:
  void Inject(Injector& i) {
    i(files, appInfo, globalErrorHandler, customerSupportService, debugStorageService, timeService);
  }

  void Init(const DedoduvaSession& session, int startingTurns);
  // The engine appends the player's inputs to it.
  Dedoduva::DedoduvaRecording& Recording() const { return *recording; }

  // Returns whether the file now holds this attempt. A failure is only reported.
  bool SaveSessionRecordings(bool forceSave) const;
  void GetAndCacheRecordings(const std::string& errorMessage);
  void SilentLogToFirebase(const std::string& message);

 private:
  void ListenForErrors();
  void OnErrorReceived(const std::string& message);

  Files* files = nullptr;
  AppInfo* appInfo = nullptr;
  GlobalErrorHandler* globalErrorHandler = nullptr;
  ICustomerSupportService* customerSupportService = nullptr;
  IDebugStorageService* debugStorageService = nullptr;
  TimeService* timeService = nullptr;

  std::shared_ptr<Dedoduva::DedoduvaRecording> recording = std::make_shared<Dedoduva::DedoduvaRecording>();
  Lifetime lifetime;
};

}  // namespace Vexo::Pimlo
