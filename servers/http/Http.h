#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "Connection.h"

// As much of HTTP as the client speaks.
namespace servers {

struct HttpRequest {
  std::string method;
  std::string path;
  std::string query; // what follows a "?"
  std::string headers;
  std::string body;

  // Empty when there is none of that name.
  std::string_view Header(std::string_view name) const;
  // Such as "Connect" or "login.php".
  std::string_view LastPart() const { return std::string_view(path).substr(path.rfind('/') + 1); }
};

struct HttpAnswer {
  int status = 200;
  std::string body = {};
  std::string headers = {}; // whole lines
  double late = 0;          // so many seconds it is held back

  std::string Head() const;
};

// Hands on each request that is whole by now. What is none gets its answer, and the connection ends.
void ServeHttp(Connection& connection, const std::function<void(const HttpRequest& request)>& serve);

} // namespace servers
