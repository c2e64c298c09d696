/*
 * Fetches a picture and puts it on the widget: LoadFromURL hides the widget and sends a request,
 * whose end calls Show, and that makes it visible again if the reply can be decoded.
 */
#include "ui/widgets/WebImage.h"

#include "engine/base/Log.h"
#include "engine/draw/Picture.h"

void WebImage::LoadFromURL(const std::string& address) {
  if (!address.empty()) url = address;
  SetEnabled(false);
  request_.reset(); // an earlier picture must not come after the new one
  if (url.empty()) return;
  request_ = std::make_unique<engine::WebRequest>(url);
  request_->SetOnDone({this, &WebImage::Show});
  request_->Send();
}

void WebImage::Show(engine::WebRequest& request) {
  const bool isThere = request.Result() == engine::WebResult::Success;
  std::string reason = request.Error();
  const auto picture = isThere ? engine::Picture::Decode(request.ReplyBytes(), &reason) : std::nullopt;
  if (!picture) {
    // The query behind the '?' stays out of the log.
    return engine::LogWarning("ui", "no picture from " + url.substr(0, url.find('?')) + ": " + reason);
  }
  // picture_ owns the texture, SetTexture gets a plain pointer to it.
  picture_ = std::make_unique<engine::Texture>(*picture);
  SetTexture(picture_.get());
  SetEnabled(true);
}
