#pragma once

#include <string>
#include <string_view>

#include "engine/fonts/TextLayout.h"
#include "engine/objects/Asset.h"
#include "ui/images/MultiImage.h"

struct AsciiString;

// An image font: one picture for each character.
class ImageTextFontData final : public engine::Asset {
 public:
  struct Data {
    int32_t key = 0; // the character's 16-bit unit
    engine::Ref<engine::Sprite> sprite;
    float fixedStepWidthRate = 1; // its share of the fixed step

    DESCRIBE(Data, key, sprite, fixedStepWidthRate)
  };
  std::vector<Data> fonts;

  const Data* Get(char16_t character) const; // null when there is none

  DESCRIBE(ImageTextFontData, fonts)
};

// A short text of pictures: counters, ranks, damage. Characters that its font lacks take no room. Whoever changes a
// field calls Dirty.
class ImageText : public MultiImage {
 public:
  engine::Ref<ImageTextFontData> m_FontData;
  bool m_FixedFontSize = false; // in place of the pictures' own sizes
  engine::Vector2 m_FontSize{16, 16};
  bool m_FixedFontStep = false; // from one character to the next
  float m_FixedFontStepWidth = 16;
  float m_FixedFontStepAlignment = 0.5f; // where a picture stands in its step: 0 left, 1 right
  engine::Vector2 m_FontScale{1, 1};
  engine::Vector2 m_FontSpace{0, 0}; // between characters and between lines
  engine::TextAnchor m_Alignment = engine::TextAnchor::MiddleCenter;

  const std::string& GetText() const { return m_Text; }
  void SetText(std::string_view text);
  void SetInt(int value, int digitCount = 0, char padChar = '0');
  void SetAsciiString(const AsciiString& text);
  void Dirty();

 protected:
  engine::Texture* MainTexture() const override;
  void OnPopulateMesh(engine::UiMesh& mesh) override;

 private:
  void AddLine(std::u16string_view line, float& top);

  std::string m_Text;

  COMPONENT(ImageText, MultiImage, m_FontData, m_FixedFontSize, m_FontSize, m_FixedFontStep, m_FixedFontStepWidth,
            m_FixedFontStepAlignment, m_FontScale, m_FontSpace, m_Alignment, m_Text)
};
