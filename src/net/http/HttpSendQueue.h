#pragma once

#include <deque>
#include <utility>

#include "net/http/HttpPost.h"

// Lets posts wait, oldest first, until the HTTP client is free: it neither sends nor has anything to send again.
class HttpSendQueue {
 public:
  // Completes a post just before it goes out, when the reply before it is known.
  using PreSend = engine::Callback<void(HttpPost& post)>;

  explicit HttpSendQueue(PreSend onPreSend) : OnPreSend(std::move(onPreSend)) {}

  void Enqueue(HttpPost post) { queue_.push_back(std::move(post)); }
  bool isBusy() const { return !queue_.empty(); }
  // Once a frame.
  void Poll();
  // Ends all that wait, without a reply.
  void Clear();

 private:
  PreSend OnPreSend;
  std::deque<HttpPost> queue_;
};
