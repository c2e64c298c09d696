// What the guild's hall shows.
#include <algorithm>

#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "data/time/SvTime.h"
#include "engine/ui/graphics/Text.h"
#include "game/events/EventFloodCoopManager.h"
#include "game/guild/GuildBattleManager.h"
#include "game/guild/GuildManager.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "game/tutorials/TutorialManager.h"
#include "pages/guild/CommonGuildTitle.h"
#include "pages/guild/GuildPointInfo.h"
#include "pages/guild/GuildSearchInfo.h"
#include "pages/guild/GuildStampList.h"
#include "pages/guild/GuildTop.h"
#include "pages/guild/GuildVendingmachine.h"
#include "records/data/Guilds.h"
#include "records/player/Events.h"
#include "settings/OutGameSettings.h"
#include "shared/banners/CustomEventBannerInfo.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"

// Brings the events' caches up to date first, because the banners are built from them. cb goes to
// whichever of the two views is shown.
void GuildTop::UpdateAll(const Done& cb) {
  cmp_GuildChat->cmp_GuildStampList->ResetStampParam();
  cmp_GuildChat->UpdateChatListSize();
  GuildBattleManager::instance()->FindEventTopInfo();
  RecaptureBattleManager::instance()->UpdateCache();
  GuildManager::instance()->isCanJoinRecaptureBattle() ? ShowHall(cb) : ShowSearch(cb);
}

void GuildTop::ShowHall(const Done& cb) {
  GuildManager& guilds = *GuildManager::instance();
  const bool isInstant = guilds.IsInstantMode();
  Show(go_Main);
  Show(go_MainBack);
  cmp_GuildSearchInfo->SetVisible(false);
  // The first instant guild is touched only when one has been joined; otherwise the title is set
  // up with null in instant mode.
  const proto::GuildInfo* instant = guilds.isJoinInstantGuild() ? &guilds.joinInstantGuilds[0]->guild : nullptr;
  lnk_GuildTitle->Setup(isInstant ? instant : guilds.myGuildInfo(), guilds.guildInfoDrawMode);
  cmp_GuildPointInfo->UpdateInfo(guilds.guildInfoDrawMode);
  Show(btn_ChatManageButton);
  ShowByPost();
  for (const auto& button : {btn_MemberButton, btn_StatusButton, btn_SupportList}) Show(button, !isInstant);
  Show(btn_InstantMemberButton, isInstant);
  // cb is called once the new lines are in the chat, so whoever awaits UpdateAll waits for the
  // chat too.
  StartTask(FetchChat(AutoFocusType::None, cb));
  // Must come before UpdateMarks: the number of banners decides which of the two machine buttons
  // is used.
  UpdateEventBannerInfo();
  UpdateMarks();
}

// Recruiting is for those who lead and introducing for the rest, so at most one of the two buttons
// shows, and neither in instant mode. The way to find a guild needs instant mode, no guild of
// one's own and the guild content unlocked.
void GuildTop::ShowByPost() {
  const bool isInstant = Guilds().IsInstantMode(), isLeading = GuildManager::Leads(GuildManager::guildPost());
  Show(btn_RecruitButton, !isInstant && isLeading);
  Show(btn_IntroductionButton, !isInstant && !isLeading);
  Show(go_FindGuild,
       isInstant && !GuildManager::isGuildJoined() && !TutorialManager::IsContentLock(TutorialType::Guild));
}

void GuildTop::ShowSearch(const Done& cb) {
  Hide(go_Main);
  Hide(go_MainBack);
  cmp_GuildChat->InitChatList();
  cmp_GuildChat->SetChatManageMode(false);
  cmp_GuildSearchInfo->SetVisible(true, cb, &GuildManager::WarningCallback);
  cmp_GuildSearchInfo->UpdateScoutBadge();
}

void GuildTop::UpdateMarks() {
  Show(go_ScoutRequestBadge, GuildManager::instance()->isScoutRequest());
  const auto recruit = Guilds().recruit;
  Show(go_OfferBadge, recruit && recruit->is_scout > 0);
  Show(go_JVSupportBadge, GuildManager::instance()->isOfficeWorkSupportRequest());
  // The button comes before the remaining time, which is written only if the button's update has
  // left its field active.
  UpdateVendingmachineButton();
  UpdateVendingmachineRemain();
}

