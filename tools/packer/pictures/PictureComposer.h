#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "PictureSheet.h"

// Puts one SVG together out of a picture and those that stand in it.
class PictureComposer {
 public:
  PictureComposer(const PictureSheet& sheet, const Look& look, std::vector<std::string>& complaints)
      : sheet_(sheet), look_(look), complaints_(complaints) {}

  // The inside of the SVG, with the picture's own size; empty for "none".
  std::string Compose(std::string_view names, const TextValues& given, double& width, double& height) {
    return Compose(names, given, nullptr, width, height);
  }
  // Puts values of the look into a text.
  std::string Fill(std::string_view text) { return Fill(text, nullptr); }

 private:
  // Where values are looked for: what was given to a picture, its own, then the same of the one around it.
  struct Scope {
    const TextValues& given;
    const PictureSource& source;
    const Scope* outer;
  };

  std::string Compose(std::string_view names, const TextValues& given, const Scope* outer, double& width,
                      double& height);
  bool Find(std::string_view names, const TextValues& given, const Scope* outer, PictureSource& source);
  std::string ComposeInner(std::string_view tag, const Scope& scope);
  std::string Fill(std::string_view text, const Scope* scope);
  std::string MakeOwn(std::string_view body);
  void Complain(const Scope* scope, const std::string& problem);

  const PictureSheet& sheet_;
  const Look& look_;
  std::vector<std::string>& complaints_;
  int count_ = 0;
};
