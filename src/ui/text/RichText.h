#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/EventHandlers.h"
#include "ui/text/RichTextPaser.h"
#include "ui/text/RichTextTagProcessor.h"
#include "ui/text/TextEx.h"

// The text of talks: it appears letter by letter, breaks its lines by the rules of Japanese, and has readings, links
// and set widths; RichTextPaser.h tells its tags.
class RichText : public TextEx,
                 public engine::IPointerClickHandler,
                 public engine::IPointerDownHandler,
                 public engine::IPointerUpHandler {
 public:
  using TagType = RichTextTagType;
  using Tag = RichTextTag;

  // Hears of touches on links once all is shown.
  class IEventListener {
   public:
    virtual void OnLinkClick(RichText& /*text*/, const std::string& /*value*/) {}
    virtual void OnLinkPointerUp(RichText& /*text*/, const std::string& /*value*/) {}
    virtual void OnLinkPointerDown(RichText& /*text*/, const std::string& /*value*/) {}
    // May give a word whose tag has no reading one, as its value.
    virtual void RequestRubyCharacters(RichText& /*text*/, Tag& /*tag*/) {}
    virtual void OnComplete(RichText& /*text*/) {}

   protected:
    ~IEventListener() = default;
  };

  struct Settings {
    bool playOnAwake = false; // else it shows nothing until it is given a text
    bool hyphenation = false; // no line begins or ends with a sign that must not
    float rubyTextOffset = 0; // how far above its word a reading stands
    float timePerCharacter = 0;
    bool disableLinkUnderline = false;

    DESCRIBE(Settings, playOnAwake, hyphenation, rubyTextOffset, timePerCharacter, disableLinkUnderline)
  };

  engine::Ref<IEventListener> eventListener;
  Settings settings;

  RichText() : tagProcessor_(*this) {}

  // Another text begins to appear.
  void SetText(std::string_view text) override;
  void ForceUpdateText(std::string_view text); // also the same one
  std::string ShownText() const override;

  void Restart();
  void Pause() { state_ = State::Pause; }
  void Resume() { state_ = State::Play; }
  void ShowImmediately();
  bool compelete() const { return state_ == State::Complete; }

  // The letter that appears next, 0 at the end, and how many are there. For mouths that move along.
  char16_t lastDisplayedChar() const { return lastDisplayedChar_; }
  int displayedTextIndex() const { return displayedTextIndex_; }

  void OnPointerClick(engine::PointerEventData& pointer) override;
  void OnPointerDown(engine::PointerEventData& pointer) override;
  void OnPointerUp(engine::PointerEventData& pointer) override;

  void OnCreated() override;
  void OnFrame() override;
  void OnRectSizeChanged() override;

 protected:
  void OnPopulateMesh(engine::UiMesh& mesh) override;
  // The same letters in another look: they go on appearing.
  void ReplaceText(std::string_view text);

 private:
  enum class State { Complete, Play, Pause };
  using LinkEvent = void (IEventListener::*)(RichText& text, const std::string& value);

  void ParseRichText();
  void BuildTextVertices();
  int ReachedCharacters() const;
  size_t FindReachedEnd();
  void Complete();
  void OnPointerEvent(LinkEvent event, const engine::PointerEventData& pointer);

  RichTextPaser::Result parsed_;
  std::vector<engine::UiVertex> textVertices_; // four for each 16-bit unit that is shown
  RichTextTagProcessor tagProcessor_;
  State state_ = State::Complete;
  float elapsedTime_ = 0;
  char16_t lastDisplayedChar_ = 0;
  int displayedTextIndex_ = 0;

  COMPONENT(RichText, TextEx, settings)
};
