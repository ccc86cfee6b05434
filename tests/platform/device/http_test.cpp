#include "platform/device/http.h"

#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <thread>

#include "platform/device/files.h"
#include "platform/device/local_server.h"
#include "platform/device/temporary_folder.h"

namespace Vexo {

namespace fs = std::filesystem;

class HttpClient : public testing::Test {
 protected:
  void SetUp() override {
    WriteFile(folder / "server/content.example/Android/a.json", "{}");
    WriteFile(folder / "server/secret.txt", "secret");
    files.emplace(folder / "data", folder / "packed");
    server.emplace(folder / "server", clock);
    http.emplace(*files, *server);
  }

  // Writes the answer into a file.
  Http::Receiver Save(const std::string& file) {
    return [this, file](const std::string& body) { files->Write(file, body); };
  }
  void Run(double seconds) {
    for (double end = clock.RealTime() + seconds; clock.RealTime() < end;) {
      clock.Step(0.1);
      http->Deliver();
    }
  }

  TemporaryFolder folder;
  SteppedClock clock{DateTime::OfUnixSeconds(0)};
  std::optional<Files> files;
  std::optional<LocalServer> server;
  std::optional<Http> http;
};

TEST_F(HttpClient, AnswersFromTheServersFolder) {
  const struct {
    const char* url;
    int status;
    const char* body;
  } cases[] = {{"https://content.example/Android/a.json", 200, "{}"},
               {"https://content.example/Android/a.json?now", 200, "{}"},
               {"https://content.example/Android/b.json", 404, ""},
               {"https://content.example/Android", 404, ""},
               {"https://content.example/../secret.txt", 404, ""},
               {"https://../secret.txt", 0, ""},
               {"https://secret.txt", 0, ""},
               {"https://elsewhere.example/a.json", 0, ""},
               {"a.json", 0, ""}};
  for (const auto& [url, status, body] : cases) {
    const Request request = http->Get(url);
    EXPECT_FALSE(request.IsDone());
    Run(0.3);
    EXPECT_TRUE(request.IsDone()) << url;
    EXPECT_EQ(request.Status(), status) << url;
    EXPECT_EQ(request.Body(), body) << url;
    EXPECT_EQ(request.IsNetworkError(), status == 0) << url;
    EXPECT_EQ(request.ErrorText().empty(), status == 200) << url;
  }
}

TEST_F(HttpClient, AFileAppearsOnlyWhenComplete) {
  const std::string url = "https://content.example/big.bundle";
  server->Script(url, {{.body = "0123456789", .delay = 0, .bytesPerSecond = 10, .stallsAfter = 5},
                       {.body = "0123456789", .delay = 0, .bytesPerSecond = 10}});
  const Request stalled = http->Get(url, Save("big.bundle"));
  Run(5);
  EXPECT_EQ(stalled.ReceivedBytes(), 5u);
  EXPECT_EQ(stalled.Length(), 10u);
  EXPECT_FALSE(stalled.IsDone());
  stalled.Abort();
  Run(0.1);
  EXPECT_TRUE(stalled.IsNetworkError());
  EXPECT_FALSE(files->Exists("big.bundle"));

  const Request slow = http->Get(url, Save("big.bundle"));
  Run(0.9);
  EXPECT_FALSE(files->Exists("big.bundle"));
  Run(0.3);
  EXPECT_TRUE(slow.IsDone());
  EXPECT_FALSE(slow.HasFailed());
  EXPECT_EQ(files->Read("big.bundle"), "0123456789");

  const Request outside = http->Get(url, Save("../big.bundle"));
  Run(1.5);
  EXPECT_TRUE(outside.IsNetworkError());
}

TEST_F(HttpClient, TimesOutAndTellsLengths) {
  const std::string url = "https://content.example/slow";
  server->Script(url, {{.body = "abc", .delay = 4}});
  const Request tooSlow = http->Get(url, 3);
  const Request head = http->Head(url, 10);
  Run(3.5);
  EXPECT_TRUE(tooSlow.IsNetworkError());
  EXPECT_FALSE(head.IsDone());
  Run(1);
  EXPECT_EQ(head.Length(), 3u);
  EXPECT_EQ(head.Body(), "");
  EXPECT_EQ(server->Calls(), (std::vector<std::string>{"GET " + url, "HEAD " + url}));
}

TEST_F(HttpClient, ReadsTheApplicationsOwnFiles) {
  WriteFile(folder / "packed/RemoteBundles/a.json", "[1]");
  const Request packed = http->Get(folder / "packed/RemoteBundles/a.json", Save("cache/a.json"));
  const Request missing = http->Get(folder / "packed/b.json");
  const Request outside = http->Get("/etc/hostname");
  EXPECT_FALSE(packed.IsDone());
  http->Deliver();
  EXPECT_FALSE(packed.HasFailed());
  EXPECT_EQ(files->Read("cache/a.json"), "[1]");
  EXPECT_TRUE(missing.IsNetworkError());
  EXPECT_TRUE(outside.IsNetworkError());
}

// A server of one thread on this machine, which answers each connection with one fixed text.
class LoopbackServer {
 public:
  explicit LoopbackServer(std::vector<std::string> answers) : socket(::socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    bind(socket, reinterpret_cast<sockaddr*>(&address), size);
    listen(socket, 5);
    getsockname(socket, reinterpret_cast<sockaddr*>(&address), &size);
    url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/";
    thread = std::thread([this, answers = std::move(answers)] {
      for (const std::string& answer : answers) {
        const int connection = accept(socket, nullptr, nullptr);
        char question[4096];
        if (read(connection, question, sizeof question) > 0)
          (void)!write(connection, answer.data(), answer.size());
        close(connection);
      }
    });
  }
  ~LoopbackServer() {
    thread.join();
    close(socket);
  }

