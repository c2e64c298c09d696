/*
 * Tests WebRequest against a real server on this machine, whose Answer function picks a prepared
 * reply by path. The /echo path sends the request back as the reply's body, so a test can read
 * what really went out. Requests move on only while WebRequest::StepAll is called, which Await
 * does until the request is done. Cookies are shared by requests, so the fixture clears them after
 * each test. Tests that need another behaviour, such as a dying connection, start a server of
 * their own.
 */
#include <atomic>
#include <chrono>
#include <filesystem>

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <zlib.h>

#include "LoopbackServer.h"
#include "engine/files/Files.h"
#include "engine/web/WebRequest.h"
#include "tests/LogCapture.h"

using namespace engine;
using testing::HasSubstr;
using testing::Not;

namespace {

// Each line in headers must bring its own line end, since the Content-Length follows directly.
std::string Reply(const std::string& body, const std::string& headers = "", const std::string& status = "200 OK") {
  return "HTTP/1.1 " + status + "\r\n" + headers + "Content-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
}

// compressBound gives room for the worst case; compress then sets size to what it used, and the
// rest is cut off. The result is in zlib's format, which is what HTTP calls deflate.
std::string Packed(const std::string& text) {
  std::string packed(compressBound(text.size()), 0);
  uLongf size = packed.size();
  auto* bytes = reinterpret_cast<Bytef*>(packed.data());
  compress(bytes, &size, reinterpret_cast<const Bytef*>(text.data()), text.size());
  packed.resize(size);
  return packed;
}

// What the server of these tests answers to each path.
std::string Answer(const std::string& request) {
  // The path must stand between blanks and before the first line end, so headers and body can't
  // match. A path that isn't found gives npos, which is below no position.
  auto asks = [&](const char* path) { return request.find(std::string(" ") + path + " ") < request.find('\r'); };
  // The two cookie headers differ in case on purpose: both must be found under one name.
  if (asks("/echo")) return Reply(request, "Set-Cookie: sk=1; Path=/\r\nset-cookie: b=2\r\nX-Kind: plain\r\n");
  if (asks("/packed")) return Reply(Packed(std::string(5000, 'p')), "Content-Encoding: deflate\r\n");
  if (asks("/damaged")) return Reply("not packed at all", "Content-Encoding: deflate\r\n");
  if (asks("/missing")) return Reply("no such page", "", "404 Not Found");
  // Promises 100 bytes but ends the connection after 9.
  if (asks("/half")) return "HTTP/1.1 200 OK\r\nContent-Length: 100\r\nConnection: close\r\n\r\nonly this";
  // Without a Content-Length the client learns the size only when the connection ends.
  if (asks("/unannounced")) return "HTTP/1.1 200 OK\r\nConnection: close\r\n\r\n" + std::string(5000, 'x');
  if (asks("/huge")) return Reply(std::string(100'000, 'x'));
  if (asks("/moved")) return Reply("old", "Location: /echo\r\nX-Old: 1\r\n", "302 Found");
  if (asks("/trap")) return Reply("", "Location: file:///etc/passwd\r\n", "302 Found");
  return ""; // "/silent"
}

struct WebRequestTest : testing::Test {
  ~WebRequestTest() override { WebRequest::ClearCookies(); }

  void Finish(WebRequest& request) {
    request.Send();
    Await(request);
  }
  void Await(WebRequest& request) {
    // The count is bounded so that a request that doesn't end fails its test instead of blocking
    // the whole run.
    for (int i = 0; i < 2000 && !request.IsDone(); i++) {
      WebRequest::StepAll();
      if (!request.IsDone()) WebRequest::Rest(0.002);
    }
    // A failed ASSERT leaves this helper alone; the calling test still runs on.
    ASSERT_TRUE(request.IsDone());
  }

  LoopbackServer server{Answer};
};

} // namespace

TEST_F(WebRequestTest, SendsWhatWasSetAndGivesTheWholeReply) {
  WebRequest request(server.Address("/echo"), "POST");
  request.SetHeader("Content-Type", "text/plain");
  request.SetHeader("Accept-Encoding", "gzip, deflate");
  request.SetHeader("Cookie", "sk=abc; ");
  // The length is given because the text holds a zero byte, at which a plain literal would end.
  // The body has 3002 bytes.
  request.SetBody(std::string(3000, 'a') + std::string("\0z", 2));
  // A line break in a value would begin another header. The refused call must leave the request
  // usable, as it is sent next.
  EXPECT_THROW(request.SetHeader("X", "a\r\nInjected: 1"), std::invalid_argument);
  Finish(request);

  EXPECT_EQ(request.Result(), WebResult::Success);
  EXPECT_EQ(request.Status(), 200);
  EXPECT_EQ(request.Progress(), 1);
  EXPECT_EQ(request.Error(), "");
  // The reply is the request itself, so these lines check the bytes that reached the server.
  EXPECT_THAT(request.ReplyBytes(), HasSubstr("POST /echo HTTP/1.1\r\n"));
  EXPECT_THAT(request.ReplyBytes(), HasSubstr("Content-Type: text/plain\r\n"));
  EXPECT_THAT(request.ReplyBytes(), HasSubstr("Accept-Encoding: gzip, deflate\r\n"));
  EXPECT_THAT(request.ReplyBytes(), HasSubstr("Cookie: sk=abc; \r\n"));
  EXPECT_THAT(request.ReplyBytes(), HasSubstr(std::string("\r\n\r\naaa")));
  EXPECT_THAT(request.ReplyBytes(), testing::EndsWith(std::string("a\0z", 3)));
  // A client may send Expect to ask leave before a long body; this one must go straight ahead.
  EXPECT_THAT(request.ReplyBytes(), Not(HasSubstr("Expect")));
  EXPECT_EQ(request.ReplyHeader("x-kind"), "plain");
  EXPECT_THAT(request.ReplyHeaders("Set-Cookie"), testing::ElementsAre("sk=1; Path=/", "b=2"));
  // ReplyHeader joins repeated headers with a comma, while ReplyHeaders keeps them apart.
  EXPECT_EQ(request.ReplyHeader("Set-Cookie"), "sk=1; Path=/,b=2");
}

TEST_F(WebRequestTest, ServersCookiesGoOutAgainUntilCleared) {
  // Each call makes a new request, so a cookie sent by the second one must have been kept outside
  // the first. The first call sends none, but its reply sets two.
  auto sentCookies = [&] {
    WebRequest request(server.Address("/echo"));
    Finish(request);
    return request.ReplyBytes().find("Cookie: ") != std::string::npos;
  };
  EXPECT_FALSE(sentCookies());
  EXPECT_TRUE(sentCookies());
  WebRequest::ClearCookies();
  EXPECT_FALSE(sentCookies());
}

TEST_F(WebRequestTest, TellsFailuresApart) {
  struct Case {
    std::string address;
    WebResult result;
    int status;
    // An empty error accepts whatever text there is, as long as there is one.
    std::string error, reply;
  } cases[] = {
      {server.Address("/missing"), WebResult::ProtocolError, 404, "HTTP status 404", "no such page"},
      {server.Address("/half"), WebResult::ConnectionError, 0, "", "only this"},
      {server.Address("/trap"), WebResult::ConnectionError, 0, "", ""},
      {"file:///etc/passwd", WebResult::ConnectionError, 0, "", ""},
      {"http://127.0.0.1:1/", WebResult::ConnectionError, 0, "", ""},
      {"not an address", WebResult::ConnectionError, 0, "", ""},
  };
  // A 404 keeps its status and page. A reply that breaks off counts as a failed connection with
  // status 0, though the bytes that came stay readable. A redirect to a file fails just as a file
  // address does.
  for (const Case& wanted : cases) {
    SCOPED_TRACE(wanted.address);
    WebRequest request(wanted.address);
    Finish(request);
    EXPECT_EQ(request.Result(), wanted.result);
    EXPECT_EQ(request.Status(), wanted.status);
    EXPECT_EQ(request.ReplyBytes(), wanted.reply);
    EXPECT_FALSE(request.IsTimeout());
    EXPECT_NE(request.Error(), "");
    EXPECT_THAT(request.Error(), HasSubstr(wanted.error));
  }
}

TEST_F(WebRequestTest, AddressesMayHoldBlanksAndAnyLetters) {
  // Declared before the server, so that it outlives the thread that writes to it.
  std::string asked;
  LoopbackServer listening([&](const std::string& received) {
    asked = received.substr(0, received.find('\r'));
    return Reply("");
  });
  WebRequest escaped(listening.Address("/a b?name=\u3042%20c"));
  Finish(escaped);
  // The blank becomes %20 and あ its three UTF-8 bytes, but the %20 already there is not escaped
  // again to %2520.
  EXPECT_EQ(asked, "GET /a%20b?name=%E3%81%82%20c HTTP/1.1");
}

TEST_F(WebRequestTest, PackedRepliesStayAsTheyAreUnlessAsked) {
  WebRequest plain(server.Address("/packed"));
  Finish(plain);
  // Despite the Content-Encoding header the caller gets the packed bytes unless SetUnpacking was
  // called.
  EXPECT_EQ(plain.ReplyBytes(), Packed(std::string(5000, 'p')));

  WebRequest unpacked(server.Address("/packed")), damaged(server.Address("/damaged"));
  unpacked.SetUnpacking(true);
  Finish(unpacked);
  EXPECT_EQ(unpacked.ReplyBytes(), std::string(5000, 'p'));
  damaged.SetUnpacking(true);
  Finish(damaged);
  EXPECT_EQ(damaged.Result(), WebResult::DataProcessingError);
}

// Left to itself the web library sends a request anew when a kept connection dies under it.
TEST_F(WebRequestTest, StrictOnesGoOutOnceAndToOneServer) {
  // Atomic because the server's thread counts while the test's thread reads.
  std::atomic<int> arrived = 0;
  // The first reply leaves the connection open, and the second request is hung up on. Sending that
  // one anew would make the count 3.
  LoopbackServer dying([&](const std::string&) { return ++arrived == 1 ? Reply("") : LoopbackServer::HangUp; });
  WebRequest first(dying.Address("/"), "POST"), second(dying.Address("/"), "POST");
  for (WebRequest* request : {&first, &second}) {
    request->SetStrict(true);
    request->SetBody("buy one");
    Finish(*request);
  }
  EXPECT_EQ(second.Result(), WebResult::ConnectionError);
  EXPECT_EQ(arrived, 2);

  WebRequest usual(server.Address("/echo")), strict(server.Address("/echo")), moved(server.Address("/moved"));
  Finish(usual); // the server sets cookies
  strict.SetStrict(true);
  strict.SetHeader("Cookie", "sk=mine");
  Finish(strict);
  // The line must end right after the request's own cookie: those kept from the reply to usual may
  // not be added.
  EXPECT_THAT(strict.ReplyBytes(), HasSubstr("Cookie: sk=mine\r\n"));
  moved.SetStrict(true);
  Finish(moved);
  // The redirect itself is the result, as a strict request doesn't go on to /echo.
  EXPECT_EQ(moved.Status(), 302);
}

TEST_F(WebRequestTest, SilentServerTimesOut) {
  WebRequest request(server.Address("/silent"));
  request.SetTimeout(0.05);
  Finish(request);
  // A timeout shares its result with other connection failures; IsTimeout tells it apart.
  EXPECT_EQ(request.Result(), WebResult::ConnectionError);
  EXPECT_TRUE(request.IsTimeout());
  EXPECT_EQ(request.Error(), "Request timeout");
}

TEST_F(WebRequestTest, RedirectsAreFollowedAndOnlyTheLastReplyCounts) {
  WebRequest request(server.Address("/moved"));
  Finish(request);
  EXPECT_EQ(request.Status(), 200);
  EXPECT_THAT(request.ReplyBytes(), HasSubstr("GET /echo"));
  // X-Old came with the redirect, so it must be gone along with the body "old".
  EXPECT_THAT(request.ReplyHeaders("X-Old"), testing::IsEmpty());
}

TEST_F(WebRequestTest, ReplyOverTheLimitIsRefused) {
  // One reply announces its size and the other doesn't, so the limit must hold both for the header
  // and for the bytes as they arrive.
  for (const char* path : {"/huge", "/unannounced"}) {
    SCOPED_TRACE(path);
    WebRequest request(server.Address(path));
    request.SetReplyLimit(4000);
    Finish(request);
    EXPECT_EQ(request.Result(), WebResult::DataProcessingError);
    EXPECT_EQ(request.Error(), "The reply is too long");
    EXPECT_LE(request.ReplyBytes().size(), 4000u);
  }
  WebRequest missing(server.Address("/missing"));
  // The page has 12 bytes, over the limit of 4, yet the status must still come through.
  missing.SetReplyLimit(4);
  Finish(missing);
  EXPECT_EQ(missing.Status(), 404) << "that its page is longer doesn't matter";
}

TEST_F(WebRequestTest, ReplyFileAppearsOnlyOnSuccess) {
  std::string folder = testing::TempDir() + "web_request_test";
  // Files left by an earlier run would spoil the listing below.
  DeleteFolder(folder);
  for (const char* path : {"/huge", "/missing", "/half"}) {
    WebRequest request(server.Address(path));
    request.SetReplyFile(folder + path);
    Finish(request);
  }
  // Neither the page of a 404 nor the start of a broken reply may leave a file behind.
  EXPECT_THAT(ListFiles(folder), testing::ElementsAre("huge"));
  EXPECT_EQ(std::filesystem::file_size(folder + "/huge"), 100'000u);

  LogCapture log;
  WebRequest unwritable(server.Address("/huge"));
  // /dev/null is no folder, so nothing can be created below it.
  unwritable.SetReplyFile("/dev/null/below");
  Finish(unwritable);
  EXPECT_EQ(unwritable.Result(), WebResult::DataProcessingError);
}

// The owner may end any request from the callback of another, or of itself.
TEST_F(WebRequestTest, EndsAtAnyTimeWithoutBeingCalledBack) {
  // Static, so that the callback needs no captures: clear() destroys the very request that is
  // calling it, and captured values could go with it.
  static std::vector<std::unique_ptr<WebRequest>> requests;
  static int told;
  told = 0;
  for (const char* path : {"/echo", "/huge", "/silent", "/missing"}) {
    requests.push_back(std::make_unique<WebRequest>(server.Address(path)));
    requests.back()->SetOnDone([](WebRequest& request) {
      EXPECT_TRUE(request.IsDone());
      told++;
      // Ends the caller and the other three, whether finished, under way or waiting, so nobody
      // else may be told.
      requests.clear();
    });
    requests.back()->Send();
  }
  WebRequest::Rest(0.05); // lets several of them finish before anybody is told
  while (told == 0) WebRequest::StepAll();
  EXPECT_EQ(told, 1);

  // Shows that stepping still works after requests vanished in the middle of it.
  WebRequest after(server.Address("/echo"));
  Finish(after);
  EXPECT_EQ(after.Result(), WebResult::Success);
  EXPECT_EQ(told, 1);
}
