/*
 * Fills one opponent's row from the server's record: name, level, face, defence deck, score and
 * state. `Setup` derives everything from the record and `LimitedPvpManager` and keeps nothing
 * beside the widgets. Both buttons get the row's index as their event id, which tells a click on
 * one row from a click on another.
 */
#include "pages/arena/LimitedPvpOpponentListItem.h"

#include "core/objects/TemplateLinker.h"
#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/LimitedPvpManager.h"
#include "records/data/PvpAndRaids.h"
#include "shared/decks/DeckSimpleItem.h"
#include "shared/icons/PlayerFace.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/RichText.h"
#include "ui/text/WrittenText.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(LimitedPvpOpponentListItem, img_UserIcon, txt_UserName, txt_UserLv, btn_Base, go_ButtonDisable,
                 lnk_Deck, txt_TeamPower, txt_GetClassPoint, btn_SelctUser, go_Background, txt_Background)

void LimitedPvpOpponentListItem::Setup(int32_t index, const proto::EventLimitedPvpBattleUser& user) {
  const cache::BattleUserCache& battler = user.b.battle_user;
  SetWritten(txt_UserName, user.b.name);
  SetNumber(txt_UserLv, battler.rank);
  ShowPlayerFace(img_UserIcon, battler.profile_cardid);
  if (auto* deck = ShowLinked<DeckSimpleItem>(lnk_Deck)) {
    // A user without decks gives null instead of an address into an empty vector. The power text
    // is read back from the deck item, so the deck must be set first.
    deck->SetDeck(battler.player.decks.empty() ? nullptr : &battler.player.decks[0]);
    SetText(txt_TeamPower, deck->GetTotalPowerString());
  }
  const bool hasScore = user.my_score > 0;
  SetText(txt_GetClassPoint, hasScore ? std::to_string(user.my_score) : Words("limited_pvp_opponent_battle_status", 2));

  const bool isFought = LimitedPvp().IsPlayBackGroundWith(battler.userid);
  Show(go_Background, isFought);
  if (isFought) {
    txt_Background->settings.timePerCharacter = 0.1f;
    txt_Background->ForceUpdateText(Words("limited_pvp_opponent_battle_status", 1));
  }

  // When all battles of the day are over, whoever wasn't fought yet can still be, and a battle that was begun is paid.
  const auto info = LimitedPvp().eventLimitedPvpInfo;
  // With 5 of 5 battles used, a row closes unless the manager still counts its user as a first
  // battle or its index is the begun one. Without info no row closes.
  const bool isOver = info && info->battle_num >= info->battle_num_max &&
                      !LimitedPvp().IsFirstBattleUser(battler.userid) && LimitedPvp().BegunOpponentIndex() != index;
  Show(go_ButtonDisable, isOver);
  btn_Base->clickEventID = index;
  btn_SelctUser->clickEventID = index;
  // The button isn't switched off here; a closed row only sends another event name.
  btn_SelctUser->clickEventName = isOver ? "NotChallengeWarning" : "ToDeckSelect";
}
