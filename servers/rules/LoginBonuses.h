#pragma once

#include "records/data/Home.h"
#include "servers/SocialTurn.h"

// The bonuses for those who come each day, from content/server/loginbonuses.json.
namespace servers {

// Gives those of today that the player hasn't got yet, and answers them for the home screen. Where something is to be
// chosen, ChooseLoginBonus gives it; until then the bonus is answered again, and so are all others of today that the
// player hasn't seen.
std::vector<proto::LoginBonusInfo> ReceiveLoginBonuses(SocialTurn& turn, bool areUnseen = false);

// All that run now, as far as the player has come.
std::vector<proto::LoginBonusInfo> LoginBonuses(const SocialTurn& turn);

proto::LoginBonusInfo ChooseLoginBonus(SocialTurn& turn, int32_t id, int32_t choice);

} // namespace servers
