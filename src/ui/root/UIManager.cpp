#include "ui/root/UIManager.h"

#include "engine/web/WebRequest.h"

void UIManager::LoadTextureFromURL(const std::string& url, const TextureCallback& callback) {
  StartTask(DoLoadTextureFromURL(url, callback));
}

engine::Task<void> UIManager::DoLoadTextureFromURL(std::string url, TextureCallback callback) {
  engine::WebRequest request(url);
  request.SetHeader("Accept-Encoding", "identity");
  request.Send();
  while (!request.IsDone()) co_await engine::NextFrame();
  const bool hasPicture = request.Result() == engine::WebResult::Success;
  callback(hasPicture ? engine::Texture::FromFile(url, request.ReplyBytes()) : nullptr);
}
