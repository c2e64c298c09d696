#pragma once

#include <array>
#include <string_view>

namespace proto {

// A method of the social server, as those see it who know it by its id or its address only. Who calls one sends its
// request record, which knows its id and the type of its reply.
struct SocialMethod {
  std::string_view name; // the last part of its address; empty when the id is not in use
  bool hasRequestFields = false;
  bool hasReplyFields = false;
};

extern const std::array<SocialMethod, 287> socialMethods; // by id

} // namespace proto
