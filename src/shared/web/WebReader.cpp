/*
 * Shows simple HTML pages with the game's own widgets. Open gets a page from the network, a file
 * or a given text, and each way ends in ShowHtml, which clears the old page, reads the new one
 * into blocks and has Layout build a row of widgets for each. A pressed link goes to Follow, which
 * treats it as a message to the game or loads its address. Resolve and OwnFile decide together
 * where links and pictures may lead: files must lie below ownFolder_, the folder of a file that
 * the game itself opened.
 */
#include "shared/web/WebReader.h"

#include <algorithm>
#include <filesystem>

#include "data/tables/TextTables.h"
#include "engine/base/Log.h"
#include "engine/draw/Picture.h"
#include "engine/files/Files.h"
#include "engine/text/Utf.h"
#include "engine/ui/ContentSizeFitter.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LinearLayoutGroup.h"
#include "engine/ui/graphics/RawImage.h"
#include "engine/ui/graphics/RectMask.h"
#include "engine/ui/widgets/Stretch.h"
#include "engine/web/WebAddress.h"
#include "shared/web/WebText.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/ScrollRectEx.h"
#include "ui/widgets/ScrollbarEx.h"

COMPONENT_FIELDS(WebReader)

using engine::Color;
using engine::HtmlPage;
using engine::SceneObject;
using engine::Vector2;

namespace {

constexpr Color paper{0.953f, 0.902f, 0.769f};
constexpr Color ink{0.27f, 0.173f, 0.157f};
constexpr Color line{0.56f, 0.39f, 0.27f, 0.55f};
constexpr Color button{1, 0.98f, 0.94f, 0.75f};

constexpr int fontSize = 20;
constexpr float lineSpacing = 1.3f;
// The limits apply to replies from the network; files are read whole. 2 << 20 is 2097152.
constexpr int64_t longestPage = 2 << 20; // bytes
constexpr int64_t largestPicture = 16 << 20;
constexpr size_t mostPictures = 100;

engine::RawImage& AddColor(SceneObject& object, const Color& color) {
  auto& image = object.Add<engine::RawImage>();
  image.SetColor(color);
  // Colours let touches through. The background and the links turn this on again for themselves.
  image.raycastTarget = false;
  return image;
}

} // namespace

// As large as its texture, and smaller where there is less room.
class WebPicture : public engine::RawImage, public engine::ILayoutElement {
 public:
  engine::LayoutSizes SizesAlong(engine::Axis axis) override {
    const Vector2 size = GetTexture() ? GetTexture()->Size() : Vector2(0);
    // The width may shrink to nothing, so that a wide picture fits its row. Without a texture this
    // also keeps the division below from dividing by 0.
    if (axis == engine::AxisX || size.x < 1) return {.min = 0, .preferred = size[axis]};
    // Follows from the width that the layout has already given: a texture of 800 by 400 in 600 of
    // width gets a height of 300.
    const float height = Rectangle().Size().x * size.y / size.x;
    return {.min = height, .preferred = height};
  }

  COMPONENT(WebPicture, RawImage)
};

// Puts the blocks of a page below each other.
class WebReader::Layout {
 public:
  Layout(WebReader& reader, SceneObject& content) : reader_(reader), content_(content) {}

  void Add(const HtmlPage::Block& block) {
    switch (block.kind) {
      case HtmlPage::Kind::Heading:
        return AddHeading(block);
      case HtmlPage::Kind::Picture:
        return AddPicture(block);
      case HtmlPage::Kind::Rule:
        return AddRule(1);
      case HtmlPage::Kind::Item:
      case HtmlPage::Kind::Paragraph:
        return IsLinkOnly(block) ? AddLink(block) : AddParagraph(block);
    }
  }

 private:
  // Whether one link covers the whole text, so that the block can become a button. Spans count in
  // UTF-16 units, so the text's bytes can't be compared with them: two Japanese characters are 6
  // bytes in UTF-8 but 2 units.
  static bool IsLinkOnly(const HtmlPage::Block& block) {
    return block.spans.size() == 1 && !block.spans[0].link.empty() && block.spans[0].start == 0 &&
           block.spans[0].end >= engine::ToUtf16(block.text).size();
  }

  SceneObject& AddRow(const engine::LayoutPadding& padding) {
    SceneObject& row = SceneObject::Create("row", &content_);
    row.Add<engine::HorizontalLayoutGroup>().SetPadding(padding);
    return row;
  }

