#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <utility>

#include "net/http/ServerReply.h"

// The login server's methods. A request is one record, and so is its reply: there are no warnings and no changes of the
// player's data. Either the callback gets the record, or `onErrorRecvCall` tells the error.
class LoginsvProtoGen {
 public:
  template <class Reply>
  using RecvSuccessCallback = engine::Callback<void(std::shared_ptr<Reply> data)>;

  // Negative when it was refused at once, which is also told as an error.
  template <class Request>
  static int Send(const Request& data, RecvSuccessCallback<typename Request::Reply> recv_success_cb) {
    return SendCall(engine::ToJson(data), Request::Method, MakeMethodReader(std::move(recv_success_cb)));
  }

  static inline SendHook onSendCall;
  static inline engine::Signal<void(int64_t code, const std::string& text, bool is_simple)> onErrorRecvCall;

 private:
  static int SendCall(const std::string& json, int method, MethodReader reader);
};
