#pragma once

#include <cstdint>

namespace CompetitionUtility {

// By how many turns the competition that is being played makes skills charge longer; false when it doesn't.
inline bool TryGetCurrentCompetitionSkillChargeTrun(int32_t& turns) {
  turns = 0;
  return false;
}

} // namespace CompetitionUtility