// The machine

GuildTop::Vendingmachine GuildTop::MachineShown() const {
  // Both sets have the same parts. The simple one is used as soon as there is a banner, so callers
  // needn't know which is on screen.
  const bool hasBanners = cmp_EventBannerInfo->GetCount() > 0;
  if (hasBanners) {
    return {btn_VendingmachineSimple,     img_VendingmachineSimple,      go_VendingmachineSimpleOpen,
            go_VendingmachineSimpleBadge, go_VendingmachineSimpleRemain, txt_VendingmachineSimpleRemain};
  }
  return {btn_Vendingmachine,     img_Vendingmachine,      go_VendingmachineOpen,
          go_VendingmachineBadge, go_VendingmachineRemain, txt_VendingmachineRemain};
}

void GuildTop::UpdateVendingmachineButton() {
  const GuildManager& guilds = *GuildManager::instance();
  const bool isOpen = guilds.isOpenStaminaTrade(), canTrade = guilds.isCanStaminaTrade();
  // Both are hidden first, since the choice may have changed with the banners since the last
  // update.
  Hide(btn_Vendingmachine);
  Hide(btn_VendingmachineSimple);
  if (!guilds.isGuildJoined() || guilds.IsInstantMode()) return;
  const Vendingmachine machine = MachineShown();
  Show(machine.button);
  GuildMachine::ShowPicture(machine.picture, tbl_VendingmachineImgTable, GuildMachine::Rank());
  // A closed machine is grey without any mark. An open one shows either the open mark and the
  // badge, or the time that remains until the next trade.
  ZunUIUtility::ShowButtonDisable(machine.button.Get(), !isOpen);
  Show(machine.open, isOpen && canTrade);
  Show(machine.badge, isOpen && canTrade);
  Show(machine.remain, isOpen && !canTrade);
}

// When the time has come, the guild is fetched anew, once.
void GuildTop::UpdateVendingmachineRemain() {
  const Vendingmachine machine = MachineShown();
  if (!machine.remain || !machine.remain->IsActive()) return;
  const int64_t next = GuildManager::instance()->GetStaminaNextTradeTime();
  engine::TimeSpan remain;
  if (SvTime::Remain(next, remain)) return SetText(machine.txt_Remain, Words("guild_vendingmachine_remain", 1, remain));
  // The exchange stores next while comparing it. If next is 1000, the first pass finds another
  // value and fetches the guild; later passes find 1000 and stop. isQuitTotal is asked first, so
  // that a time isn't marked as done while the fetch has to wait.
  if (!PageManager::instance()->isQuitTotal() || std::exchange(updatedTradeTime_, next) == next) return;
  UpdateGuild();
}

// Banners: the one that ends last comes first.
void GuildTop::UpdateEventBannerInfo() {
  std::vector<CustomEventBannerInfo::BannerInfo> banners;
  const bool isLocked = TutorialManager::instance()->CheckContentLock(TutorialType::Event, false);
  if (const auto flood = EventFloodCoopManager::GetAvailableEventFloodCoopEventTopCache()) {
    banners.emplace_back("ToEventFloodCoop", flood, isLocked);
  }
  if (const auto recapture = RecaptureBattleManager::instance()->recaptureBattleCache) {
    banners.emplace_back("ToRecaptureBattle", recapture);
  }
  // The arguments are swapped to turn the order round. Being stable, the sort leaves the flood
  // before the recapture when both compare equal.
  std::ranges::stable_sort(banners, [](const auto& a, const auto& b) {
    return ScheduleSimpleEx::CompareTo(b.eventTopCache->schedule, a.eventTopCache->schedule) < 0;
  });
  cmp_EventBannerInfo->bannerInterval = OutGameSettings::Current().uiSettings.guildEventBannerInterbal;
  // Has to stand before SetUp, which is given the list by move; afterwards its emptiness would
  // tell nothing.
  Show(cmp_EventBannerInfo, !banners.empty());
  cmp_EventBannerInfo->SetUp(std::move(banners));
}
