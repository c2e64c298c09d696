#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "net/http/HttpPost.h"

namespace engine {
class WebRequest;
} // namespace engine

// Posts the game's requests to its servers, one at a time. A lost connection and a bad gateway are tried again by
// themselves, after longer and longer pauses; then, and after a time-out, the post's owner decides. Start-up adds it to
// the resident object; the resets that end the session also end it.
class HttpClient : public ComponentSingleton<HttpClient> {
 public:
  HttpClient();
  ~HttpClient() override;

  bool acceptCompressEnable = false;                       // asks for packed replies
  float timeoutTime = 30;                                  // seconds for each try
  float autoRetryPause = 0.5f;                             // seconds before the second try; twice as long each time
  std::vector<std::string> acceptAllCertificatePubKeyList; // the servers' public keys; empty for any trusted one

  // 0 when the post was taken: it then gets exactly one reply, in a later frame, unless it is cleared. -1 while another
  // one is under way. One that only waits to be tried again gives way.
  int SendPost(HttpPost post);
  // A post is under way or waits to be tried again.
  bool isBusy() const { return post_.has_value(); }
  // Nobody waits for the post, if there is one; also where there is no client.
  static bool isIdle() { return !isValid() || !instance()->post_ || instance()->post_->isQuiet; }
  // Ends the current post without a reply.
  void ClearSend();
  // The same, but only for a post that failed and waits for a decision: a reset of the game that keeps the session
  // leaves nobody to decide, and everything else would wait behind it.
  void ClearUndecided();

  void OnFrame() override;
  void OnTeardown() override;

  COMPONENT(HttpClient, ComponentSingleton<HttpClient>)

 private:
  static constexpr int AutoRetryMax = 3; // for each kind of failure

  bool IsSending() const { return request_ || nextTryAt_ || !refusal_.empty(); }
  void Transmit();
  void TransmitAgain();
  std::unique_ptr<engine::WebRequest> MakeRequest();
  int SendRetry(uint32_t serial);
  void OnDone(engine::WebRequest& request);
  void Fail(HttpFailure failure);
  HttpReply ReadReply(engine::WebRequest& request) const;
  void Answer(const HttpReply& reply);

  std::optional<HttpPost> post_; // kept until it is answered
  uint32_t serial_ = 0;          // of the post
  std::array<int, 2> autoRetryCounts_{};

  std::unique_ptr<engine::WebRequest> request_;
  double sentAt_ = 0;
  std::optional<double> nextTryAt_;
  std::string refusal_; // why the post could not go out; told in the next frame
};
