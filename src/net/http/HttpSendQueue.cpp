#include "net/http/HttpSendQueue.h"

#include "net/http/HttpClient.h"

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
