#include "game/gacha/GachaDirectionRewardDetail.h"

#include "data/tables/CardRows.h"

std::string GachaDirectionRewardDetail::GetSerif() const {
  std::string serif = ReadCardRow(cardId, [](const auto& row) { return row.gachaSerif; });
  constexpr std::string_view lineBreak = "<br>";
  for (size_t at; (at = serif.find(lineBreak)) != serif.npos;) serif.replace(at, lineBreak.size(), "\n");
  return serif;
}
