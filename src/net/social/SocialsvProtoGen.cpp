/*
 * Turns a reply of the social server into calls of one request's callbacks and of the shared
 * signals. A reply is a header line and then the method's line; the header's counters and changes
 * are passed on first, and only without a warning is the second line read. The function that hears
 * the reply holds the request, which ends by that reply or, failing one, when the function goes.
 */
#include "net/social/SocialsvProtoGen.h"

#include <optional>
#include <typeindex>
#include <unordered_map>

#include "records/Envelope.h"

namespace {

// Null for an empty list; the pointer lasts only as long as the list.
template <class T>
const T* First(const std::vector<T>& optional) {
  return optional.empty() ? nullptr : optional.data();
}

// Takes the text up to the next line feed off the front.
std::string_view TakeLine(std::string_view& text) {
  const std::string_view line = text.substr(0, text.find('\n'));
  // The line feed goes too, where there is one: a text of 5 with a line of 2 loses 3, but a text
  // of 2 without a feed loses only 2.
  text.remove_prefix(std::min(text.size(), line.size() + 1));
  return line;
}

} // namespace

SendHook SocialsvProtoGen::onSendCall;
SendHook SocialsvProtoGen::onSendQuietlyCall;
engine::Signal<void(const proto::BodyHeaderSvReceiveData* data)> SocialsvProtoGen::onBodyHeaderSvRecvCall;
engine::Signal<void(const HttpReply& reply, int method)> SocialsvProtoGen::onPreWarningRecvCall;
engine::Signal<void(const HttpReply& reply, int method)> SocialsvProtoGen::onSuccessRecvCall;
engine::Signal<void(const proto::CommonResultReceiveData* data)> SocialsvProtoGen::onCommonResultRecvCall;
engine::Signal<void(int64_t code, const std::string& text)> SocialsvProtoGen::onWarningRecvCall;
engine::Signal<void(int64_t code, const std::string& text, bool is_simple)> SocialsvProtoGen::onErrorRecvCall;
engine::Signal<void(int64_t status, std::string_view text, int method)> SocialsvProtoGen::onRecvCall;

// What one request waits for. It lives in the function that hears the reply.
class SocialsvProtoGen::Request {
 public:
  Request(int method, MethodReader reader, Refused warn, bool isQuiet)
      : method_(method), isQuiet_(isQuiet), reader_(std::move(reader)), warn_(std::move(warn)) {}
  // A copy would tell its end a second time from the destructor.
  Request(const Request&) = delete;
  // A request that is given up ends here, with neither callback called, but still tells
  // `onRecvCall` unless it is quiet.
  ~Request() {
    if (!isOver_) End(HttpReply::NotSent, "");
  }

  void Receive(const HttpReply& reply) {
    if (isOver_) return;
    std::string_view text = reply.text;
    if (const std::optional<ServerError> error = FindError(reply)) {
      Fail(*error);
    } else {
      ReceiveBody(reply, text);
    }
    End(reply.status, text);
  }

 private:
  void Fail(const ServerError& error) {
    if (isQuiet_) return warn_(error.code, error.text);
    onErrorRecvCall.Emit(error.code, error.text, error.is_simple);
  }

  // Leaves the method's line in `text` when there is neither an error nor a warning.
  void ReceiveBody(const HttpReply& reply, std::string_view& text) {
    std::string_view rest = text;
    std::optional<proto::BodyHeaderReceiveData> header;
    if (!engine::FromJson(TakeLine(rest), header) || !header) {
      return Fail(UnreadableReply(ServerError::BadHeader, "BodyHeaderReceiveData Parse Error."));
    }
    onBodyHeaderSvRecvCall.Emit(First(header->sv));
    if (!header->diff.empty()) DiffResultRecvCall(header->diff.front()); // also when the request itself was refused
    onPreWarningRecvCall.Emit(reply, method_);

    if (const proto::ErrorResultReceiveData* warning = First(header->wrn)) {
      if (!isQuiet_) onWarningRecvCall.Emit(warning->err_no, warning->err_str);
      return warn_(warning->err_no, warning->err_str);
    }
    onSuccessRecvCall.Emit(reply, method_);
    onCommonResultRecvCall.Emit(First(header->cmn));
    text = TakeLine(rest);
    // The reader also runs the success callback. The success signals have gone out by now, even if
    // this line proves unreadable.
    const engine::ReadResult result = reader_(text);
    if (!result) Fail(UnreadableReply(ServerError::BadRecord, result.error));
  }

  void End(int64_t status, std::string_view text) {
    // Set before the callbacks are freed, so that neither the destructor nor a second reply ends
    // the request again.
    isOver_ = true;
    reader_ = nullptr;
    warn_ = nullptr;
    if (!isQuiet_) onRecvCall.Emit(status, text, method_);
  }

  int method_;
  bool isQuiet_;
  bool isOver_ = false;
  MethodReader reader_;
  Refused warn_;
};

int SocialsvProtoGen::SendCall(const std::string& json, int method, MethodReader reader, Refused warn, bool isQuiet) {
  // Shared, because the reply function may be copied while a request may not; the last copy to go
  // destroys it.
  const auto request = std::make_shared<Request>(method, std::move(reader), std::move(warn), isQuiet);
  return SendThrough(isQuiet ? onSendQuietlyCall : onSendCall, json, method,
                     [request](const HttpReply& reply) { request->Receive(reply); });
}

engine::Signal<void(const void* diff)>& SocialsvProtoGen::DiffReceivers(const std::type_info& kind) {
  static std::unordered_map<std::type_index, engine::Signal<void(const void*)>> receivers;
  // References into an unordered_map stay valid as it grows, so callers may keep this one.
  return receivers[kind];
}

void SocialsvProtoGen::DiffResultRecvCall(const proto::DiffResultReceiveData& diff) {
  for (const engine::Field& field : proto::DiffResultReceiveData::Describe().fields) {
    // The const is cast away only to find the field; nothing is written here. The element's type
    // is the key under which AddDiffResultReceiver connected.
    const auto elements = field.type->elements(field.In(const_cast<proto::DiffResultReceiveData*>(&diff)));
    if (!elements.empty()) DiffReceivers(*field.type->element->target).Emit(elements.data());
  }
}
