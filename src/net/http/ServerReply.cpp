/*
 * Hands requests to whoever is connected to a send hook and sorts the replies that come back. A
 * 200 with a text passes on to the protocol, and a 405 with a text carries the server's own error
 * record. Everything else becomes an error with the HTTP status or one of the codes of
 * ServerError.
 */
#include "net/http/ServerReply.h"

#include "engine/base/Log.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/text/Utf.h"
#include "records/Results.h"

namespace {

// What somebody else than the game's server answered, as it may be shown and logged: the beginning, if it is words at
// all and not a page for browsers.
std::string WordsOf(std::string_view text) {
  constexpr size_t mostCharacters = 1000;
  constexpr std::string_view page = "<html";
  text = engine::Trim(text);
  // Only the start is compared, so a tag with attributes or in capitals counts as a page, too.
  const bool isPage = text.starts_with("<!") || engine::EqualsIgnoreCase(text.substr(0, page.size()), page);
  return isPage ? "" : engine::CutText(text, mostCharacters);
}

} // namespace

int SendThrough(SendHook& hook, const std::string& json, int method, const RecvFunc& receive) {
  int result = 0;
  for (int answer : hook.Emit(json, method, receive)) {
    // The first negative answer stays: 0, -1, 0 gives -1.
    if (result >= 0) result = answer;
  }
  if (result < 0) receive({HttpReply::NotSent, "The request could not be sent.", ""});
  return result;
}

ServerError UnreadableReply(int64_t code, std::string text) {
  engine::LogError("network", engine::Format("a reply can't be read: {0} {1}", code, text));
  return {code, std::move(text)};
}

std::optional<ServerError> FindError(const HttpReply& reply) {
  if (reply.status == 200) {
    if (!reply.text.empty()) return std::nullopt;
    return UnreadableReply(ServerError::EmptyReply, "Response empty.");
  }
  if (reply.status != 405 || reply.text.empty()) {
    // A lost, timed-out or unsent post has no answer behind it, so it keeps its status and isn't
    // logged as unreadable.
    const bool isAnswer = reply.status > 0 && reply.status != HttpReply::TimedOut;
    if (!isAnswer) return ServerError{reply.status, WordsOf(reply.text)};
    return UnreadableReply(reply.status, WordsOf(reply.text));
  }

  proto::ErrorResultReceiveData error;
  if (engine::ReadResult result = engine::FromJson(reply.text, error); !result) {
    return UnreadableReply(ServerError::BadRecord, result.error);
  }
  // A value of is_simple counts as set as soon as it isn't empty, whatever it says.
  return ServerError{error.err_no, error.err_str, !error.is_simple.empty()};
}
