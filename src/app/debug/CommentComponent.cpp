/*
 * Makes the keys from the environment's USER, the note's id and an ending, such as dev_7_Edit;
 * without USER they begin with the underscore.
 */
#include "app/debug/CommentComponent.h"

#include <cstdlib>

namespace {

std::string UserName() {
  const char* name = std::getenv("USER");
  return name ? name : "";
}

} // namespace

std::string CommentComponentParam::GetEditKey(const std::string& _id) {
  return UserName() + "_" + _id + "_Edit";
}

std::string CommentComponentParam::GetOpenKey(const std::string& _id) {
  return UserName() + "_" + _id + "_Open";
}
