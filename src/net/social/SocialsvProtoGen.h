#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <utility>

#include "engine/base/Signal.h"
#include "net/http/ServerReply.h"
#include "net/social/Refused.h"

namespace proto {
struct BodyHeaderSvReceiveData;
struct CommonResultReceiveData;
struct DiffResultReceiveData;
} // namespace proto

// Every out-of-battle action of the game is one request to the social server:
//
//   SocialsvProtoGen::Send(proto::GetHomeSendData(), {this, &HomeTop::OnHome}, {this, &HomeTop::OnWarning});
//
// Exactly one of three follows in a later frame: the reply's record, a warning (the server refused), or an error, which
// the social client shows and which ends in a new start of the game. Of one reply the changes of the player's data are
// applied first, then the callback runs, then both callbacks end with all that they hold, then the pages are free
// again. A request that is given up (the game starts anew, another server is chosen) ends its callbacks and frees the
// pages.
//
// What no act of the player's asked for goes by SendQuietly: polls, marks, keep-alive, what is fetched ahead.
class SocialsvProtoGen {
 public:
  // The record is the caller's to keep; none where the method's reply has no fields.
  template <class Reply>
  using RecvSuccessCallback = engine::Callback<void(std::shared_ptr<Reply> data)>;
  using RecvWarningCallback = Refused;

  // Negative when it was refused at once, which also takes the way of an error.
  template <class Request>
  static int Send(const Request& data, RecvSuccessCallback<typename Request::Reply> recv_success_cb = {},
                  RecvWarningCallback recv_warning_cb = {}) {
    return SendCall(JsonOf(data), Request::Method, MakeMethodReader(std::move(recv_success_cb)),
                    std::move(recv_warning_cb), false);
  }

  // Nobody waits for it: no page is busy, no sign and no question appear, and the requests above overtake it. The
  // second callback hears why there is no record, errors too. While it waits, behind a broken line for example, the
  // same request takes its place, and only the new callbacks hear: all who send a method bring them, or none does.
  template <class Request>
  static void SendQuietly(const Request& data, RecvSuccessCallback<typename Request::Reply> recv_success_cb = {},
                          RecvWarningCallback recv_failure_cb = {}) {
    SendCall(JsonOf(data), Request::Method, MakeMethodReader(std::move(recv_success_cb)), std::move(recv_failure_cb),
             true);
  }

  // Hears one kind of change of the player's data, such as proto::DiffUserItem: void receive(const T& diff).
  template <class T, class Receive>
  [[nodiscard]] static engine::Connection AddDiffResultReceiver(const engine::Tracked* owner, Receive receive) {
    return DiffReceivers(typeid(T)).Connect(
        {owner, [receive = std::move(receive)](const void* diff) { receive(*static_cast<const T*>(diff)); }});
  }

  // For whoever takes part in all requests. These outlive the resets of the game.
  static SendHook onSendCall;
  static SendHook onSendQuietlyCall; // of the signals below, these requests reach only the first four
  // Every reply with a whole header.
  static engine::Signal<void(const proto::BodyHeaderSvReceiveData* data)> onBodyHeaderSvRecvCall;
  static engine::Signal<void(const HttpReply& reply, int method)> onPreWarningRecvCall;
  // Those without a warning; the result is null when the reply has none.
  static engine::Signal<void(const HttpReply& reply, int method)> onSuccessRecvCall;
  static engine::Signal<void(const proto::CommonResultReceiveData* data)> onCommonResultRecvCall;

  static engine::Signal<void(int64_t code, const std::string& text)> onWarningRecvCall;
  static engine::Signal<void(int64_t code, const std::string& text, bool is_simple)> onErrorRecvCall;
  // Last, once for each request that somebody waited for, however it ended. The text is the method's line, or the whole
  // reply without one.
  static engine::Signal<void(int64_t status, std::string_view text, int method)> onRecvCall;

 private:
  class Request;

  template <class Request>
  static std::string JsonOf(const Request& data) {
    if constexpr (std::is_empty_v<Request>) return "";
    return engine::ToJson(data);
  }
  static int SendCall(const std::string& json, int method, MethodReader reader, Refused warn, bool isQuiet);
  static void DiffResultRecvCall(const proto::DiffResultReceiveData& diff);
  static engine::Signal<void(const void* diff)>& DiffReceivers(const std::type_info& kind);
};
