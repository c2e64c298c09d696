#include "net/http/ServerReply.h"

#include "records/Results.h"

int SendThrough(SendHook& hook, const std::string& json, int method, const RecvFunc& receive) {
  int result = 0;
  for (int answer : hook.Emit(json, method, receive)) {
    if (result >= 0) result = answer;
  }
  if (result < 0) receive({HttpReply::NotSent, "The request could not be sent.", ""});
  return result;
}

std::optional<ServerError> FindError(const HttpReply& reply) {
  if (reply.status == 200) {
    if (!reply.text.empty()) return std::nullopt;
    return ServerError{ServerError::EmptyReply, "Response empty."};
  }
  if (reply.status != 405 || reply.text.empty()) return ServerError{reply.status, reply.text};

  proto::ErrorResultReceiveData error;
  if (engine::ReadResult result = engine::FromJson(reply.text, error); !result) {
    return ServerError{ServerError::BadRecord, result.error};
  }
  return ServerError{error.err_no, error.err_str, !error.is_simple.empty()};
}
