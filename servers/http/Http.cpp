/*
 * Cuts HTTP requests out of the bytes that a connection has received, and writes the heads of
 * answers. ServeHttp calls Take until no whole request is left in the buffer. A refusal has to
 * close the connection, because the refused bytes stay in the buffer and would be refused again.
 */
#include "Http.h"

#include <algorithm>
#include <optional>

#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"

namespace servers {
namespace {

constexpr size_t MaxHead = size_t(64) << 10;
constexpr size_t MaxBody = size_t(16) << 20;

// The status that refuses it; 0 when it is a request, or may become one.
int Take(std::string& received, std::optional<HttpRequest>& request) {
  const size_t headSize = received.find("\r\n\r\n");
  // The rest of the head may still be on its way, unless it is too long already.
  if (headSize == received.npos) return received.size() > MaxHead ? 431 : 0;

  HttpRequest read;
  // Keeps the last line's break, so that skipping two bytes after the request line works even
  // without headers.
  const std::string_view head = std::string_view(received).substr(0, headSize + 2);
  const std::string_view line = head.substr(0, head.find("\r\n"));
  const std::vector<std::string_view> words = engine::Split(line, ' ');
  if (words.size() != 3 || !words[1].starts_with('/') || !words[2].starts_with("HTTP/1.")) return 400;
  read.method = words[0];
  // For "/a?b=1" question is 2, the path "/a" and the query "b=1"; without a "?" the query is
  // empty.
  const size_t question = std::min(words[1].find('?'), words[1].size());
  read.path = words[1].substr(0, question);
  read.query = words[1].substr(std::min(question + 1, words[1].size()));
  read.headers = head.substr(line.size() + 2);

  if (!read.Header("Transfer-Encoding").empty()) return 501;
  const std::string_view announced = read.Header("Content-Length");
  const auto size = announced.empty() ? 0 : engine::ParseInt<uint32_t>(announced);
  if (!size) return 400;
  if (*size > MaxBody) return 413;
  // Nothing has been taken from the buffer yet, so the next call reads the head again.
  if (received.size() < headSize + 4 + *size) return 0;

  read.body = received.substr(headSize + 4, *size);
  received.erase(0, headSize + 4 + *size);
  request = std::move(read);
  return 0;
}

} // namespace

std::string_view HttpRequest::Header(std::string_view name) const {
  for (std::string_view line : engine::Split(headers, '\n')) {
    const size_t colon = line.find(':');
    if (colon != line.npos && engine::EqualsIgnoreCase(line.substr(0, colon), name)) {
      return engine::Trim(line.substr(colon + 1));
    }
  }
  return {};
}

std::string HttpAnswer::Head() const {
  // The reason after the status may be empty, but the space before it is part of the format.
  return "HTTP/1.1 " + std::to_string(status) + " \r\n" + headers + "Content-Length: " + std::to_string(body.size()) +
         "\r\n\r\n";
}

void ServeHttp(Connection& connection, const std::function<void(const HttpRequest& request)>& serve) {
  while (!connection.IsClosing()) {
    std::optional<HttpRequest> request;
    if (const int refusal = Take(connection.received, request)) {
      connection.Send(HttpAnswer{refusal}.Head());
      connection.Close();
    } else if (!request) {
      return;
    } else {
      serve(*request);
      if (engine::EqualsIgnoreCase(request->Header("Connection"), "close")) connection.Close();
    }
  }
}

} // namespace servers
