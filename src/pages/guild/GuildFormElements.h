#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "records/ConstGen.h"
#include "ui/WidgetClasses.h"

// A choice among texts of one group, which its button opens as a list. It is known by the text's number in the group,
// which is also how servers name it.
class GuildDropdownElement : public engine::Component {
 public:
  engine::Ref<ButtonEx> btn_Button;
  engine::Ref<engine::Text> txt_ButtonLabel;

  void SetDropdownText(std::string_view group, int32_t first, int32_t last);
  void Select(int32_t id); // one that it doesn't have counts as the first
  int32_t selectElementID() const { return selected_; }
  void DrawDropdown();

  COMPONENT_CLASS(GuildDropdownElement, Component)

 private:
  std::vector<std::string> dropDownTexts_;
  int32_t first_ = 0;
  int32_t selected_ = 0;
};

// On the form of a new guild no entry stands for "none".
class GuildCreateDropdownElement : public GuildDropdownElement {
 public:
  void SetDropdownText(int32_t elementNum, std::string_view group) {
    GuildDropdownElement::SetDropdownText(group, 1, elementNum);
  }

  COMPONENT(GuildCreateDropdownElement, GuildDropdownElement)
};

// Shows a name or a comment, which is written on a page of its own.
class GuildInputFieldElement : public engine::Component {
 public:
  engine::Ref<InputFieldEx> txt_EditText;

  virtual void SetupInputFieldLabel(const std::string& text);
  virtual const std::string& editText() const { return inputText_; }
  const std::string& drawText() const; // as it is seen

  COMPONENT_CLASS(GuildInputFieldElement, Component)

 protected:
  void Draw(const std::string& text);

 private:
  std::string inputText_;
};

// Keeps no other text than the one that is seen.
class GuildCreateInputFieldElement : public GuildInputFieldElement {
 public:
  void SetupInputFieldLabel(const std::string& text) override { Draw(text); }
  const std::string& editText() const override { return drawText(); }

  COMPONENT(GuildCreateInputFieldElement, GuildInputFieldElement)
};

// How long a written text may be, which the server checks once more.
struct GuildTextLength {
  size_t min, max;

  bool Fits(const std::string& text) const; // a blank one never does
};
inline constexpr GuildTextLength guildNameLength{ConstGen::GuildnameMin, ConstGen::GuildnameMax};
inline constexpr GuildTextLength guildCommentLength{ConstGen::GuildcommentMin, ConstGen::GuildcommentMax};
