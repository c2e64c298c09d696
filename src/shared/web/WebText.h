#pragma once

#include <string>
#include <vector>

#include "engine/ui/EventHandlers.h"
#include "engine/web/HtmlPage.h"
#include "ui/text/TextEx.h"

// A paragraph of a web page. It breaks as Japanese does; its links stand out and can be tapped.
class WebText : public TextEx, public engine::IPointerClickHandler {
 public:
  static constexpr engine::Color LinkColor{0.09f, 0.36f, 0.5f};
  static constexpr engine::Color StrongColor{0.56f, 0.27f, 0.08f};

  engine::Callback<void(const std::string& link)> onLink;

  void Show(const std::string& text, std::vector<engine::HtmlPage::Span> spans);
  void OnPointerClick(engine::PointerEventData& pointer) override;

 protected:
  void OnPopulateMesh(engine::UiMesh& mesh) override;

 private:
  std::vector<size_t> SourceUnits() const;
  const engine::HtmlPage::Span* SpanAt(size_t unit) const;
  std::string LinkAt(const engine::Vector2& point); // on its rectangle

  std::u16string source_; // before it was broken into lines
  std::vector<engine::HtmlPage::Span> spans_;

  COMPONENT(WebText, TextEx)
};
