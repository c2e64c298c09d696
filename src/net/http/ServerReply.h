#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

#include "engine/base/Signal.h"
#include "engine/describe/Json.h"
#include "net/http/HttpPost.h"
#include "records/ReadReply.h"

// What the protocols of the login server and the social server have in common: how a request finds its client, how an
// error travels, and how a method's record is read.

// A request goes out: the method's record, empty when it has no fields. Who transmits it keeps the function.
using SendHook = engine::Signal<int(const std::string& json, int method, const RecvFunc& receive)>;

// The last answer, or the first negative one. The request was refused then, and `receive` is told.
int SendThrough(SendHook& hook, const std::string& json, int method, const RecvFunc& receive);

struct ServerError {
  static constexpr int64_t BadRecord = -1;
  static constexpr int64_t EmptyReply = -2;
  static constexpr int64_t BadHeader = -3;

  int64_t code = 0; // the server's own, the HTTP status or one of the above
  std::string text;
  bool is_simple = false; // to be shown as a simple message
};

// The error of a reply that can't be read, which the log is told, too.
ServerError UnreadableReply(int64_t code, std::string text);

// Nothing for a reply that can be read on.
std::optional<ServerError> FindError(const HttpReply& reply);

// Reads the line with a method's record and hands it on; or tells what is wrong with it and calls nobody.
using MethodReader = std::function<engine::ReadResult(std::string_view line)>;

// The callback gets a record of its own to keep; none where the method's reply has no fields.
template <class Reply>
MethodReader MakeMethodReader(engine::Callback<void(std::shared_ptr<Reply>)> callback) {
  return [callback = std::move(callback)](std::string_view line) -> engine::ReadResult {
    if (!callback) return {};
    std::shared_ptr<Reply> reply;
    if constexpr (!std::is_empty_v<Reply>) {
      if (engine::ReadResult result = ReadReply(line, reply); !result) return result;
      if (!reply) return {"the reply has no record"};
    }
    callback(std::move(reply));
    return {};
  };
}
