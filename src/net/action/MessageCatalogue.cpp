/*
 * Merges groups of message types into one list sorted by index, so that a record can be made by
 * binary search.
 */
#include "net/action/MessageCatalogue.h"

#include <algorithm>
#include <stdexcept>
#include <string>

namespace Pelmo {

MessageCatalogue::MessageCatalogue(std::initializer_list<std::span<const MessageType>> groups) {
  for (std::span<const MessageType> group : groups) types_.insert(types_.end(), group.begin(), group.end());
  std::ranges::sort(types_, {}, &MessageType::index);
  // Sorting has put equal indexes side by side, so comparing neighbours finds every duplicate.
  auto twice = std::ranges::adjacent_find(types_, {}, &MessageType::index);
  if (twice != types_.end()) throw std::logic_error("two messages have the index " + std::to_string(twice->index));
}

PacketDataPtr MessageCatalogue::CreateData(uint32_t index) const {
  // The search stops at the first index not below the wanted one: among 10, 11 and 20, looking for
  // 15 stops at 20, hence the second comparison.
  auto found = std::ranges::lower_bound(types_, index, {}, &MessageType::index);
  return PacketDataPtr(found != types_.end() && found->index == index ? found->create() : nullptr);
}

} // namespace Pelmo
