#include "cards/status/LiveCardStatus.h"

#include "cards/info/ActiveSkillTags.h"
#include "cards/status/CardStatus.h"
#include "data/tables/CardId.h"

const cache::CardStatusCommon& LiveCardStatus::Values() const {
  if (!values_) values_ = CardStatus::CalcParams(growth_);
  return *values_;
}

int32_t LiveCardStatus::totalPower() const {
  // That of an assist card follows the server's constants and the player's skill tags at once.
  if (!totalPower_ || !CardId::IsBattle(growth_.cardId)) {
    totalPower_ =
        CardStatus::CalcTotalPower(growth_.level, Values(), {&growth_.skillRank1, 1}, CountActiveSkillTags(growth_));
  }
  return *totalPower_;
}

void LiveCardStatus::UpdateStatus() {
  values_.reset();
  totalPower_.reset();
}
