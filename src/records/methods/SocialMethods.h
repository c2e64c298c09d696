#pragma once

#include <span>
#include <string_view>

namespace proto {

// A method of the social server, as those see it who know it by its id or its address only. Who calls one sends its
// request record, which knows its id and the type of its reply.
struct SocialMethod {
  std::string_view name; // the last part of its address; empty when the id is not in use
  bool hasRequestFields = false;
  bool hasReplyFields = false;
};

extern const std::span<const SocialMethod> socialMethods; // by id
// Throws std::logic_error for an id without a row in AllMethods.h.
const SocialMethod& SocialMethodAt(int id);

} // namespace proto
