/*
 * Drives the HTTP client against a server on the loopback address that sends what `answer` gives
 * and records what it is asked. Tests build posts with Post(), let the world run in Reaches()
 * until a condition holds, then compare `heard`, what the post's owner was told, with TakeAsked(),
 * what got to the server. Together they fix the client's contract: one post at a time, replies
 * unpacked before they are deciphered, lost posts repeated, and problems reported later, not from
 * inside SendPost().
 */
#include <zlib.h>

#include "net/crypt/HttpAESCrypt.h"
#include "net/http/Unpack.h"
#include "tests/net/NetworkTest.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

// zlib takes the wrapper from the window bits: 15 + 16 = 31 writes a gzip header, 15 a zlib
// header, and -15 raw deflate data without a header.
constexpr int Gzip = 16 + MAX_WBITS, Zlib = MAX_WBITS, Bare = -MAX_WBITS;

std::string Packed(std::string text, int form) {
  z_stream stream{};
  deflateInit2(&stream, 6, Z_DEFLATED, form, 8, Z_DEFAULT_STRATEGY);
  // Short text can grow when it is packed. The 100 spare bytes let the single deflate() call with
  // Z_FINISH end the stream, since nothing here loops for more room.
  std::string packed(text.size() + 100, '\0');
  stream.next_in = reinterpret_cast<Bytef*>(text.data());
  stream.avail_in = uInt(text.size());
  stream.next_out = reinterpret_cast<Bytef*>(packed.data());
  stream.avail_out = uInt(packed.size());
  deflate(&stream, Z_FINISH);
  packed.resize(stream.total_out);
  deflateEnd(&stream);
  return packed;
}

struct HttpClientTest : NetworkTest {
  // What its owner hears of the post.
  HttpPost Post(const std::string& body = "") {
    HttpPost post;
    post.url = server.Address("/method");
    post.body = body;
    post.receive = [this](const HttpReply& reply) {
      heard.push_back(std::to_string(reply.status) + " " + reply.text);
      wasFree = IsIdle();
    };
    // Marks each repeat in the body, so the bodies at the server count the tries: the third repeat
    // of "b" arrives as "b!!!".
    post.onRetry = {http, [](std::string& text) { text += "!"; }};
    return post;
  }

  std::vector<std::string> heard;
  bool wasFree = false;
};

} // namespace

TEST_F(HttpClientTest, PostsOneAtATimeWithWhatThePostSays) {
  http->acceptCompressEnable = true;
  HttpPost post = Post("{\"a\":1}");
  post.cookie = "sk=secret";
  EXPECT_EQ(http->SendPost(std::move(post)), 0);
  EXPECT_EQ(http->SendPost(Post()), -1);
  ASSERT_TRUE(Reaches([&] { return IsIdle(); }));
  EXPECT_THAT(heard, ElementsAre("200 {}"));
  EXPECT_TRUE(wasFree) << "chains of requests go on from the reply";

  http->SendPost(Post());
  ASSERT_TRUE(Reaches([&] { return IsIdle(); }));
  const std::vector<Asked> asked = TakeAsked();
  ASSERT_EQ(asked.size(), 2u);
  EXPECT_EQ(asked[0].body, "{\"a\":1}");
  EXPECT_THAT(asked[0].head, HasSubstr("Content-Type: application/x-www-form-urlencoded\r\n"));
  EXPECT_THAT(asked[0].head, HasSubstr("Accept-Encoding: gzip, deflate"));
  EXPECT_THAT(asked[0].head, HasSubstr("Cookie: sk=secret\r\n"));
  EXPECT_THAT(asked[1].head, Not(HasSubstr("Cookie")));
  EXPECT_FALSE(log.Has("secret"));
}

