#pragma once

#include <cstdint>
#include <vector>

#include "engine/describe/Description.h"

// A choice among targets. No message carries it.
struct ActionsvChooseMsgPackGen {
  struct ChooseTargetInfo {
    int32_t choose_num = 0;
    std::vector<int32_t> objids;
    std::vector<int32_t> party_userids;
    DESCRIBE(ChooseTargetInfo, choose_num, objids, party_userids)
  };
};