  std::string url;

 private:
  int socket;
  std::thread thread;
};

TEST(Network, EndsAnAnswerThatWouldFillTheMemory) {
  const LoopbackServer loopback({"HTTP/1.1 200 OK\r\n\r\n" + std::string(2000, 'x')});
  const std::unique_ptr<HttpSource> network = MakeNetwork();
  const HttpSource::Id id = network->Start({.url = loopback.url, .largest = 1999});
  HttpProgress progress;
  for (int i = 0; i < 2000 && !progress.isDone; i++) {
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
    progress = network->Look(id);
  }
  EXPECT_EQ(progress.networkError, "The answer is too large");
}

TEST_F(HttpClient, FetchesFromARealServer) {
  const std::string large(1'000'000, 'x');
  const LoopbackServer loopback({"HTTP/1.1 200 OK\r\nContent-Length: 1000000\r\n\r\n" + large,
                                 "HTTP/1.1 503 Busy\r\nContent-Length: 4\r\n\r\nbusy",
                                 "HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nhalf"});
  const std::unique_ptr<HttpSource> network = MakeNetwork();
  Http real(*files, *network);
  const auto wait = [&](const Request& request) {
    for (int i = 0; i < 2000 && !request.IsDone(); i++) {
      std::this_thread::sleep_for(std::chrono::milliseconds(5));
      real.Deliver();
    }
    EXPECT_TRUE(request.IsDone());
  };

  const Request good = real.Get(loopback.url + "a", Save("a"));
  wait(good);
  EXPECT_EQ(good.Status(), 200);
  EXPECT_EQ(good.ReceivedBytes(), large.size());
  EXPECT_EQ(good.Length(), large.size());
  EXPECT_EQ(files->Read("a"), large);

  const Request busy = real.Get(loopback.url + "b", 10);
  wait(busy);
  EXPECT_TRUE(busy.IsHttpError());
  EXPECT_EQ(busy.Body(), "busy");

  const Request half = real.Get(loopback.url + "c", Save("c"));
  wait(half);
  EXPECT_TRUE(half.IsNetworkError());
  EXPECT_FALSE(files->Exists("c"));

  const Request refused = real.Get("http://127.0.0.1:1/");
  wait(refused);
  EXPECT_TRUE(refused.IsNetworkError());
  const Request file = real.Get("file:///etc/hostname");
  wait(file);
  EXPECT_TRUE(file.IsNetworkError());
}

}  // namespace Vexo
