#pragma once

#include <concepts>
#include <optional>
#include <string>
#include <string_view>

#include "ui/text/ColorKeys.h"
#include "ui/text/RichText.h"
#include "ui/text/TextEx.h"

// A text widget whose texts name colours by key, as ColorKeys.h tells. They fade with it.
template <class Base>
class ColorKeyedText : public Base {
 public:
  void SetText(std::string_view text) override {
    Base::SetText(this->HasRichText() ? ColorKeys::ConvertColorTagText(text, this->GetColor().a) : std::string(text));
  }

  void SetColor(const engine::Color& color) override {
    const bool fades = color.a != this->GetColor().a && this->HasRichText();
    Base::SetColor(color);
    if (!fades) return;
    const std::string text = ColorKeys::UpdateColorTagAlpha(this->GetText(), color.a);
    if constexpr (std::derived_from<Base, RichText>) {
      Base::ReplaceText(text); // its letters go on appearing
    } else {
      Base::SetText(text);
    }
  }

  // The colour of the whole text, by its key; an unknown one changes nothing.
  const std::string& textColorKey() const { return textColorKey_; }
  void SetTextColorKey(const std::string& key) {
    const std::optional<engine::Color> color = key == textColorKey_ ? std::nullopt : ColorKeys::Find(key);
    if (!color) return;
    SetColor({color->r, color->g, color->b, this->GetColor().a});
    textColorKey_ = key;
  }

 private:
  std::string textColorKey_;
};

class TextExQ : public ColorKeyedText<TextEx> {
  COMPONENT(TextExQ, TextEx)
};

class RichTextExQ : public ColorKeyedText<RichText> {
  COMPONENT(RichTextExQ, RichText)
};