TEST_F(HttpClientTest, UndoesPackingAndCipherOfGoodReplies) {
  auto cipher = std::make_shared<HttpAESCrypt>("key");
  const std::string text(3000, 'x');
  const std::string closed = *HttpAESCrypt("key").EncryptStringToBytes(text);
  // "deflate" bodies come with or without the zlib header, so both forms must unpack. A body that
  // is not gzip in spite of its header passes unchanged. `closed` is enciphered first and packed
  // second, so the client has to undo the packing first. With a cipher set, a damaged reply yields
  // empty text, while the text of a 500 is left as it is.
  struct Case {
    std::string reply, heard;
    bool isEnciphered;
  } cases[] = {
      {Reply(Packed(text, Gzip), "Content-Encoding: gzip\r\n"), "200 " + text, false},
      {Reply(Packed(text, Zlib), "Content-Encoding: deflate\r\n"), "200 " + text, false},
      {Reply(Packed(text, Bare), "Content-Encoding: deflate\r\n"), "200 " + text, false},
      {Reply("as it came", "Content-Encoding: gzip\r\n"), "200 as it came", false},
      {Reply(Packed(closed, Gzip), "Content-Encoding: gzip\r\n"), "200 " + text, true},
      {Reply("damaged"), "200 ", true},
      {Reply("plain words", "", "500 Oh"), "500 plain words", true},
  };
  for (const Case& wanted : cases) {
    SCOPED_TRACE(wanted.heard.substr(0, 20));
    heard.clear();
    answer = [&](const Asked&) { return wanted.reply; };
    HttpPost post = Post("open words");
    if (wanted.isEnciphered) post.crypt = cipher;
    http->SendPost(std::move(post));
    ASSERT_TRUE(Reaches([&] { return IsIdle(); }));
    EXPECT_THAT(heard, ElementsAre(wanted.heard));
    const std::string body = TakeAsked().front().body;
    EXPECT_EQ(wanted.isEnciphered ? HttpAESCrypt("key").DecryptBytesToString(body) : body, "open words");
  }
  EXPECT_EQ(Unpack(Packed(text, Gzip), text.size() - 1), std::nullopt) << "no more than the limit";
}

// Each way to fail, without and with an owner who asks the player.
TEST_F(HttpClientTest, TriesAgainThenAsksThenTells) {
  // A lost connection and a 502 are tried four times, once plus three repeats. The client does not
  // repeat after a time-out, so that case lists one body.
  struct Case {
    std::string reply;
    HttpFailure failure;
    std::string heard;
    std::vector<std::string> bodies;
  } cases[] = {
      {engine::LoopbackServer::HangUp,
       HttpFailure::Disconnect,
       "0 HttpClient on disconnection",
       {"b", "b!", "b!!", "b!!!"}},
      {Reply("", "", "502 Bad Gateway"),
       HttpFailure::Code502,
       "0 HttpClient on BadGateway",
       {"b", "b!", "b!!", "b!!!"}},
      {"", HttpFailure::Timeout, "1000408 HttpClient on Timeout", {"b"}},
  };
  auto bodies = [this] {
    std::vector<std::string> bodies;
    for (const Asked& asked : TakeAsked()) bodies.push_back(asked.body);
    return bodies;
  };
  for (const Case& wanted : cases) {
    SCOPED_TRACE(wanted.heard);
    heard.clear();
    answer = [&](const Asked&) { return wanted.reply; };
    // The rests give the request real time to reach the server before the test clock moves. After
    // 29 nothing may be heard; one more makes 30, when the time-out is due.
    auto waitForSilence = [&] {
      if (wanted.failure != HttpFailure::Timeout) return;
      for (int i = 0; i < 20; i++) world.Frame(), engine::WebRequest::Rest(0.001);
      clock.Pass(29);
      world.Frame();
      EXPECT_TRUE(heard.empty());
      clock.Pass(1);
    };
    http->SendPost(Post("b"));
    waitForSilence();
    ASSERT_TRUE(Reaches([&] { return !heard.empty(); }));
    EXPECT_THAT(heard, ElementsAre(wanted.heard));
    EXPECT_EQ(bodies(), wanted.bodies);
    EXPECT_TRUE(http->isBusy()) << "what waits must not follow";

    heard.clear();
    RetryFunc retry;
    HttpPost post = Post("b");
    post.onFailure = {http, [&](HttpFailure failure, const RetryFunc& given) {
                        EXPECT_EQ(failure, wanted.failure);
                        retry = given;
                        // True means that the owner decides, so `receive` hears nothing until the
                        // retry succeeds.
                        return true;
                      }};
    EXPECT_EQ(http->SendPost(std::move(post)), 0) << "the failed one gives way";
    waitForSilence();
    ASSERT_TRUE(Reaches([&] { return bool(retry); }));
    EXPECT_TRUE(heard.empty());
    answer = [](const Asked&) { return Reply("{}"); };
    EXPECT_EQ(retry(), 0);
    EXPECT_EQ(retry(), -1) << "asked twice, sent once";
    ASSERT_TRUE(Reaches([&] { return IsIdle(); }));
    EXPECT_THAT(heard, ElementsAre("200 {}"));
    EXPECT_EQ(retry(), -1);
    // Empties the server's record, or the next case would count these bodies as its own.
    TakeAsked();
  }
}

