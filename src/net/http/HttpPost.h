#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/Callback.h"

class HttpAESCrypt;

// What a server answered, or why there is no answer.
struct HttpReply {
  static constexpr int64_t TimedOut = 1000408; // status after a time-out
  static constexpr int64_t Lost = 0;           // the connection broke, or a gateway had none
  static constexpr int64_t NotSent = -1;

  int64_t status = 0;
  std::string text;
  std::string setCookie;
};

// Hears the one reply to a post. It ends with the post, also when that one ends without a reply.
using RecvFunc = std::function<void(const HttpReply& reply)>;

// Why a post has no reply yet.
enum class HttpFailure { Code502, Disconnect, Timeout };

// Sends the same post once more; -1 when there is nothing left to send.
using RetryFunc = engine::Callback<int()>;

// One request to a server of the game, with those who look after it.
struct HttpPost {
  static constexpr std::string_view defaultContentType = "application/x-www-form-urlencoded";

  std::string url;
  std::string body;
  std::string contentType{defaultContentType};
  std::string cookie;
  std::shared_ptr<HttpAESCrypt> crypt; // for the body and for the text of a good reply
  bool isQuiet = false;                // nobody waits for it
  RecvFunc receive;
  engine::Callback<void(std::string& body)> onRetry; // before it goes out again
  // Asked when it failed and automatic tries are used up. True: the matter is in hand, and the post waits for the retry
  // function. False, or nobody there: `receive` hears of the failure.
  engine::Callback<bool(HttpFailure failure, const RetryFunc& retry)> onFailure;
};

// The address of a server's method.
inline std::string MethodAddress(std::string endpoint, std::string_view method) {
  if (!endpoint.ends_with('/')) endpoint += '/';
  return endpoint.append(method);
}