  WebText& AddText(SceneObject& parent, const std::string& words, const std::vector<HtmlPage::Span>& spans, int size) {
    SceneObject& object = SceneObject::Create("text", &parent);
    // Takes the width that is left in the row. Callers that want a narrow text, such as a mark or
    // an arrow, change this afterwards.
    object.Add<engine::LayoutElement>().SetFlexibleSize({1, -1});
    auto& text = object.Add<WebText>();
    text.SetFontSize(size);
    text.SetLineSpacing(lineSpacing);
    text.SetColor(ink);
    text.SetVerticalWrap(engine::VerticalWrap::Overflow);
    text.onLink = {&reader_, &WebReader::Follow};
    text.Show(words, spans);
    return text;
  }

  void AddHeading(const HtmlPage::Block& block) {
    constexpr int sizes[] = {30, 25, 22};
    // Levels outside 1 to 3 take the nearest size: level 5 gets 22.
    const int size = sizes[std::clamp(block.level, 1, 3) - 1];
    AddText(AddRow({.top = isFirst_ ? 0.0f : 14.0f}), block.text, block.spans, size)
        .SetFontStyle(engine::FontStyle::Bold);
    if (block.level <= 2) AddRule(2);
    isFirst_ = false;
  }

  void AddParagraph(const HtmlPage::Block& block) {
    constexpr float step = 26;
    // Level 1 and below start at the edge, level 3 at 52.
    SceneObject& row = AddRow({.left = step * float(std::max(0, block.level - 1))});
    if (!block.mark.empty()) {
      // The mark gets a column of fixed width, one step wide, so that the texts of a list line up
      // whatever their marks are.
      WebText& mark = AddText(row, block.mark, {}, fontSize);
      mark.Get<engine::LayoutElement>()->SetMinSize({step, -1});
      mark.Get<engine::LayoutElement>()->SetPreferredSize({step, -1});
      mark.Get<engine::LayoutElement>()->SetFlexibleSize({0, -1});
    }
    AddText(row, block.text, block.spans, fontSize);
    isFirst_ = false;
  }

  // Wide enough for a thumb.
  void AddLink(const HtmlPage::Block& block) {
    SceneObject& row = AddRow({.left = 18, .right = 18, .top = 11, .bottom = 11});
    MakeLink(AddColor(row, button), block.spans[0].link);
    // The text has the same link, but the touch is to meet the row, which is the button as a
    // whole.
    AddText(row, block.text, block.spans, fontSize).raycastTarget = false;
    WebText& arrow = AddText(row, "›", {}, fontSize + 4);
    arrow.Get<engine::LayoutElement>()->SetFlexibleSize({0, -1});
    arrow.Get<engine::LayoutElement>()->SetMinSize({14, -1});
    arrow.SetColor(WebText::LinkColor);
    isFirst_ = false;
  }

  void MakeLink(engine::RawImage& area, const std::string& link) {
    auto& button = area.Object().Add<ButtonEx>();
    area.Object().SetName(link);
    area.raycastTarget = true;
    button.targetGraphic = &area;
    // The link is copied into the callback, since the blocks are gone by the time somebody
    // presses. links_ holds the connection until the next page clears it.
    reader_.links_.push_back(button.onClick.Connect({&reader_, [&reader = reader_, link] { reader.Follow(link); }}));
  }

  void AddRule(float height) {
    SceneObject& object = SceneObject::Create("rule", &content_);
    AddColor(object, line);
    object.Add<engine::LayoutElement>().SetPreferredSize({-1, height});
    object.Get<engine::LayoutElement>()->SetMinSize({-1, height});
  }

  void AddPicture(const HtmlPage::Block& block) {
    SceneObject& row = AddRow({});
    row.Get<engine::HorizontalLayoutGroup>()->SetChildAlignment(engine::TextAnchor::UpperCenter);
    SceneObject& object = SceneObject::Create("picture", &row);
    auto& image = object.Add<WebPicture>();
    image.raycastTarget = false;
    // Hidden until ShowPicture has a texture for it. This must come before LoadPicture, which
    // shows a picture from a file at once.
    image.SetEnabled(false);
    if (!block.link.empty()) MakeLink(image, block.link);
    reader_.LoadPicture(reader_.Resolve(block.source), &image);
    isFirst_ = false;
  }

  WebReader& reader_;
  SceneObject& content_;
  bool isFirst_ = true;
};

// Widgets