TEST_F(HttpClientTest, ReportsWhatCouldNotGoOut) {
  // Another loopback host, a user name that looks like the usual host, a scheme other than HTTP,
  // and no address: each is accepted with 0 and reported with -1 later.
  for (const char* address : {"http://127.0.0.2:1/", "http://127.0.0.1@example.invalid/", "ftp://127.0.0.1/", ""}) {
    SCOPED_TRACE(address);
    HttpPost post = Post("password");
    post.url = address;
    heard.clear();
    EXPECT_EQ(http->SendPost(std::move(post)), 0);
    EXPECT_TRUE(heard.empty()) << "never inside the call";
    ASSERT_TRUE(Reaches([&] { return IsIdle(); }));
    EXPECT_THAT(heard, ElementsAre("-1 the server's address is not a safe one"));
  }
  HttpPost injecting = Post();
  // The line break would end the Cookie header and start a header of its own, `X: 1`.
  injecting.cookie = "sk=a\r\nX: 1";
  heard.clear();
  http->SendPost(std::move(injecting));
  ASSERT_TRUE(Reaches([&] { return IsIdle(); }));
  EXPECT_THAT(heard, ElementsAre(HasSubstr("-1 a header")));
  EXPECT_TRUE(TakeAsked().empty());

  // A host that the settings name is tried; here nobody listens.
  NetworkSettings settings;
  settings.plainHttpHosts = {"127.0.0.2"};
  const engine::ScopedValue<NetworkSettings*> used(NetworkSettings::replacement, &settings);
  HttpPost post = Post();
  post.url = "http://127.0.0.2:1/";
  heard.clear();
  http->SendPost(std::move(post));
  // Waits for the report and not for IsIdle(), since after a lost connection the client stays busy
  // until something is decided about the post.
  ASSERT_TRUE(Reaches([&] { return !heard.empty(); }));
  EXPECT_THAT(heard, ElementsAre("0 HttpClient on disconnection"));
}

TEST_F(HttpClientTest, RefusesRepliesWithoutEnd) {
  // Announces 104857600 bytes (100 * 1024 * 1024) but sends 1000, so the refusal can't wait for
  // the whole body. It is final too: the server is asked once.
  answer = [](const Asked&) { return "HTTP/1.1 200 OK\r\nContent-Length: 104857600\r\n\r\n" + std::string(1000, '['); };
  http->SendPost(Post());
  ASSERT_TRUE(Reaches([&] { return IsIdle(); }));
  EXPECT_THAT(heard, ElementsAre("0 The reply is too long"));
  EXPECT_EQ(TakeAsked().size(), 1u);
}
