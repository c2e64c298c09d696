#pragma once

#include <cstdint>

// Limits, sizes and the make-up of ids that the client shares with the servers. The lengths of texts are given in
// characters and, with "Byte", in bytes.
namespace ConstGen {

// How ids are put together.
inline constexpr int32_t StoryIdGroupSNum = 100;
inline constexpr int32_t StoryIdGroupMNum = 100;
inline constexpr int32_t StoryIdGroupLNum = 10000;
inline constexpr int32_t StoryIdGroupXNum = 100;
inline constexpr int32_t StoryIdGroupTitleNum = 1000000;
inline constexpr int32_t StoryIdGroupSHard = 80;
inline constexpr int32_t GuildTitleIdGroupSNum = 100;
inline constexpr int32_t GuildTitleIdGroupMNum = 10;
inline constexpr int32_t GuildTitleIdGroupLNum = 10000;
inline constexpr int32_t GuildBattleIdGroupMNum = 10000;
inline constexpr int32_t CompetitionIdGroupSNum = 1000000;

// Guilds and their chat.
inline constexpr int32_t GuildnameMin = 3;
inline constexpr int32_t GuildnameMax = 20;
inline constexpr int32_t GuildnameMinByte = 12;
inline constexpr int32_t GuildnameMaxByte = 80;
inline constexpr int32_t GuildcommentMin = 1;
inline constexpr int32_t GuildcommentMax = 40;
inline constexpr int32_t GuildcommentMinByte = 4;
inline constexpr int32_t GuildcommentMaxByte = 160;
inline constexpr int32_t GuildinnerCommentMin = 0;
inline constexpr int32_t GuildinnerCommentMax = 200;
inline constexpr int32_t GuildinnerCommentMinByte = 0;
inline constexpr int32_t GuildinnerCommentMaxByte = 800;
inline constexpr int32_t GuildRankingUserPageMax = 100;
inline constexpr int32_t GuildMoneyConvertRateMax = 1000;
inline constexpr int32_t GuildchattextsubmitMin = 1;
inline constexpr int32_t GuildchattextsubmitMax = 40;
inline constexpr int32_t GuildchattextsubmitMinByte = 4;
inline constexpr int32_t GuildchattextsubmitMaxByte = 160;
inline constexpr int32_t GuildchatGetListInterval = 1;
inline constexpr int32_t GuildchatGetListMax = 200;

// Shops and purchases.
inline constexpr int32_t LimitedShopUpdateNeedPoint = 200;
inline constexpr int32_t LimitedShopUpdatePointMax = 400;
inline constexpr int32_t ShopCanNotUpdateByUpdateCost = -1;
inline constexpr int32_t PurchaseLimitCurrencyAge15 = 5000;  // a month, below the age of 16
inline constexpr int32_t PurchaseLimitCurrencyAge17 = 30000; // a month, at the ages of 16 and 17

inline constexpr int32_t OfficeWorkWorkerAssistCharaMax = 4;
inline constexpr int32_t PresentBoxNumOfPage = 100;

} // namespace ConstGen