void WebReader::OnCreated() {
  WebView::OnCreated();
  // Takes the touches between the blocks, where no text or button would.
  AddColor(Object(), paper).raycastTarget = true;
  Object().Get<engine::RawImage>()->SetEnabled(false); // what the game shows meanwhile is seen until a page is there

  SceneObject& view = SceneObject::Create("view", &Object());
  engine::Stretch(view.Add<engine::RectTransform>());
  view.Add<engine::RectMask>().softness = {0, 12, 0, 0};
  SceneObject& content = SceneObject::Create("content", &view);
  auto& place = content.Add<engine::RectTransform>();
  // Hangs from the upper edge at the view's full width. The fitter below sets the height from the
  // rows, so the content grows downwards.
  place.SetAnchors({0, 1}, {1, 1});
  place.SetPivot({0.5f, 1});
  place.SetSizeDelta({0, 0});
  auto& column = content.Add<engine::VerticalLayoutGroup>();
  column.SetPadding({.left = 56, .right = 56, .top = 24, .bottom = 40});
  column.SetSpacing(12);
  column.SetExpandsChildren(true, false);
  content.Add<engine::ContentSizeFitter>().SetFit(engine::SizeFit::Unconstrained, engine::SizeFit::PreferredSize);
  content_ = &content;

  SceneObject& rail = SceneObject::Create("bar", &Object());
  auto& railPlace = rail.Add<engine::RectTransform>();
  railPlace.SetAnchors({1, 0}, {1, 1});
  railPlace.SetPivot({1, 0.5f});
  railPlace.SetSizeDelta({22, -24}); // wider than it looks: a finger must meet it
  rail.Add<engine::Graphic>();
  SceneObject& handle = SceneObject::Create("handle", &rail);
  engine::Stretch(handle.Add<engine::RectTransform>());
  SceneObject& thumb = SceneObject::Create("thumb", &handle);
  engine::Stretch(thumb.Add<engine::RectTransform>(), {8, 0, 8, 0});
  auto& bar = rail.Add<ScrollbarEx>();
  bar.targetGraphic = &AddColor(thumb, line);
  bar.handleRect = handle.Get<engine::RectTransform>();
  bar.SetDirection(engine::TrackDirection::BottomToTop);

  auto& scroll = Object().Add<ScrollRectEx>();
  scroll.viewport = view.Get<engine::RectTransform>();
  scroll.content = &place;
  scroll.horizontal = false;
  scroll.verticalScrollbar = &bar;
  scroll.verticalScrollbarVisibility = engine::ScrollbarVisibility::AutoHide;
}

void WebReader::OnFrame() {
  // A page may name another that follows it. It is opened here and not in ShowHtml, which may
  // still be running inside the callback of request_, and Open resets that request. next_ is
  // emptied first, or a link that leads nowhere would be tried again in each frame.
  if (!next_.empty()) Follow(std::exchange(next_, ""));
}

// Pages

void WebReader::Follow(const std::string& link) {
  // Places within the page aren't supported, so such links do nothing. Messages are taken before
  // the link is treated as an address.
  if (link.starts_with('#') || TakeMessage(link)) return;
  const std::string address = Resolve(link);
  const bool isFile = address.starts_with(FileScheme);
  if (address.empty() || (isFile && OwnFile(address).empty())) {
    return engine::LogWarning("web", "a page has a link that leads nowhere");
  }
  Load({.address = address, .isOwn = isFile});
}

// Empty where a page must not lead.
std::string WebReader::Resolve(const std::string& link) const {
  // A link with an origin of its own is complete and stays as it is.
  if (!engine::OriginOf(link).empty()) return link;
  if (!IsOwnPage()) {
    const std::string address = engine::ResolveLink(PageAddress(), link);
    return engine::OriginOf(address).empty() ? "" : address;
  }
  const std::string& page = PageAddress();
  // A page that was given as text has no folder to count from, and a colon would mean another
  // scheme.
  if (!page.starts_with(FileScheme) || link.find(':') != link.npos) return "";
  // On a page in /a/b/, "pic/one.png?v=2" becomes /a/b/pic/one.png. The query is cut off before
  // decoding, so that an encoded question mark stays part of the file's name. Whether the file may
  // be read is left to OwnFile.
  return page.substr(0, page.rfind('/') + 1) + engine::DecodeAddress(link.substr(0, link.find_first_of("?#")));
}

// The file's path; empty for one elsewhere. Links of the file system are followed before that is judged.
std::string WebReader::OwnFile(const std::string& address) const {
  // The scheme is cut off by its length, so callers check for it first. A file that doesn't exist
  // gives an error here and so an empty result.
  std::error_code error;
  const auto file = std::filesystem::canonical(address.substr(FileScheme.size()), error);
  const std::filesystem::path folder = ownFolder_;
  // Compares whole parts of the path, not characters: /data/webold isn't below /data/web. While no
  // folder is set, no file passes.
  const bool isBelow = !error && !folder.empty() && std::ranges::mismatch(folder, file).in1 == folder.end();
  return isBelow ? file.string() : "";
}

