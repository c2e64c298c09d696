/*
 * Collects the answering functions of the social server in one table indexed by method id, and
 * reads the data common to all players on first use. SocialMethods objects fill the table, and
 * Find looks functions up there.
 */
#include "SocialTurn.h"

#include <stdexcept>

#include "engine/device/Clock.h"
#include "records/methods/SocialMethods.h"

namespace servers {
namespace {

// Made on first call, so that SocialMethods constants of other files can register before main, in
// whatever order they are constructed.
auto& OwnMethods() {
  static std::vector<SocialMethod> methods(proto::socialMethods.size());
  return methods;
}

} // namespace

const proto::DiffResultReceiveData& SocialTurn::Everybody() const {
  if (!everybody_) everybody_ = common.content.Read<proto::DiffResultReceiveData>("everybody");
  return *everybody_;
}

int64_t SocialTurn::Now() const {
  return int64_t(engine::Clock::Current().UnixTime()) + common.clock;
}

void Refuse(SvErr code, const std::string& text) {
  throw Refusal(code, text);
}

SocialMethods::SocialMethods(std::initializer_list<SocialMethod> methods) {
  for (const SocialMethod& method : methods) {
    const std::string name(proto::SocialMethodAt(method.id).name);
    SocialMethod& place = OwnMethods()[size_t(method.id)];
    if (place.answer) throw std::logic_error(name + " has two functions");
    place = method;
  }
}

const SocialMethod* SocialMethods::Find(int id) {
  // An id outside the table, negative ones included, throws std::out_of_range.
  const SocialMethod& method = OwnMethods().at(size_t(id));
  return method.answer ? &method : nullptr;
}

} // namespace servers
