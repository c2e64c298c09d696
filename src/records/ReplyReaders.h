#pragma once

#include "engine/describe/Json.h"
#include "records/ReadReply.h"

// Only for the source files of the records: REPLY_READERS(GetHome, GetHome2) compiles what reads the replies of these
// methods.
template <class Reply>
engine::ReadResult ReadReply(std::string_view json, std::shared_ptr<Reply>& reply) {
  return engine::FromJson(json, reply);
}

#define REPLY_READERS(...) ENGINE_FOR_EACH(REPLY_READER, __VA_ARGS__)
#define REPLY_READER(Method) \
  template engine::ReadResult ReadReply(std::string_view, std::shared_ptr<proto::Method##ReceiveData>&);