void WebReader::Open(const Page& page) {
  // Drops a page still on its way and a pending follow-up, so that neither can replace the page
  // opened now.
  request_.reset();
  next_.clear();
  if (!page.isOwn) {
    request_ = Ask(page);
    // The page is copied into the callback, as the reference may no longer hold when the reply
    // comes.
    request_->SetOnDone({this, [this, page](engine::WebRequest& request) { ShowReply(page, request); }});
    return request_->Send();
  }
  if (!page.address.starts_with(FileScheme)) return ShowHtml(page, page.html);
  if (OwnFile(page.address).empty()) { // no page led there: the game gave it
    std::error_code error;
    // From now on, links and pictures may reach files in this folder and below. If the file
    // doesn't exist, the folder becomes empty and a blank page is shown.
    ownFolder_ = std::filesystem::canonical(page.address.substr(FileScheme.size()), error).parent_path();
  }
  ShowHtml(page, engine::ReadFile(OwnFile(page.address)).value_or(""));
}

std::unique_ptr<engine::WebRequest> WebReader::Ask(const Page& page) const {
  // A body makes it a form that is posted. The request is returned unsent, so that Open can set
  // the callback first.
  auto request = std::make_unique<engine::WebRequest>(page.address, page.body.empty() ? "GET" : "POST");
  if (!userAgent.empty()) request->SetHeader("User-Agent", userAgent);
  if (!page.body.empty()) {
    request->SetHeader("Content-Type", "application/x-www-form-urlencoded");
    request->SetBody(page.body);
  }
  request->SetUnpacking(true);
  request->SetReplyLimit(longestPage);
  request->SetTimeout(30);
  return request;
}

void WebReader::ShowReply(const Page& page, engine::WebRequest& request) {
  if (request.Result() == engine::WebResult::Success) return ShowHtml(page, request.ReplyBytes());
  engine::LogWarning("web", "no page: " + request.Error());
  // The error text is shown like a page, so onDidFinishLoad is called after a failure too.
  ShowHtml(page, "<p>" + Words("webview_error", 1) + "</p>");
}

void WebReader::ShowHtml(const Page& page, const std::string& html) {
  // Requests go first, so that no late reply looks for an image that is about to be destroyed.
  pictureRequests_.clear();
  links_.clear();
  while (content_->ChildCount() > 0) engine::DestroyNow(&content_->Child(0));
  // The images hold plain pointers to these textures, so they had to be destroyed before them.
  pictures_.clear();
  Object().Get<engine::RawImage>()->SetEnabled(true);
  // The new page starts at its top, without the swing of the last scroll.
  content_->Get<engine::RectTransform>()->SetAnchoredPosition({0, 0});
  Object().Get<ScrollRectEx>()->StopMovement();

  const HtmlPage read = HtmlPage::Read(html);
  next_ = read.next;
  Arrive(page); // links and pictures count from its address
  Layout layout(*this, *content_);
  for (const HtmlPage::Block& block : read.blocks) layout.Add(block);
  // The blocks are in place by now, but pictures from the network may still be coming.
  onDidFinishLoad(page.address);
}

// Pictures

void WebReader::LoadPicture(const std::string& address, engine::Ref<engine::RawImage> image) {
  if (address.starts_with(FileScheme)) {
    // A missing file, or one outside the folder, leaves the picture hidden.
    if (const auto bytes = engine::ReadFile(OwnFile(address))) ShowPicture(*bytes, *image);
    return;
  }
  // Finished requests stay in the list until the next page, so this limits a page's network
  // pictures in all, not those loading at once.
  if (address.empty() || pictureRequests_.size() >= mostPictures) return;
  auto& request = pictureRequests_.emplace_back(std::make_unique<engine::WebRequest>(address));
  request->SetReplyLimit(largestPicture);
  request->SetOnDone({this, [this, image](engine::WebRequest& done) {
                        if (done.Result() == engine::WebResult::Success) ShowPicture(done.ReplyBytes(), *image);
                      }});
  request->Send();
}

void WebReader::ShowPicture(const std::string& bytes, engine::RawImage& image) {
  const auto picture = engine::Picture::Decode(bytes);
  if (!picture) return;
  // pictures_ owns the texture for as long as the page is shown.
  auto& texture = pictures_.emplace_back(std::make_unique<engine::Texture>(*picture));
  image.SetTexture(texture.get());
  image.SetEnabled(true);
  // The height of a WebPicture depends on its texture, so the rows below have to move.
  image.SetLayoutDirty();
}
