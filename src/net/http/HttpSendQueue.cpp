#include "net/http/HttpSendQueue.h"

#include <algorithm>
#include <tuple>

#include "net/http/HttpClient.h"

void HttpSendQueue::Enqueue(HttpPost post) {
  const auto place = post.isQuiet ? queue_.end() : std::ranges::find_if(queue_, &HttpPost::isQuiet);
  queue_.insert(place, std::move(post));
}

bool HttpSendQueue::Has(const HttpPost& post) const {
  return std::ranges::any_of(queue_, [&](const HttpPost& other) {
    return std::tie(other.isQuiet, other.url, other.body) == std::tie(post.isQuiet, post.url, post.body);
  });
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
