/*
 * Runs the life of the guild's hall: fetching the guild, choosing between the lasting guild and
 * the one for an event, and keeping both guild and talk fresh. The first fetch sets isFetched_,
 * and OnPageStart goes back if that is missing. Later fetches go through UpdateGuild, started on
 * return from other pages or when membership changes. They leave hasNews_ set, and OnFrame tells
 * the news once nothing lies above the hall.
 */
#include "pages/guild/GuildTop.h"

#include <algorithm>

#include "data/player/ServerConstants.h"
#include "data/tables/TextTables.h"
#include "data/time/SvTime.h"
#include "engine/device/Clock.h"
#include "engine/device/Input.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildBattleManager.h"
#include "game/guild/GuildManager.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "pages/guild/CommonGuildTitle.h"
#include "pages/guild/GuildPointInfo.h"
#include "pages/guild/GuildSearchInfo.h"
#include "pages/guild/GuildStampList.h"
#include "pages/guild/GuildStarts.h"
#include "pages/guild/GuildTopEvenBannerListItem.h"
#include "records/methods/Guilds.h"
#include "records/player/ServerConst.h"
#include "settings/OutGameSettings.h"
#include "shared/backgrounds/BackGroundManager.h"
#include "shared/banners/CustomEventBannerInfo.h"
#include "shared/menus/MenuBars.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(GuildTop, cmp_GuildSearchInfo, go_Main, lnk_GuildTitle, cmp_GuildPointInfo, go_MainBack,
                 btn_ChatManageButton, btn_RecruitButton, btn_IntroductionButton, btn_MemberButton,
                 btn_InstantMemberButton, btn_StatusButton, btn_SupportList, go_ScoutRequestBadge, go_JVSupportBadge,
                 btn_Vendingmachine, img_Vendingmachine, go_VendingmachineOpen, go_VendingmachineBadge,
                 go_VendingmachineRemain, txt_VendingmachineRemain, btn_VendingmachineSimple, img_VendingmachineSimple,
                 go_VendingmachineSimpleOpen, go_VendingmachineSimpleBadge, go_VendingmachineSimpleRemain,
                 txt_VendingmachineSimpleRemain, tbl_VendingmachineImgTable, cmp_EventBannerInfo,
                 cmp_GuildEventLogoInfo, cmp_GuildChat, go_FindGuild, go_OfferBadge)

namespace {

// The hall looks different in the evening. Without a picture for this hour it is the first one.
int32_t BackgroundOfHour() {
  const GuildSettings& settings = OutGameSettings::Current().guildSettings;
  if (settings.BGs.empty()) return 0;
  const int32_t hour = SvTime::Now().Hour();
  // Each picture lasts until the change time at its own place. With times 6 and 18, hour 10 finds
  // 18 and takes picture 1, while hour 20 finds none and goes back to picture 0, which also serves
  // hour 3.
  const auto later = std::ranges::find_if(settings.BGChangeTimes, [hour](int32_t time) { return time > hour; });
  const auto place = size_t(later - settings.BGChangeTimes.begin());
  const bool isThere = later != settings.BGChangeTimes.end() && place < settings.BGs.size();
  return settings.BGs[isThere ? place : 0];
}

} // namespace

void GuildTop::SetGuildBG() {
  const OutGameSettings& settings = OutGameSettings::Current();
  const int32_t id = Guilds().IsInstantMode() ? settings.guildSettings.instantGuildBackImage : BackgroundOfHour();
  // An id of 0 stands for no picture, and the background stays as it is.
  if (id == 0 || !BackGroundManager::isValid()) return;
  BackGroundManager::instance()->LoadImage(settings.bgFadeTime, LoadSupportUtility::GetBackGroundAssetPath(id));
}

engine::Task<> GuildTop::OnPretreat(PageEvent&) {
  isViaShop_ = PageManager::mainHistory().last() == "ShopTop"; // the player has not come back from there
  Guilds().ClearChatData();
  SetGuildBG();
  return {};
}

