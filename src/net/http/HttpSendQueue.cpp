#include "net/http/HttpSendQueue.h"

#include <algorithm>
#include <tuple>

#include "net/http/HttpClient.h"

void HttpSendQueue::Enqueue(HttpPost post) {
  const auto quiet = std::ranges::find_if(queue_, &HttpPost::isQuiet);
  if (!post.isQuiet) {
    queue_.insert(quiet, std::move(post));
    return;
  }
  const auto isSame = [&post](const HttpPost& other) {
    return std::tie(other.url, other.body) == std::tie(post.url, post.body);
  };
  const auto same = std::find_if(quiet, queue_.end(), isSame);
  if (same == queue_.end()) {
    queue_.push_back(std::move(post));
  } else {
    std::swap(*same, post); // the former one ends last: what it holds may call back here
  }
}

void HttpSendQueue::Poll() {
  if (queue_.empty() || !HttpClient::isValid() || HttpClient::instance()->isBusy()) return;
  HttpPost post = std::move(queue_.front());
  queue_.pop_front();
  OnPreSend(post);
  HttpClient::instance()->SendPost(std::move(post));
}

void HttpSendQueue::Clear() {
  // What a post holds may call back here when it ends.
  std::exchange(queue_, {}).clear();
}
