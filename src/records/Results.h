#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/data/Common.h"

// What the social server says of a request besides the method's own reply. An array that reads like a single value
// holds no or one element.

enum class IsHomeReturnType : int32_t { None, DateChange, Back, Gacha, NoticeStart, ImportantInfo };
ENUM_NAMES(IsHomeReturnType, None, DateChange, Back, Gacha, NoticeStart, ImportantInfo)

namespace proto {

struct CommonResultInfo {
  std::vector<IsHomeReturnType> is_home_return; // reasons to return to the home screen
  std::vector<int32_t> is_home_return_param;    // one for each reason
  std::vector<MenuDecoration> menu_decoration_infos;
  std::vector<EventRaidInfo> new_raids;
  std::vector<int8_t> is_ask_review;
  std::vector<int8_t> is_reward_present_box;
  std::vector<int8_t> is_player_level_up_reward_present_box;
  DESCRIBE(CommonResultInfo, is_home_return, is_home_return_param, menu_decoration_infos, new_raids, is_ask_review,
           is_reward_present_box, is_player_level_up_reward_present_box)
};

struct CommonResultSendData {
  DESCRIBE(CommonResultSendData)
};

struct CommonResultReceiveData {
  std::string res_str;
  int32_t server_time = 0;
  int32_t session_time = 0;
  std::vector<std::string> debug_logs;
  std::vector<std::string> announce_strs;
  int32_t patch_version = 0;
  int32_t tag_schedule_version = 0;
  std::vector<CommonResultInfo> result_info;
  DESCRIBE(CommonResultReceiveData, res_str, server_time, session_time, debug_logs, announce_strs, patch_version,
           tag_schedule_version, result_info)
};

struct CommonRes {
  int32_t res_code = 0;
  std::string res_str;
  DESCRIBE(CommonRes, res_code, res_str)
};

struct ErrorResultSendData {
  DESCRIBE(ErrorResultSendData)
};

// The body of a reply with status 405, and a warning.
struct ErrorResultReceiveData {
  int32_t err_no = 0; // a member of SvErr
  std::string err_str;
  std::vector<int8_t> is_simple; // shown as a simple message when it has an element, whatever its value
  DESCRIBE(ErrorResultReceiveData, err_no, err_str, is_simple)
};

} // namespace proto