engine::Task<> GuildTop::OnInitialize(PageEvent&) {
  GuildBattleManager::instance()->FindEventTopInfo();
  RecaptureBattleManager::instance()->UpdateCache();
  co_await cmp_GuildChat->Setup();
  isInitialized_ = false;
  lnk_GuildTitle->Init();
  cmp_GuildPointInfo->InitInfo();
  Guilds().topUpdateFlag = GuildManager::TopUpdateFlag::None;
  // The callback owns the busy handle, so the page is held busy while the answer is awaited.
  // OnPageStart takes a missing answer for a failure.
  const auto fetched = [this, busy = HoldBusy()](const auto& reply) { TakeFirstFetch(*reply); };
  Guilds().SendGetGuildParam({this, fetched}, &GuildManager::WarningCallback);
}

// The guild comes before the one for an event.
void GuildTop::ChooseMode() {
  GuildManager& guilds = Guilds();
  const bool isInstant = !guilds.isGuildJoined() && guilds.isJoinInstantGuild();
  const GuildTitleMode mode = isInstant ? GuildTitleMode::Instant : GuildTitleMode::ShowButtons;
  // The exchange stores the new mode before SetGuildBG runs, and the picture is loaded again only
  // if the mode has changed.
  if (std::exchange(guilds.guildInfoDrawMode, mode) != mode) SetGuildBG();
}

void GuildTop::TakeFirstFetch(const proto::GetTopGuildReceiveData& reply) {
  isFetched_ = true;
  // Remembered so that FollowMembership and UpdateGuild can tell later whether the player has
  // joined or left since.
  isInGuild_ = Guilds().isGuildJoined();
  ChooseMode();
  cmp_GuildSearchInfo->Init();
  UpdateAll({this, [busy = HoldBusy()] {}});
  TakeGift(reply);
}

void GuildTop::TakeGift(const proto::GetTopGuildReceiveData& reply) {
  const auto& stamina = reply.received_guild_visit_stamina;
  // Added with or, so that a later reply without a gift doesn't wipe out one that hasn't been told
  // yet.
  isRecvStamina_ |= !stamina.empty() && stamina[0] > 0;
}

void GuildTop::OnPageStart() {
  if (!isFetched_) { // there is no hall to show, and the player hears why
    Hide(go_Main);
    Hide(go_MainBack);
    PostEvent("[BACK]");
    return;
  }
  SetHeaderHelp(HeaderHelp::Guild, HeaderSubTutorial::Guild);
  // The exchange lets the first start tell the news and keeps later ones from repeating it.
  if (!std::exchange(isInitialized_, true)) StartTask(CheckUpdate(false));
}

engine::Task<> GuildTop::OnReturn(PageEvent& ev) {
  using enum GuildManager::TopUpdateFlag;
  GuildManager& guilds = Guilds();
  if (ev.page == "GuildRecruit" || ev.page == "GuildInformation" || ev.page == "GuildScoutList" ||
      ev.Has<GuildSupportListChanged>()) {
    guilds.topUpdateFlag = All;
  } else if (ev.page != "GuildOfficeWorkSupportList") {
    // Emptied before it is called, so it runs once and may set a new callback itself. A return
    // from GuildOfficeWorkSupportList leaves it waiting.
    std::exchange(returnCB_, {})();
  }
  cmp_GuildPointInfo->UpdateInfo(guilds.guildInfoDrawMode); // they may have paid there, or earned something
  // Read after the callback, so that a flag set there counts as well. Chat renews only the talk,
  // All the whole guild.
  const auto flag = std::exchange(guilds.topUpdateFlag, None);
  if (flag == Chat) cmp_GuildChat->RefleshChat(true, ChatFailure());
  if (flag == All) UpdateGuild();
  return {};
}

// Whatever of the results hasn't been told comes with the next visit.
engine::Task<> GuildTop::OnFinalize(PageEvent&) {
  Guilds().EndResult();
  return {};
}

