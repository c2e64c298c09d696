#pragma once

#include "engine/views/WebView.h"

// Makes the web views of the game: of the system's browser where it is installed, else readers.
class GameWebViews : public engine::WebViews {
 public:
  engine::WebView& Make(std::string_view name) override;
};
