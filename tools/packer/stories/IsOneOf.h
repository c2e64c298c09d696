/*
 * Compares a name with those given; without any it is false.
 */
#pragma once

#include <string_view>

template <class... Names>
bool IsOneOf(std::string_view name, Names... names) {
  return ((name == names) || ...);
}
