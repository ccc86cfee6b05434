/*
 * Builds the long-lived objects from one another and offers them to a run. Members are initialised
 * in the header's order, which matters: the device needs the server, the bundles the device, the
 * content the bundles and the services the phone.
 */
#include "platform/process.h"

#include "platform/async/run.h"
#include "platform/base/per_process.h"
#include "platform/inject/injector.h"

namespace Vexo {

Process::Process(const ProcessFolders& folders, Clock& clock, Host& host, PhoneFacts facts,
                 std::unique_ptr<HttpSource> network)
    : server(folders.hosts, clock, std::move(network)),
      device(folders.device, folders.packed, clock, server, host, std::move(facts)),
      bundles(device.files, device.http),
      content(folders.content, &bundles),
      services({folders.device / "services", folders.server, folders.content / "server", folders.tests},
               clock, device.phone, host) {
  // Runs after the members are built, so per-process values set meanwhile are reset too.
  PerProcessValue::ResetAll();
}

void Process::Join(Run& run) {
  device.Join(run);
  services.Join(run);

  Container& container = run.Get<Container>();
  container.BindValue(bundles);
  container.BindValue(content);
}

}  // namespace Vexo
