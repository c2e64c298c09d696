#pragma once

#include <string>
#include <vector>

#include "Changes.h"
#include "Fighter.h"
#include "Terms.h"
#include "servers/Chance.h"

namespace servers {

struct Contestant {
  int32_t userid = 0;
  std::string name;
  std::vector<Fighter> party;
};

struct BackstageGame {
  EndedBattle end;       // for the first contestant
  std::string recording; // for whoever wants to watch it
};

// Lets two players' cards fight at once, without anybody who sits at it. `contentid` is that of the battle's stage.
BackstageGame FightBackstage(Contestant own, Contestant other, int32_t contentid, std::vector<ChangeKind> changeKinds,
                             Chance& chance);

} // namespace servers
