#include "engine/files/Files.h"
#include "engine/ui/LinearLayoutGroup.h"
#include "shared/web/WebReader.h"
#include "shared/web/WebText.h"
#include "tests/engine/ui/WidgetDesk.h"
#include "tests/engine/web/LoopbackServer.h"

namespace {

struct WebReaderTest : engine::WidgetDesk {
  WebReaderTest() {
    screen.Resize(1136, 640);
    reader.SetSize(1136, 640);
    reader.messageWords = {"browser:", "page,", "next"};
    reader.onMessage = {&reader, [this](const std::string& message) { told += "<" + message + ">"; }};
    reader.onDidFinishLoad = {
        &reader, [this](const std::string& address) { told += address.substr(address.rfind('/') + 1) + " "; }};
    for (const auto& [name, text] : {std::pair("in/a.html", "<p>a <a href='b.html'>b</a><p>&lt;b&gt;x"),
                                     std::pair("in/b.html", "b"), std::pair("out.html", "secret")}) {
      engine::WriteFile(folder + name, text);
    }
  }

  std::string Told() { return std::exchange(told, ""); }
  std::string Text() {
    std::string all;
    for (const WebText* text : reader.Object().GetAllBelow<WebText>()) all += text->GetText() + "|";
    return all;
  }

  const std::string folder = testing::TempDir() + "web_reader/";
  WebReader& reader = engine::NativeView::Create<WebReader>("reader");
  std::string told;
};

} // namespace

TEST_F(WebReaderTest, FollowsLinksWithinItsFolder) {
  reader.LoadFileURL(folder + "in/a.html");
  EXPECT_EQ(Told(), "a.html ");
  EXPECT_EQ(Text(), "a b|<b>x|") << "words of the page are no tags";
  Frame();
  const auto& link = *reader.Object().GetBelow<WebText>();
  const engine::Vector2 edge = link.Rectangle().LocalRect().Min();
  Tap(link.Rectangle().LocalToScreen(edge + engine::Vector2(34, 10), nullptr));
  EXPECT_EQ(Told(), "b.html ");

  for (const char* outside : {"../out.html", "/etc/hostname", "file:///etc/hostname", "%2e%2e/out.html", "x:y"}) {
    reader.Follow(outside);
    EXPECT_EQ(Text(), "b|") << outside;
  }
  EXPECT_EQ(std::exchange(log.entries, "").empty(), false);
  EXPECT_EQ(Told(), "");
}

TEST_F(WebReaderTest, HandsOverMessages) {
  reader.LoadFileURL(folder + "in/a.html");
  Told();
  reader.Follow("browser:https://x");
  reader.Follow("page,2");
  reader.Follow("next");
  EXPECT_EQ(Told(), "<browser:https://x><page,2><next>");
  engine::WriteFile(folder + "in/next.html", "<meta http-equiv=refresh content='0;url=page,1'>");
  reader.Follow("next.html");
  Frame();
  EXPECT_EQ(Told(), "next.html <page,1>");
}

TEST_F(WebReaderTest, NeverLeadsFromTheWebToFiles) {
  engine::LoopbackServer server([](const std::string& request) {
    const std::string body = request.starts_with("GET /a/ ") ? "page" : "other";
    return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
  });
  const auto arrives = [&](const std::string& text) {
    for (int i = 0; i < 1000 && Text() != text; i++) {
      engine::WebRequest::Rest(0.001);
      engine::WebRequest::StepAll();
    }
    return Text() == text;
  };
  reader.LoadFileURL(folder + "in/a.html");
  reader.LoadURL(server.Address("/a/"));
  ASSERT_TRUE(arrives("page|"));
  EXPECT_FALSE(reader.IsOwnPage());
  reader.Follow("file://" + folder + "in/a.html");
  EXPECT_EQ(Text(), "page|");
  log.entries.clear();
  reader.Follow("../b");
  EXPECT_TRUE(arrives("other|"));
}
