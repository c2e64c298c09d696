#pragma once

#include <memory>
#include <string>

#include "engine/draw/Texture.h"
#include "engine/web/WebRequest.h"
#include "ui/images/RawImageEx.h"

// Shows a picture from the web. It is hidden until the picture is there, and stays so when that fails.
class WebImage : public RawImageEx {
 public:
  std::string url;

  // An empty address loads the last one again.
  void LoadFromURL(const std::string& address);

 private:
  void Show(engine::WebRequest& request);

  std::unique_ptr<engine::WebRequest> request_;
  std::unique_ptr<engine::Texture> picture_;

  COMPONENT(WebImage, RawImageEx, url)
};
