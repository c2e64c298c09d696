#pragma once

#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>

#include "Content.h"
#include "engine/describe/Json.h"
#include "records/SvErr.h"

// A method of a server here is a function from the request's record to the reply's:
//
//   proto::ChangeUserNameReceiveData ChangeUserName(Turn& turn, const proto::ChangeUserNameSendData& request);
//
// and a line in the server's table, answers<ChangeUserName>. `Turn` is what the server knows of the request.
namespace servers {

// The request is one that a sound client never sends. It gets an error, and the log says why.
struct ProtocolError : std::runtime_error {
  explicit ProtocolError(const std::string& text, SvErr result = SvErr::Generic)
      : std::runtime_error(text), result(result) {}
  SvErr result;
};

// The player can't have that.
struct Refusal : std::runtime_error {
  Refusal(SvErr result, const std::string& text) : std::runtime_error(text), result(result) {}
  SvErr result;
};

template <class Turn>
struct Method {
  int id = 0;
  std::string (*answer)(Turn& turn, std::string_view record) = nullptr;
};

// Throws ProtocolError when the JSON isn't an object with just these fields, in their order.
void CheckFields(std::string_view json, const engine::Description& record);

template <class Request>
Request ReadRequest(std::string_view json) {
  Request request;
  if constexpr (std::is_empty_v<Request>) {
    if (!json.empty()) throw ProtocolError("there is a record, but the method has no fields");
  } else {
    CheckFields(json, engine::DescriptionOf<Request>());
    if (engine::ReadResult result = engine::FromJson(json, request); !result) throw ProtocolError(result.error);
  }
  return request;
}

template <auto function>
struct Typed;

template <class Reply, class Turn, class Request, Reply (*function)(Turn&, const Request&)>
struct Typed<function> {
  static std::string Answer(Turn& turn, std::string_view json) {
    return engine::ToJson(function(turn, ReadRequest<Request>(json)));
  }
  static constexpr Method<Turn> method{Request::Method, &Answer};
};

template <auto function>
inline constexpr auto answers = Typed<function>::method;

} // namespace servers
