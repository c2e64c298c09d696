#include "net/http/ServerReply.h"

#include "engine/text/Strings.h"
#include "engine/text/Utf.h"
#include "net/http/BadReply.h"
#include "records/Results.h"

int SendThrough(SendHook& hook, const std::string& json, int method, const RecvFunc& receive) {
  int result = 0;
  for (int answer : hook.Emit(json, method, receive)) {
    if (result >= 0) result = answer;
  }
  if (result < 0) receive({HttpReply::NotSent, "The request could not be sent.", ""});
  return result;
}

std::string ErrorWords(std::string_view text) {
  constexpr size_t mostCharacters = 1000;
  constexpr std::string_view page = "<html"; // other tags are those of the game's own texts
  text = engine::Trim(text);
  const bool isPage = text.starts_with("<!") || engine::EqualsIgnoreCase(text.substr(0, page.size()), page);
  return isPage ? "" : engine::CutText(text, mostCharacters);
}

std::optional<ServerError> FindError(const HttpReply& reply) {
  if (reply.status == 200) {
    if (!reply.text.empty()) return std::nullopt;
    return BadReply(ServerError::EmptyReply, "Response empty.");
  }
  if (reply.status != 405 || reply.text.empty()) {
    const std::string words = ErrorWords(reply.text);
    const bool isAnswer = reply.status > 0 && reply.status != HttpReply::TimedOut;
    if (!isAnswer) return ServerError{reply.status, words};
    return BadReply(reply.status, "HTTP status " + std::to_string(reply.status) + " " + words);
  }

  proto::ErrorResultReceiveData error;
  if (engine::ReadResult result = engine::FromJson(reply.text, error); !result) {
    return BadReply(ServerError::BadRecord, result.error);
  }
  return ServerError{error.err_no, ErrorWords(error.err_str), !error.is_simple.empty()};
}
