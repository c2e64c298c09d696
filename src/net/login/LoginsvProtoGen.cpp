/*
 * Sends login requests and reads the first line of each reply; a failed or unreadable one goes to
 * the error signal.
 */
#include "net/login/LoginsvProtoGen.h"

int LoginsvProtoGen::SendCall(const std::string& json, int method, MethodReader reader) {
  return SendThrough(onSendCall, json, method, [reader = std::move(reader)](const HttpReply& reply) {
    std::optional<ServerError> error = FindError(reply);
    if (!error) {
      const std::string_view text = reply.text;
      // Without a line feed the whole text is the record.
      const engine::ReadResult result = reader(text.substr(0, text.find('\n')));
      if (!result) error = UnreadableReply(ServerError::BadRecord, result.error);
    }
    if (error) onErrorRecvCall.Emit(error->code, error->text, error->is_simple);
  });
}
