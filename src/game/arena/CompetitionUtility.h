#pragma once

#include <cstdint>
#include <vector>

#include "records/enums/Home.h"

namespace CompetitionUtility {

// The competitions that there are to see: that of an event, and the training, which is always open.
std::vector<ContentType> GetOpenCompetition();

// By how many turns the competition that is being played makes skills charge longer; false when it doesn't.
inline bool TryGetCurrentCompetitionSkillChargeTrun(int32_t& turns) {
  turns = 0;
  return false;
}

} // namespace CompetitionUtility
