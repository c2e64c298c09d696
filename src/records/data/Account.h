/*
 * Plain records about devices, logins, client logs and character votes. They hold data without any
 * logic, and the larger ones are built from the smaller: UserLoginInfo contains a UserRankMaxInfo,
 * and a vote category contains its ranked characters.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/describe/Description.h"
#include "records/enums/Users.h"

// The account, the connection and reports of the client.

namespace proto {

struct DeviceInfo {
  int64_t deviceid = 0;
  std::string uuid;
  int32_t userid = 0;
  std::string device_name;
  // A plain number, where LoginSendData uses OsType.
  int8_t os_type = 0;
  std::string device_token;
  DESCRIBE(DeviceInfo, deviceid, uuid, userid, device_name, os_type, device_token)
};

struct HandsShakeInfo {
  int32_t userid = 0;
  DESCRIBE(HandsShakeInfo, userid)
};

struct SvVerInfo {
  std::string br;
  std::string rev;
  DESCRIBE(SvVerInfo, br, rev)
};

struct ClDebugLogInfo {
  ClDebugLogCh ch{};
  std::string tag;
  std::string msg;
  DESCRIBE(ClDebugLogInfo, ch, tag, msg)
};

struct PushOption {
  int32_t enable_flag = 0;
  DESCRIBE(PushOption, enable_flag)
};

struct UserRankMaxInfo {
  int32_t user_rank_max = 0;
  int32_t card_powerup_rank_max = 0;
  DESCRIBE(UserRankMaxInfo, user_rank_max, card_powerup_rank_max)
};

struct UserLoginInfo {
  UserRankMaxInfo user_rank_max_info;
  // Being an array it can be empty, so having no id differs from having the id 0.
  std::vector<int64_t> link_with_vaslo_fan_authid;
  DESCRIBE(UserLoginInfo, user_rank_max_info, link_with_vaslo_fan_authid)
};

struct WebRequestParam {
  // Shares its name with the namespace, but proto:: still finds the namespace, since lookup before
  // :: skips variables.
  std::string proto;
  std::string data;
  DESCRIBE(WebRequestParam, proto, data)
};

struct VoteCharaInfo {
  int32_t chara_id = 0;
  std::string icon_url;
  int32_t vote_count = 0;
  std::string name;
  DESCRIBE(VoteCharaInfo, chara_id, icon_url, vote_count, name)
};

// Has no chara_id, so an entry cannot be matched to a VoteCharaInfo by number.
struct VoteRankingCharaInfo {
  int32_t ranking_number = 0;
  std::string icon_url;
  std::string name;
  DESCRIBE(VoteRankingCharaInfo, ranking_number, icon_url, name)
};

struct VoteRankingCategoryInfo {
  int32_t category_id = 0;
  std::string name;
  std::vector<VoteRankingCharaInfo> chara_list;
  DESCRIBE(VoteRankingCategoryInfo, category_id, name, chara_list)
};

} // namespace proto
