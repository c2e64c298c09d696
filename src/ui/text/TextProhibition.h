#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/UiComponent.h"

class TextEx;

// Breaks the text beside it into lines by the rules of Japanese: some signs begin no line, some end none, words in
// Latin letters and words with a reading stay whole. Whoever uses it gives the text to it, not to the TextEx.
class TextProhibition : public engine::UiComponent {
 public:
  const std::string& GetText() const { return text_; }
  void SetText(std::string_view text);

  // A text in lines for a widget that sets it by itself; its own one stays.
  static std::string Break(const TextEx& widget, std::string_view text);
  // The same, but what takes two lines parts where one pauses in the middle, if it can.
  static std::string BreakEvenly(const TextEx& widget, std::string_view text);
  // The parts of a text between which a line may end, with their tags.
  static std::vector<std::u16string_view> GetWordList(std::u16string_view text, bool hasTags = true);

  void OnCreated() override;
  void OnRectSizeChanged() override;

 private:
  void RebuildText();

  std::string text_; // as it was given

  COMPONENT(TextProhibition, UiComponent, text_)
};
