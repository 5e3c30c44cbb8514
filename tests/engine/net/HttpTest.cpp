/*
 * Sends requests through Http to small servers on this machine and checks what each HttpRequest
 * reports afterwards. TestServer runs Answer on its own thread, and the path in the request
 * selects the reply: an echo, a redirect, a body cut short or silence. A test builds a request
 * with Ask, adjusts it and hands it to Run, which pumps Wait and Step until it is done and expects
 * onDone exactly once. Notes stands in for a receiver that takes the body piece by piece.
 */
#include <gmock/gmock.h>

#include "engine/TemporaryFolder.h"
#include "engine/net/Http.h"
#include "engine/net/SelfSignedServer.h"
#include "engine/net/TestServer.h"

namespace skip {
namespace {

using testing::HasSubstr;
using testing::StartsWith;

// Content-Length is counted from the body, so the two agree. Extra headers must bring their own
// line ends, because the "\r\n" after them is the blank line that closes the header block.
std::string Answered(const std::string& status, const std::string& headers,
                     const std::string& body) {
  return "HTTP/1.1 " + status + "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n" +
         headers + "\r\n" + body;
}

// The part of the request that says what is wanted decides.
std::string Answer(const std::string& request) {
  // Searches the whole request, so the first match below wins. "/to-echo" does not contain "/echo"
  // and falls through to its own line.
  const auto asks = [&](const char* path) { return request.find(path) != std::string::npos; };
  if (asks("/echo")) return Answered("200 OK", "X-Kind: echo\r\n", request);
  if (asks("/large")) return Answered("200 OK", "", std::string(300000, 'x'));
  if (asks("/missing")) return Answered("404 Not Found", "", "no such page");
  // Carries an X-Kind of its own, so a test can tell whether headers of the redirect survive into
  // the final answer.
  if (asks("/to-echo")) return Answered("302 Found", "Location: /echo\r\nX-Kind: old\r\n", "moved");
  if (asks("/to-file")) return Answered("302 Found", "Location: file:///etc/hostname\r\n", "moved");
  // Promises 100 bytes and sends 9 before the connection closes.
  if (asks("/cut")) return "HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nonly this";
  return "";  // silence
}

class HttpTest : public testing::Test {
 protected:
  std::shared_ptr<HttpRequest> Ask(const std::string& url) {
    auto request = std::make_shared<HttpRequest>();
    request->url = url;
    request->onDone = [this](HttpRequest&) { ++answers; };
    return request;
  }
  // Resets the shared counter first, so a test can run several requests one after the other.
  std::shared_ptr<HttpRequest> Run(std::shared_ptr<HttpRequest> request) {
    answers = 0;
    http.Send(request);
    // The limit of 500 rounds turns a request that never ends into a failed expectation instead of
    // a hanging test.
    for (int i = 0; i < 500 && !request->Done(); ++i) {
      http.Wait(0.01f);
      http.Step();
    }
    // One more step gives a second, wrong call of onDone the chance to be counted.
    http.Step();
    EXPECT_EQ(answers, 1) << request->url;
    return request;
  }

