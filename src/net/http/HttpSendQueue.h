#pragma once

#include <deque>
#include <utility>

#include "net/http/HttpPost.h"

// Lets posts wait, oldest first, until the HTTP client is free: it neither sends nor has anything to send again. Those
// that somebody waits for go before the quiet ones.
class HttpSendQueue {
 public:
  // Completes a post just before it goes out, when the reply before it is known.
  using PreSend = engine::Callback<void(HttpPost& post)>;

  explicit HttpSendQueue(PreSend onPreSend) : OnPreSend(std::move(onPreSend)) {}

  // A quiet one takes the place of the same one that waits already.
  void Enqueue(HttpPost post);
  // Somebody waits for one of them.
  bool isAwaited() const { return !queue_.empty() && !queue_.front().isQuiet; }
  // Once a frame.
  void Poll();
  // Ends all that wait, without a reply.
  void Clear();

 private:
  PreSend OnPreSend;
  std::deque<HttpPost> queue_;
};
