/*
 * Shows a text letter by letter and tells a listener of its end and of touches on its links.
 * Setting a text parses it into parsed_, and OnFrame adds up the time and asks for a new mesh when
 * another letter is due. Drawing lays out parsed_, cuts it where the time has got to, and adds the
 * tags whose letters are all there. It also gathers the links that the pointer events search
 * later.
 */
#include "ui/text/RichText.h"

#include <cmath>
#include <limits>

#include "engine/device/Clock.h"
#include "engine/math/Scalars.h"
#include "engine/text/Utf.h"
#include "engine/ui/PointerEventData.h"
#include "engine/ui/RectTransform.h"
#include "ui/text/VertexHelperEx.h"

using engine::UiVertex;

// Text

void RichText::OnCreated() {
  TextEx::OnCreated();
  // The copy keeps the argument apart from the stored text, which is being replaced meanwhile.
  if (settings.playOnAwake && !GetText().empty()) ForceUpdateText(std::string(GetText()));
}

void RichText::SetText(std::string_view text) {
  if (text != GetText()) ForceUpdateText(text);
}

void RichText::ForceUpdateText(std::string_view text) {
  ReplaceText(text);
  Restart();
}

void RichText::ReplaceText(std::string_view text) {
  // Named with its class, since the override here would lead back to this method.
  TextEx::SetText(text);
  ParseRichText();
}

std::string RichText::ShownText() const {
  return engine::ToUtf8(parsed_.displayText);
}

void RichText::ParseRichText() {
  parsed_ = RichTextPaser::Parse(engine::ToUtf16(GetText()), SettingsFor(Rectangle().Size()), settings.hyphenation);
  for (Tag& tag : parsed_.tags) {
    const bool lacksReading = tag.type == TagType::Ruby && tag.value.empty();
    // The tag is the one kept in parsed_, so a value written by the listener lasts until the next
    // parse, which asks again.
    if (lacksReading && eventListener) eventListener->RequestRubyCharacters(*this, tag);
  }
  SetVerticesDirty();
  SetLayoutDirty();
}

// Its lines break elsewhere now.
void RichText::OnRectSizeChanged() {
  TextEx::OnRectSizeChanged();
  // The line feeds in the shown text were put there for the old width. The time goes on, so the
  // letters already there stay.
  if (!parsed_.displayText.empty()) ParseRichText();
}

// Appearing

void RichText::Restart() {
  state_ = State::Play;
  elapsedTime_ = 0;
  displayedTextIndex_ = -1; // nothing of it has been drawn
  SetVerticesDirty();
}

void RichText::ShowImmediately() {
  if (state_ != State::Complete) Complete();
}

void RichText::Complete() {
  // Set before the listener hears of it, so that a new text or a Restart from there isn't
  // overwritten.
  state_ = State::Complete;
  SetVerticesDirty();
  if (eventListener) eventListener->OnComplete(*this);
}

int RichText::ReachedCharacters() const {
  const bool isAll = state_ == State::Complete || settings.timePerCharacter <= 0;
  if (isAll) return std::numeric_limits<int>::max();
  // At 0.05 seconds per character, 0.12 seconds give 2.4, so 2. The first letter comes after about
  // half its time.
  return engine::ToWhole(std::nearbyint(elapsedTime_ / settings.timePerCharacter));
}

void RichText::OnFrame() {
  if (state_ != State::Play) return;
  const int before = ReachedCharacters();
  elapsedTime_ += engine::Clock::Current().FrameTime();
  const int reached = ReachedCharacters();
  if (reached != before) SetVerticesDirty();
  // One step beyond the count, so the last letter stands for a moment first. The count includes
  // blanks, which FindReachedEnd skips, so with blanks the wait is longer.
  if (reached > parsed_.displayCount) Complete();
}

// Mesh

void RichText::OnPopulateMesh(engine::UiMesh& mesh) {
  BuildTextVertices();
  // Widths come first, because readings and links are placed by the same vertices.
  for (const Tag& tag : parsed_.tags) {
    if (tag.type == TagType::Width) tagProcessor_.ProcessWidth(tag, textVertices_);
  }

  const size_t end = FindReachedEnd();
  std::vector<UiVertex> tagVertices;
  tagProcessor_.links.clear();
  for (const Tag& tag : parsed_.tags) {
    // A word from unit 3 up to 5 gets its reading or link once both of its letters are there.
    if (tag.end > end) continue;
    if (tag.type == TagType::Ruby) tagProcessor_.ProcessRuby(tag, textVertices_, tagVertices);
    if (tag.type == TagType::Link) tagProcessor_.ProcessLink(tag, textVertices_, tagVertices);
  }
  AddTextVertices(mesh, std::span(textVertices_).first(end * 4));
  AddTextVertices(mesh, tagVertices);
}

void RichText::BuildTextVertices() {
  const engine::TextSettings layout = SettingsFor(Rectangle().Size());
  BuiltLayout().Populate(parsed_.displayText, layout);
  const engine::Vector2 snapping = SnappingOffset();
  textVertices_.clear();
  for (const engine::TextVertex& vertex : BuiltLayout().Vertices()) {
    textVertices_.push_back(ToUiVertex(vertex, layout.scaleFactor, snapping));
  }
}

// Before which 16-bit unit the letters end that have appeared. Blanks take no time.
size_t RichText::FindReachedEnd() {
  const int reached = ReachedCharacters();
  const size_t length = textVertices_.size() / 4;
  displayedTextIndex_ = 0;
  for (size_t i = 0; i < length; i++) {
    if (!VertexHelperEx::IsSeen(textVertices_, i)) continue;
    // With 2 reached in "ab c", a and b are counted, the blank is passed over, and c stops the
    // search: 3 is returned and c is the letter that comes next.
    if (displayedTextIndex_ == reached) {
      lastDisplayedChar_ = parsed_.displayText[i];
      return i;
    }
    displayedTextIndex_++;
  }
  lastDisplayedChar_ = 0;
  return length;
}

// Links

void RichText::OnPointerClick(engine::PointerEventData& pointer) {
  OnPointerEvent(&IEventListener::OnLinkClick, pointer);
}

void RichText::OnPointerDown(engine::PointerEventData& pointer) {
  OnPointerEvent(&IEventListener::OnLinkPointerDown, pointer);
}

void RichText::OnPointerUp(engine::PointerEventData& pointer) {
  OnPointerEvent(&IEventListener::OnLinkPointerUp, pointer);
}

void RichText::OnPointerEvent(LinkEvent event, const engine::PointerEventData& pointer) {
  if (state_ != State::Complete || !eventListener) return;
  // The place where the press began counts for all three events, so a finger that slides off
  // before it lifts still means the link it first touched.
  const auto point = Rectangle().ScreenToLocal(pointer.pressPosition, pointer.PressCamera());
  const RichTextTagProcessor::LinkData* link = point ? tagProcessor_.LinkAt(*point) : nullptr;
  if (!link) return;
  const std::string value = link->value; // the listener may change the text
  ((*eventListener).*event)(*this, value);
}