// Only who has joined a guild or left it waits for the other hall.
void GuildTop::UpdateGuild() {
  const auto fetched = [this](const auto& reply) {
    TakeGift(*reply); // who has just joined is welcome
    const bool wasInGuild = std::exchange(isInGuild_, Guilds().isGuildJoined());
    const bool isForEvent = Guilds().IsInstantMode();
    // Which membership counts depends on the hall that is shown: the event's guild in instant
    // mode, otherwise the lasting one.
    const bool isStillThere = isForEvent ? Guilds().isJoinInstantGuild() : isInGuild_;
    if (isForEvent && !isStillThere) ShowBelt("event_deadline_caution", 0);
    if (!isStillThere || wasInGuild != isInGuild_) {
      ChooseMode();
      cmp_GuildChat->cmp_GuildStampList->ResetStampParam(); // the other hall doesn't wait for their choice
    }
    // The news isn't told here, as a page or popup may lie above the hall. OnFrame waits for a
    // free moment.
    hasNews_ = true;
    UpdateMarks();
  };
  // isInGuild_ still has the state of the last fetch here. It is renewed only in the reply, which
  // needs the old value to see the change.
  if (isInGuild_ != Guilds().isGuildJoined()) {
    Guilds().SendGetGuildParam({this, fetched}, &GuildManager::WarningCallback);
  } else {
    Guilds().RefreshGuildParam({this, fetched});
  }
  Guilds().topUpdateFlag = GuildManager::TopUpdateFlag::None;
}

// Each frame

void GuildTop::OnFrame() {
  const double now = engine::Clock::Current().RealTime();
  // What follows runs about once a second rather than in each frame.
  if (now - timeSnap_ >= 1) {
    timeSnap_ = now;
    FollowMembership();
    cmp_GuildPointInfo->UpdateAddExpButton(Guilds().guildInfoDrawMode);
    ShowByPost();
    UpdateVendingmachineRemain();
  }
  PollChat();
  // The flag stays set while something is in front or the stamps are open, so the test is simply
  // made again in the next frame.
  if (hasNews_ && IsInFront() && !cmp_GuildChat->cmp_GuildStampList->isStampOpen) {
    hasNews_ = false;
    StartTask(CheckUpdate(true));
  }
  if (IsHall()) cmp_GuildChat->CheckScroll();
  const GuildStampList& stamps = *cmp_GuildChat->cmp_GuildStampList;
  if (!stamps.isStampOpen || !isQuiet()) return;
  const auto& touches = engine::Input::Current().Touches();
  // Only a touch that begins in this frame counts, so a finger already resting on the screen
  // doesn't close the stamps.
  const auto begun = std::ranges::find(touches, engine::TouchPhase::Began, &engine::Touch::phase);
  if (begun == touches.end() || !cmp_GuildChat->IsOutChatScreen(begun->position)) return;
  cmp_GuildChat->CloseStampMenu({}); // the page isn't busy: what they touch opens
}

// Any reply may tell that they were let in or thrown out: then it is the wrong hall.
void GuildTop::FollowMembership() {
  if (isFetched_ && isInGuild_ != Guilds().isGuildJoined() && IsInFront()) UpdateGuild();
}

bool GuildTop::IsHall() const {
  return go_Main->IsActive();
}

bool GuildTop::IsInFront() {
  const PageManager& pages = *PageManager::instance();
  return pages.isQuiet() && !pages.IsOpenPopup() && !pages.IsOpenSystemContext();
}

void GuildTop::PollChat() {
  const auto* constants = ServerConstants();
  const float shortest = OutGameSettings::Current().guildSettings.ChatUpdateInterval;
  // The server may lengthen the interval but not shorten it: with 5 in the settings, 3 from the
  // server gives 5, and 10 gives 10. Without the server's constants the settings decide.
  const double interval = std::max(constants ? float(constants->guildchat_get_list_interval) : shortest, shortest);
  const double now = engine::Clock::Current().RealTime();
  if (now - chatSnap_ < interval || isAskingChat_) return;
  // Set before the tests below, so that a hidden or covered hall waits a full interval until it is
  // tested again.
  chatSnap_ = now;
  if (!IsHall() || !IsInFront() || cmp_GuildChat->isChatMaintenance()) return;
  if (cmp_GuildChat->IsUpdateChat()) StartTask(FetchChat(AutoFocusType::Auto));
}

void GuildTop::OnLateFrame() {
  // The talk's list follows the stamp list while that is moving, and isn't measured anew in other
  // frames.
  if (cmp_GuildChat->cmp_GuildStampList->IsPlayingTween()) cmp_GuildChat->UpdateChatListSize();
}
