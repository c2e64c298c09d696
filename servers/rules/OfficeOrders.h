#pragma once

#include <string>

#include "data/tables/RowTables.h"

namespace servers {

// Orders of office work, of content/server/officeorders.csv.
struct OfficeOrderRow {
  int32_t key = 0;
  std::string order_type;
  std::string work_type;
  int32_t work_minute = 0;
  int32_t battle_cardid = 0; // who asks
  std::string name;
  std::string description;
  std::string skilltag1;
  std::string skilltag2;
  std::string skilltag3;
  int32_t charaPoints = 0;
  int32_t money = 0;
  int32_t cardExp = 0;
  std::string rewards;
  std::string add;
  DESCRIBE(OfficeOrderRow, key, order_type, work_type, work_minute, battle_cardid, name, description, skilltag1,
           skilltag2, skilltag3, charaPoints, money, cardExp, rewards, add)
};
using OfficeOrderContainer = IntKeyContainerBase<OfficeOrderRow>;

} // namespace servers
