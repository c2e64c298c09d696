/*
 * Shows the log of battles as a list of mixed rows and opens the team behind one of them.
 * OnInitialize picks one of the manager's two logs and adds an element for each entry, which the
 * row classes draw in Refresh. A row's button sends only its index; RecaptureBattleLog::OnEvent
 * turns that into the entry itself and passes it on with the event, where RecaptureBattleLogDeck
 * takes it out.
 */
#include "pages/recapture/RecaptureBattleLog.h"

#include "core/objects/TemplateLinker.h"
#include "data/tables/CardId.h"
#include "data/tables/CardTables.h"
#include "data/tables/TextTables.h"
#include "data/time/UnixTime.h"
#include "engine/ui/graphics/Text.h"
#include "pages/recapture/RecaptureBattleDeckInfo.h"
#include "pages/recapture/RecaptureBattleObjectStage.h"
#include "shared/icons/CharaIcon.h"
#include "ui/Widgets.h"
#include "ui/lists/DynamicElements.h"
#include "ui/text/WrittenText.h"
#include "ui/widgets/ButtonEx.h"

using Row = RecaptureBattleManager::LogDetailData;
using enum Row::TYPE;

COMPONENT_FIELDS(RecaptureBattleLog, txt_Title, lst_List, go_BlankMsg)
COMPONENT_FIELDS(RecaptureBattleLogDateListItem, txt_Date)
COMPONENT_FIELDS(RecaptureBattleLogListItem, txt_StageNo, txt_UserName, btn_DeckButton, txt_Message,
                 cmp_ProfileCardIcon, txt_Time, go_Clear, go_Complete, go_Defeat, StageIcon)
COMPONENT_FIELDS(RecaptureBattleLogDeck, lnk_DeckItem)

engine::Task<> RecaptureBattleLog::OnInitialize(PageEvent& ev) {
  const auto manager = RecaptureBattleManager::instance();
  // The name of the opening event decides which log is shown. Either may be null, and then only
  // the blank message appears and the title isn't set.
  log_ = ev.name == "ToStageLog" ? manager->logStageData : manager->logAllData;
  if (log_) {
    SetText(txt_Title,
            log_->IsAll() ? Words("recapture_battle_log", 20) : Words("recapture_battle_log", 21, log_->stageNo));
  }
  Show(go_BlankMsg, !log_ || log_->logDetailList.empty());
  lst_List->ClearElements();
  engine::Vector2 place{0}, total{0};
  for (size_t i = 0; log_ && i < log_->logDetailList.size(); i++) {
    const Row& row = log_->logDetailList[i];
    // The type of the entry also selects the kind of row, so the rows in lst_List have to match
    // the order of the enum. The index i becomes the element's id, which comes back in the "Deck"
    // event.
    lst_List->AddElementPositionMove(int(row.type), total, place, int(i), std::make_shared<Row>(row), engine::AxisY);
  }
  lst_List->ApplyElements(total);
  return {};
}

bool RecaptureBattleLog::OnEvent(PageEvent& ev) {
  // With an index outside the log the event goes on to Page unchanged and without an entry.
  if (ev.name == "Deck" && log_ && size_t(ev.id) < log_->logDetailList.size()) {
    ev.name = "ToLogDeck";
    ev.Give(log_->logDetailList[size_t(ev.id)]);
  }
  return Page::OnEvent(ev);
}

void RecaptureBattleLogDateListItem::Refresh(DynamicElements&, int, DynamicElement& element) {
  const auto row = element.obj.GetShared<Row>();
  if (row) SetText(txt_Date, Words("recapture_battle_log", 15, row->day));
}

void RecaptureBattleLogListItem::Refresh(DynamicElements&, int, DynamicElement& element) {
  const auto row = element.obj.GetShared<Row>();
  // An entry without a battle leaves the row untouched.
  if (!row || !row->log) return;
  const proto::RecaptureBattleLogInfo& log = *row->log;
  btn_DeckButton->clickEventID = element.id;
  SetText(txt_StageNo, Words("recapture_battle", 40, log.number));
  SetWritten(txt_UserName, log.user_name);
  SetText(txt_Time, UnixTime::AgoTextFromUnixTime(log.time));
  // get_gauge counts tenths of a percent: 125 becomes 12.5.
  const float percent = float(log.get_gauge) / 10;
  const auto enemy = BattleCardContainer::Find(log.enemy_cardid);
  std::string message;
  if (row->type == DAMAGE) message = Words("recapture_battle_log", 11, percent);
  if (row->type == CHALLENGE) message = Words("recapture_battle_log", 12);
  if (row->type == COMPLETE) message = Words("recapture_battle_log", 13, percent);
  // Without a known enemy card the message stays empty, and the empty text is still written below.
  if (row->type == DEFEAT_AGAIN && enemy) {
    message = Words("recapture_battle_log", 14, BattleCardContainerEx::shortName(*enemy));
  }
  SetText(txt_Message, message);
  // An id that isn't among the battle cards is treated as an assist card's.
  const bool isBattleCard = bool(BattleCardContainer::Find(log.profile_cardid));
  ShowWithoutStars(*cmp_ProfileCardIcon, log.profile_cardid,
                   isBattleCard ? RewardType::BattleCard : RewardType::AssistCard);
  // Looked up by number in the manager's data; if the place isn't there, the icon is hidden. The
  // gauge drawn on it is taken from the log entry.
  const auto location = RecaptureBattleManager::instance()->GetLocation(log.number);
  Show(StageIcon, bool(location));
  if (StageIcon && location) {
    StageIcon->SetupIcon(location->location_base, row->gauge, false);
    constexpr float size = 0.6f;
    StageIcon->Object().SetLocalScale({size, size, 1});
  }
  // COMPLETE and DEFEAT_AGAIN share the clear mark, and each adds its own. DAMAGE and CHALLENGE
  // show none of the three.
  Show(go_Clear, row->type == COMPLETE || row->type == DEFEAT_AGAIN);
  Show(go_Complete, row->type == COMPLETE);
  Show(go_Defeat, row->type == DEFEAT_AGAIN);
}

engine::Task<> RecaptureBattleLogDeck::OnInitialize(PageEvent& ev) {
  // Without a battle in the entry the deck is shown but not filled.
  const auto row = ev.Take<Row>();
  auto* deck = ShowLinked<RecaptureBattleDeckInfo>(lnk_DeckItem);
  if (deck && row.log) deck->SetupLog(*row.log);
  return {};
}
