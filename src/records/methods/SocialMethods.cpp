/*
 * Builds the table of methods at compile time from SOCIAL_METHODS, then goes through the same list
 * again to check that each row given to CHECKED stands where its request's Method says. Finding a
 * method by id is then plain indexing.
 */
#include "records/methods/SocialMethods.h"

#include <algorithm>
#include <stdexcept>
#include <string>
#include <type_traits>

#include "records/methods/AllMethods.h"

namespace proto {

// std::is_empty_v ignores the static Method, so a request that has just an id counts as one
// without fields.
#define NAMED(Name) SocialMethod{#Name, !std::is_empty_v<Name##SendData>, !std::is_empty_v<Name##ReceiveData>},
#define UNNAMED() SocialMethod{},

namespace {

constexpr SocialMethod rows[] = {SOCIAL_METHODS(NAMED, NAMED, UNNAMED)};

// A name that isn't found gives the number of rows, one past the last index; a name listed twice
// gives the first place.
constexpr int RowOf(std::string_view name) {
  return int(std::ranges::find(rows, name, &SocialMethod::name) - std::begin(rows));
}

#define CHECKED(Name)                                   \
  static_assert(RowOf(#Name) == Name##SendData::Method, \
                "Method of " #Name " isn't the place of its row in AllMethods.h");
// Rows of the second kind have names but pass through here, so nothing in this code ties their ids
// to their places.
#define UNCHECKED(...)
SOCIAL_METHODS(CHECKED, UNCHECKED, UNCHECKED)

} // namespace

constinit const std::span<const SocialMethod> socialMethods = rows;

const SocialMethod& SocialMethodAt(int id) {
  // Ids outside the table throw; an unused id that has a row passes and gives a record with an
  // empty name.
  if (id < 0 || size_t(id) >= socialMethods.size()) {
    throw std::logic_error("method " + std::to_string(id) + " has no row in src/records/methods/AllMethods.h");
  }
  return socialMethods[size_t(id)];
}

} // namespace proto
