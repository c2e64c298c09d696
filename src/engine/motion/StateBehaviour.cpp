#include "engine/motion/StateBehaviour.h"

#include <map>

namespace engine {
namespace {

std::map<std::string_view, std::unique_ptr<StateBehaviour> (*)()>& Classes() {
  static std::map<std::string_view, std::unique_ptr<StateBehaviour> (*)()> classes;
  return classes;
}

} // namespace

void StateBehaviour::Register(std::string_view className, Creator create) {
  Classes()[className] = create;
}

std::unique_ptr<StateBehaviour> StateBehaviour::Create(std::string_view className) {
  auto found = Classes().find(className);
  return found == Classes().end() ? nullptr : found->second();
}

} // namespace engine