  // Declared before http and so destroyed after it: the client is gone before the server joins its
  // thread.
  TestServer server{Answer};
  Http http;
  int answers = 0;
};

// Notes what it is given, and refuses more than it wants.
struct Notes : HttpReceiver {
  std::int64_t length = 0;
  std::size_t received = 0, wanted = 1 << 30;
  bool ended = false, failsAtEnd = false;
  void OnLength(std::int64_t announced) override { length = announced; }
  bool OnData(const std::uint8_t*, std::size_t size) override {
    // The refused piece is counted too, so received may end above wanted.
    received += size;
    return received <= wanted;
  }
  void OnEnd() override {
    // Throws before ended is set, so ended stays false when the end fails.
    if (failsAtEnd) throw std::runtime_error("test: this error is expected");
    ended = true;
  }
};

TEST_F(HttpTest, BringsAnswerHeadersAndBody) {
  auto request = Ask(server / "to-echo");
  // The second value holds a line break. Sent as it is, it would become a header of its own, and
  // the echoed request would show it.
  request->headers = {{"Range", "bytes=7-"}, {"X-Bad", "a\r\nX-Smuggled: 1"}};
  Run(request);
  EXPECT_EQ(request->Code(), 200);
  EXPECT_FALSE(request->IsHttpError() || request->IsNetworkError());
  EXPECT_EQ(request->Header("x-kind"), "echo");
  EXPECT_THAT(request->Text(), HasSubstr("Range: bytes=7-\r\n"));
  EXPECT_THAT(request->Text(), Not(HasSubstr("Smuggled")));
  EXPECT_EQ(request->Progress(), 1);

  request = Ask(server / "echo");
  request->body = "score=1";
  // Setting a body is enough to turn the request into a POST.
  EXPECT_THAT(Run(request)->Text(), StartsWith("POST /echo"));
}

TEST_F(HttpTest, TellsErrorsApart) {
  const auto missing = Run(Ask(server / "missing"));
  EXPECT_TRUE(missing->IsHttpError());
  EXPECT_FALSE(missing->IsNetworkError());
  EXPECT_EQ(missing->Text(), "no such page");
  // Six ways to get no answer: a body that stops early, a redirect from http to a file, a port
  // where nobody is expected to listen, an unknown scheme, a malformed address and a missing file.
  for (const std::string& url :
       {server / "cut", server / "to-file", std::string("http://127.0.0.1:1/"),
        std::string("gopher://127.0.0.1/"), std::string("not an address"),
        std::string("file:///no/such/file")}) {
    const auto failed = Run(Ask(url));
    EXPECT_TRUE(failed->IsNetworkError()) << url;
    EXPECT_NE(failed->Error(), "") << url;
  }
}

TEST_F(HttpTest, EndsWhatIsSilentTooLongOrTooLarge) {
  auto request = Ask(server / "silence");
  request->timeout = 0.05f;
  EXPECT_TRUE(Run(request)->IsNetworkError());
  request = Ask(server / "large");
  request->sizeLimit = 100000;
  EXPECT_TRUE(Run(request)->IsNetworkError());
  EXPECT_LE(request->Data().size(), 100000u);
}

TEST_F(HttpTest, AReceiverTakesTheBodyAndMayRefuseIt) {
  const auto all = std::make_shared<Notes>(), some = std::make_shared<Notes>();
  auto request = Ask(server / "large");
  request->receiver = all;
  Run(request);
  EXPECT_EQ(all->length, 300000);
  EXPECT_EQ(all->received, 300000u);
  EXPECT_TRUE(all->ended);

  request = Ask(server / "large");
  request->receiver = some;
  some->wanted = 1000;
  EXPECT_TRUE(Run(request)->IsNetworkError());
  EXPECT_FALSE(some->ended);

  request = Ask(server / "echo");
  request->receiver = some;
  // The same receiver still holds the count from the refused download, so the limit goes up again
  // and only OnEnd can fail.
  some->wanted = 1 << 30;
  some->failsAtEnd = true;
  EXPECT_TRUE(Run(request)->IsNetworkError()) << "who waits for it hears of it all the same";
}

TEST_F(HttpTest, AnAbortedRequestIsDoneAndCallsNobody) {
  const auto request = Ask(server / "silence");
  // Sent by hand, since Run would insist on one call of onDone.
  http.Send(request);
  http.Step();
  request->Abort();
  EXPECT_TRUE(request->Done() && request->IsNetworkError());
  http.Step();
  EXPECT_EQ(answers, 0);
}

TEST_F(HttpTest, ReadsLocalFilesWithAnyName) {
  const TemporaryFolder folder;
  // Unescaped, the # or the ? would end the path early, and the % would start an escape.
  folder.Write("100% #1?.mp3", "music");
  const auto request = Run(Ask("file://" + folder.path + "/" + EscapeUrlPart("100% #1?.mp3")));
  EXPECT_EQ(request->Text(), "music");
}

TEST_F(HttpTest, TrustsNoCertificateThatAnybodyCanMake) {
  const SelfSignedServer stranger;
  const auto request = Run(Ask("https://localhost:" + std::to_string(stranger.port) + "/"));
  EXPECT_TRUE(request->IsNetworkError());
  // Checks the reason as well, or a server that could not be reached would pass too.
  EXPECT_THAT(request->Error(), HasSubstr("certificate"));
}

}  // namespace
}  // namespace skip
