/*
 * Runs the room where players wait for a co-op battle: it finds the quest, shows who is there,
 * lets the host open the room, and ends with the start or with leaving. OnPretreat loads,
 * OnInitialize sets up once, and Fill does what a reload must do again. Taps come through OnEvent,
 * the server's messages through callbacks and the OnRecv methods. Flags settle what happens when
 * these cross: isStartGame_ and isForceStartRequested_ for the start, isLeaving_ for the way out,
 * hasAsked_ for an open question.
 */
#include "pages/quests/QuestMultiRoom.h"

#include <algorithm>
#include <cmath>

#include "battle/net/CoopRooms.h"
#include "battle/net/InGameActionsvClient.h"
#include "battle/net/InGameMultiHandler.h"
#include "battle/net/InGameUserHandler.h"
#include "battle/net/MatchingManager.h"
#include "battle/state/InGameCard.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameManager.h"
#include "battle/state/InGamePlayerGame.h"
#include "data/tables/TextTables.h"
#include "engine/device/Clock.h"
#include "engine/device/Device.h"
#include "engine/tasks/Answer.h"
#include "engine/text/Numbers.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildManager.h"
#include "game/quests/AutoManager.h"
#include "game/quests/CoopManager.h"
#include "game/session/GameManager.h"
#include "game/story/StoryManager.h"
#include "pages/quests/ListedProfile.h"
#include "pages/quests/QuestMultiRoom3DManager.h"
#include "records/SvErr.h"
#include "shared/dialogs/CommonEnemyDetail.h"
#include "shared/menus/Header.h"
#include "shared/quests/AutoBlocker.h"
#include "shared/quests/QuestInfoCommon.h"
#include "shared/quests/QuestMultPlayerInfoListItem.h"
#include "shared/quests/StampBalloon.h"
#include "shared/quests/StampSlideMenu.h"
#include "shared/story/AdventureTop.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UISystemManager.h"
#include "ui/widgets/ButtonEx.h"

using Lines = std::vector<std::string>;

COMPONENT_FIELDS(QuestMultiRoom, questInfoCommon, go_BtnStart, go_BtnStartDisable, go_HostOptions, btn_BtnSetting,
                 go_BtnSettingDisable, txt_RoomNum, stamp_StampSideMenu, go_StampBlocker, go_EnableEasyMatch,
                 txt_EnableEasyMatchText, countdown, txt_WaitASec, playerInfoArray, cmp_QuestMultiRoom3DManager,
                 img_Logo, coopLogoSprite, eventFloodCoopLogoSprite)

namespace {

CoopMember MemberOf(const InGamePlayer& player) {
  CoopMember member{.userid = player.userid(),
                    .name = player.name(),
                    .rank = player.cache.rank,
                    .profileCardId = player.cache.profile_cardid,
                    .titles = {}};
  for (const InGameCard* card : player.cards) member.power += card->cache.power;
  for (const auto& title : player.cache.select_user_titles) {
    member.titles.emplace_back(title.user_titleid, title.user_title_param);
  }
  return member;
}

// Works from the coop id alone, so it has an answer even when FindCoop found no info.
WorkerType ChosenType() {
  const CoopType type = CoopManager::ParseCoopId(CoopManager::coopId()).type;
  const bool isFlood = type == CoopType::EventFlood || type == CoopType::EventFloodInfinity;
  return isFlood ? WorkerType::EventFloodCoop : WorkerType::Coop;
}

void SetSection(GameManager::IngameSection section) {
  if (GameManager::isValid()) GameManager::instance()->ingameSection = section;
}

bool IsRepeating() {
  return AutoManager::isValid() && AutoManager::instance()->isEnabledAuto();
}

void CloseIfOpen(PageBase* page, std::string_view event) {
  if (page) page->PostEvent(event);
}

} // namespace

// Null as long as the battle, its client or the handler is missing, so callers check it each time.
// It belongs to the client and is fetched anew instead of being kept.
InGameMultiHandler* QuestMultiRoom::Handler() {
  const auto battle = InGameManager::isValid() ? InGameManager::instance().Get() : nullptr;
  return battle && battle->actionsvClient ? battle->actionsvClient->ownMultiHandler.get() : nullptr;
}

bool QuestMultiRoom::IsStarting() const {
  const auto* battle = InGameManager::isValid() ? InGameManager::instance().Get() : nullptr;
  // A missing battle or game still counts as waiting; a game does so until its state is past
  // Match.
  const bool isWaiting = !battle || !battle->playerGame || battle->playerGame->gameState <= GameState::Match;
  return isStartGame_ || isForceStartRequested_ || !isWaiting;
}

// Its life

engine::Task<> QuestMultiRoom::OnPretreat(PageEvent&) {
  // Stays set until Fill is through, both on opening and on a reload.
  isLoading = true;
  SetSection(GameManager::IngameSection::MultiRoom);
  co_await FindCoop();
  co_await cmp_QuestMultiRoom3DManager->OnPretreat();
}

// Who comes back to a room, or plays there again, hasn't chosen the quest here.
engine::Task<> QuestMultiRoom::FindCoop() {
  CoopManager& coops = *CoopManager::instance();
  const int32_t coopid = CoopManager::coopId();
  if (CoopManager::currentCoopInfo() || coopid == 0) co_return;
  // Both callbacks close this answer, so the wait ends on a failure too. The list is then searched
  // as it stands, and an id that isn't in it leaves the info unset.
  const engine::Answer<bool> answered;
  coops.ReceiveCoopList({this, [answer = answered.Closer()](const auto&) { answer(); }},
                        {this, [this, answer = answered.Closer()](int64_t code, const std::string& text) {
                           answer();
                           CommonWarningCallback(code, text);
                         }});
  co_await answered;
  const auto found = std::ranges::find(coops.recvCoopInfoList, coopid, &proto::CoopInfo::coopid);
  if (found == coops.recvCoopInfoList.end()) co_return;
  // A copy, which stays valid whatever becomes of the list.
  StoryManager::instance()->coopToPlay().info = std::make_shared<proto::CoopInfo>(*found);
}

engine::Task<> QuestMultiRoom::OnInitialize(PageEvent& ev) {
  // Without this response the number stays as it was. Fill hides it, parent object included, while
  // it is 0.
  if (ev.Has<proto::RoomSvForkResponse>()) number_ = ev.Take<proto::RoomSvForkResponse>().number;
  if (Header* header = Header::Instance()) header->ShowHeader(false, false);
  stamp_StampSideMenu->onToggleMenu = {this, [this](bool isOpen) { Show(go_StampBlocker, isOpen); }};
  if (IsRepeating()) AutoBlocker::Raise(stamp_StampSideMenu);
  constexpr size_t other = 2; // the third place looks different while it is free
  for (size_t i = 0; i < playerInfoArray.size(); i++) {
    const auto& place = playerInfoArray[i]->view().cmp_QuestMultiEmpty;
    using enum QuestMultiEmpty::BackgroundColor;
    if (place) place->SetBackgroundColor(i == other ? Color2 : Color1);
  }
  Fill();
  return {};
}

engine::Task<> QuestMultiRoom::OnFinalize(PageEvent& ev) {
  SetSection(GameManager::IngameSection::None);
  const bool isGoingHome = ev.name == "MultiRoomToHome" || ev.name == "ToHomeTop";
  if (Header* header = isGoingHome ? Header::Instance() : nullptr) header->ShowHeader(true, true);
  co_await cmp_QuestMultiRoom3DManager->OnFinalize();
}

void QuestMultiRoom::OnRectSizeChanged() {
  cmp_QuestMultiRoom3DManager->PlaceCamera();
}

void QuestMultiRoom::Fill() {
  const BattleJoinType mode = CoopManager::chosen().mode;
  if (InGameManager::isValid()) {
    // Connected before the list is drawn: those already there are drawn just below, and those who
    // come later through this callback.
    InGameManager::instance()->onRecvPopPlayer = {this, &QuestMultiRoom::UpdatePlayerList};
  }
  UpdatePlayerList();
  if (const auto chosen = CoopManager::currentCoopInfo()) {
    if (questInfoCommon) questInfoCommon->UpdateDisplay(*chosen);
    const bool isFlood = ChosenType() == WorkerType::EventFloodCoop;
    img_Logo->SetSprite((isFlood ? eventFloodCoopLogoSprite : coopLogoSprite).Get());
  }
  const bool isHost = mode == BattleJoinType::Create;
  const bool hasGuild = GuildManager::isValid() && GuildManager::instance()->isGuildJoined();
  // Matching goes first. A host without a guild gets no notice, nor does anyone in another mode.
  ShowNotice(mode == BattleJoinType::Matching ? Notice::EasyMatching
             : isHost && hasGuild             ? Notice::RescueGuild
                                              : Notice::None);
  InGameMultiHandler* handler = Handler();
  if (handler) handler->SetOnRecvPermitMatching({this, &QuestMultiRoom::OnRecvPermitMatching});
  // With Reserve the button is missing until OnRecvPermitMatching shows it. The cover shown next
  // lies on it in every mode until the server allows a forced start.
  Show(go_BtnStart, mode != BattleJoinType::Reserve);
  Show(go_BtnStartDisable);
  Show(go_HostOptions, isHost);
  Hide(countdown);
  SetText(txt_RoomNum, number_ == 0 ? "" : std::to_string(number_));
  txt_RoomNum->Object().Parent()->SetActive(number_ != 0);
  // Connected after the cover is shown, so that permission which comes from here on isn't covered
  // again.
  if (handler) handler->SetOnRecvForceStartPropriety({this, &QuestMultiRoom::OnRecvForceStartPropriety});
  isLoading = false;
}

// The first room wouldn't have the player; this is another one.
void QuestMultiRoom::ReloadRoom(const proto::RoomSvForkResponse& room) {
  // Ends a reload that is still going on, so that two don't fill the same page.
  reload_.Stop();
  reload_ = StartTask(DoReload(room.number));
}

engine::Task<> QuestMultiRoom::DoReload(int32_t number) {
  UISystemManager& screen = *UISystemManager::instance();
  isLoading = true;
  // The wait is needed only when this reload covers the screen itself; otherwise the room can
  // change at once.
  if (!screen.isFadeOut()) {
    screen.FadeOut(false);
    co_await engine::Seconds(0.3f);
  }
  number_ = number;
  // Leaving the former room may have set this. Left true, it would swallow the player's yes in
  // AskToLeave and the server's message in OnRecvForceLeave.
  isLeaving_ = false;
  cmp_QuestMultiRoom3DManager->OnReload();
  co_await FindCoop();
  Fill();
  screen.FadeIn(); // whoever covered it
}

// Members

// Everybody keeps their place; who comes takes the first free one, and the player is served first.
void QuestMultiRoom::UpdatePlayerList() {
  if (!InGameManager::isValid() || !InGameManager::instance()->entities) return;
  std::vector<const InGamePlayer*> players;
  for (const InGamePlayer* player : InGameManager::instance()->entities->players) {
    if (player->side() == GameSide::A && player->isPopped()) players.push_back(player);
  }
  // False sorts before true, so the player comes first and the others follow by objid. With 7, 3
  // and 5, where 5 is the player, the order is 5, 3, 7.
  std::ranges::stable_sort(players, {},
                           [](const InGamePlayer* player) { return std::pair(!player->isSelf(), player->objid()); });
  const auto isShown = [this](const InGamePlayer* player) {
    return std::ranges::any_of(playerInfoArray,
                               [&](const auto& row) { return row->view().userid() == player->userid(); });
  };
  // Whoever has gone is cleared first, so that their place is already free for the second loop.
  for (const auto& row : playerInfoArray) {
    const bool isThere = std::ranges::count(players, row->view().userid(), &InGamePlayer::userid) > 0;
    if (!isThere) row->view().SetEmpty();
  }
  // The rows are looked through anew for each free place, so somebody placed one step earlier
  // isn't placed twice; this needs SetPlayer to give the row its new userid. With A, a free place
  // and C, a new D takes the middle.
  for (const auto& row : playerInfoArray) {
    if (row->view().userid() != 0) continue;
    const auto next = std::ranges::find_if_not(players, isShown);
    if (next != players.end()) row->view().SetPlayer(MemberOf(**next));
  }
  cmp_QuestMultiRoom3DManager->OnUpdatePlayer(players);
}

bool QuestMultiRoom::ShowStamp(const PageEvent& ev) {
  // The stamp's number follows the prefix in the event's name. If it can't be read, or the user
  // isn't in the battle, no row plays a stamp, yet the event counts as handled.
  const auto stampId = engine::ParseInt(std::string_view(ev.name).substr(StampSlideMenu::EventName.size()));
  InGamePlayer* player =
      InGameManager::isValid() ? InGameManager::instance()->entities->GetPlayersFromUserid(ev.id) : nullptr;
  for (const auto& row : playerInfoArray) {
    if (!stampId || !player || row->view().userid() != ev.id) continue;
    const auto& balloons = row->view().cmp_StampBalloonPool;
    if (balloons) balloons->SetPlayerName(player->name(), player->GetPlayerNameColor());
    row->view().PlayStamp(int32_t(*stampId));
  }
  return true;
}

// Setting out

void QuestMultiRoom::ShowNotice(Notice notice) {
  SetVisibleMiniMessage(notice != Notice::None);
  SetText(txt_EnableEasyMatchText, Words("room_mini_message", notice));
}

void QuestMultiRoom::SetVisibleMiniMessage(bool isVisible) {
  Show(go_EnableEasyMatch, isVisible);
}

void QuestMultiRoom::OnRecvForceStartPropriety(bool isPossible) {
  isForceStartEnabled_ = isPossible;
  Show(go_BtnStartDisable, !isPossible);
  // A request falls with the permission. Otherwise IsStarting would stay true and block both
  // leaving and another start.
  if (!isPossible) isForceStartRequested_ = false;
  const bool isWanted = IsRepeating() && AutoManager::instance()->autoData->forceStart;
  // Posted as an event, so the automatic start passes the same checks in StartNow as a tap.
  if (isPossible && isWanted) PostEvent("Start");
}

void QuestMultiRoom::OnRecvPermitMatching() {
  // From here on the room counts as open: StartNow and AskToLeave choose their words by this, and
  // OpenToAll keeps its cover.
  isEasyMatchEnabled_ = true;
  ShowNotice(Notice::EasyMatching);
  Show(go_BtnStart);
}

void QuestMultiRoom::RequestForceStart() {
  InGameMultiHandler* handler = Handler();
  if (isStartGame_ || !isForceStartEnabled_ || !handler) return;
  AutoManager::CloseAutoCoopCancel();
  handler->SendForceStart();
  // Makes IsStarting true at once, before the server has answered, so that no second request and
  // no leaving can cross this one.
  isForceStartRequested_ = true;
}

void QuestMultiRoom::StartNow() {
  if (IsStarting() || hasAsked_) return;
  if (!isForceStartEnabled_) {
    const BattleJoinType mode = CoopManager::chosen().mode;
    // Too early for a start: an open room gets text 1, a host's closed room text 2, and any other
    // mode nothing.
    const bool isOpen = mode == BattleJoinType::Matching || isEasyMatchEnabled_;
    if (isOpen || mode == BattleJoinType::Create) ShowBelt("room_start_warn", isOpen ? 1 : 2);
    return;
  }
  // A userid of 0 marks a free place. With one left the player is asked first, unless battles
  // repeat by themselves.
  const bool isFull = std::ranges::none_of(playerInfoArray, [](const auto& row) { return row->view().userid() == 0; });
  if (isFull || IsRepeating()) {
    RequestForceStart();
  } else {
    const std::string_view group = "quest_multi_warning";
    hasAsked_ = true;
    PageManager::instance()->OpenSystemYesNo(Lines{Words(group, 0), Words(group, 1), Words(group, 2)},
                                             {this,
                                              [this](bool isYes) {
                                                hasAsked_ = false;
                                                if (isYes) RequestForceStart();
                                              }},
                                             Words(group, 4));
  }
}

void QuestMultiRoom::OpenToAll() {
  if (IsStarting()) return;
  // The cover lies there while a request is under way and after the room was opened, so both cases
  // end with this warning.
  if (go_BtnSettingDisable->IsActiveSelf()) return ShowBelt("room_setting_warn", 1);
  const auto permit = [this](bool isYes) {
    InGameMultiHandler* handler = Handler();
    if (!isYes || !handler) return;
    btn_BtnSetting->SetInteractable(false);
    Show(go_BtnSettingDisable);
    // Until the answer is there, or the line was lost before it came.
    const engine::Hold asking([room = engine::Ref<QuestMultiRoom>(this)] {
      // The room may be gone when the hold ends, hence the Ref. After the start OnStartGame has
      // already put these buttons away, and they mustn't come back.
      if (!room || room->isStartGame_) return;
      if (room->btn_BtnSetting) room->btn_BtnSetting->SetInteractable(true);
      // Once matching is permitted the cover stays, and another tap only warns. After an error it
      // goes, and the host can try again.
      Show(room->go_BtnSettingDisable, room->isEasyMatchEnabled_);
    });
    // The reply's callback keeps a copy of the hold, which therefore outlasts this function and
    // ends when the callback is dropped.
    handler->SendPermitMatching(true, {this, [this, asking](int32_t code) {
                                         if (code == 0) OnRecvPermitMatching();
                                       }});
  };
  PageManager::instance()->OpenSystemRichYesNo(
      Lines{Words("room_setting", 2), Words("room_setting", 3), Words("common", 3)}, {this, permit},
      Words("room_setting", 1));
}

void QuestMultiRoom::OnStartGame(float seconds) {
  // Set before the dialogs close, so that a late yes from one of them can neither leave the room
  // nor ask for a start.
  isStartGame_ = true;
  CloseAll();
  AutoManager::CloseAutoCoopCancel();
  SetVisibleMiniMessage(false);
  for (const auto& row : playerInfoArray) row->view().SetActiveUserProfileButton(false);
  Hide(go_BtnSettingDisable);
  SetUsable(btn_BtnSetting, false);
  countDown_ = StartTask(DoCountDown(seconds));
}

engine::Task<> QuestMultiRoom::DoCountDown(float seconds) {
  Show(countdown);
  for (float left = seconds; left > 0; left -= engine::Clock::Current().FrameTime()) {
    if (AdventureTop::IsPlaying()) AdventureTop::Interruption(); // what explains this page would go on above the battle
    // The fraction is cut off and one added: 2.4 seconds left read as 3, and 0.2 as 1, so 0 isn't
    // shown.
    SetText(txt_WaitASec, GetString("MESSAGE1", std::to_string(int32_t(left) + 1)));
    co_await engine::NextFrame();
  }
  Hide(countdown);
}

// Going

void QuestMultiRoom::AskToLeave(PageEvent& ev) {
  // The name is taken out and left empty. The old one tells the back key, for which the sound is
  // played here, from [BACK].
  const bool isKey = std::exchange(ev.name, "") == "BACK_KEY";
  if (IsStarting() || hasAsked_) return;
  if (isKey) PageManager::PlayCancelSound();
  // Closed means created by the player and not opened for matching; it picks text 3 instead of 2.
  const bool isClosed = CoopManager::chosen().mode == BattleJoinType::Create && !isEasyMatchEnabled_;
  hasAsked_ = true;
  const auto answer = [this](bool isYes) {
    hasAsked_ = false;
    // Checked again, because the start may have come while the question was open. The exchange
    // stands last, so that a no or a start leaves isLeaving_ untouched.
    if (!isYes || IsStarting() || std::exchange(isLeaving_, true)) return;
    Leave({this, [this](bool hasLeft) {
             if (!hasLeft) return void(isLeaving_ = false); // it begins
             PageManager::mainHistory().Pop();
             StoryManager::instance()->toPlay().OpenTeam();
           }});
  };
  PageManager::instance()->OpenSystemYesNo(Words("room_leave_confirm", isClosed ? 3 : 2), {this, answer},
                                           Words("room_leave_confirm", 1));
}

void QuestMultiRoom::Leave(const engine::Callback<void(bool hasLeft)>& cb) {
  StartTask(DoLeave(cb));
}

// Whoever has left goes, whatever the servers answer, and nobody waits for them for long.
engine::Task<> QuestMultiRoom::DoLeave(engine::Callback<void(bool hasLeft)> cb) {
  constexpr double patience = 5;
  const engine::Hold busy = HoldBusy();
  if (!InGameManager::isValid()) co_return cb(true);
  // Shared with the callback, because a reply can still come after the wait has run out and this
  // coroutine is done.
  const auto code = std::make_shared<std::optional<int32_t>>();
  const auto& client = InGameManager::instance()->actionsvClient;
  const auto onAnswer = [code](const ActionsvUserMsgPackGen::LeaveRes& answer) { *code = answer.res.code; };
  // One deadline serves both waits: if the first takes 4 seconds, 1 is left for the second.
  const double end = engine::Clock::Current().RealTime() + patience;
  const auto isLate = [end] { return engine::Clock::Current().RealTime() > end; };
  // If the request can't be sent there is nothing to wait for, and the code stays empty.
  if (client && client->ownUserHandler && client->ownUserHandler->SendLeave({this, onAnswer})) {
    co_await engine::Until([code, isLate] { return code->has_value() || isLate(); });
  }
  // The battle has begun, so it isn't destroyed and the caller hears false. An empty code never
  // equals this one, so a missing reply counts as having left.
  if (*code == int32_t(SvErr::ActionsvRoomLeaveStarted)) co_return cb(false);
  const auto isOver = std::make_shared<bool>(false);
  MatchingManager::instance()->RoomFinish({this, [isOver](MatchingManager::Finished) { *isOver = true; }},
                                          {this, [isOver](int64_t, const std::string&) { *isOver = true; }});
  co_await engine::Until([isOver, isLate] { return *isOver || isLate(); });
  // This comes after both waits and before the callback, which may open other pages. The client
  // above refers into this manager and can't be used any more.
  InGameManager::Destroy();
  BattleJoinType& mode = StoryManager::instance()->coopToPlay().mode;
  if (mode != BattleJoinType::Reserve) mode = BattleJoinType::None; // a start that is under way ends
  cb(true);
}

// The server says it again to whoever is still there. Who is on their way out needn't hear it.
void QuestMultiRoom::OnRecvForceLeave(int32_t code) {
  if (std::exchange(isLeaving_, true)) return;
  CloseAll();
  const bool isTimeOver = code == int32_t(SvErr::ActionsvForceLeaveStartLimitTimeOver);
  const bool isHostGone = code == int32_t(SvErr::ActionsvForceLeaveHostBreak);
  const std::string text = isTimeOver   ? Words("room_broken", 2)
                           : isHostGone ? Words("room_broken", 1)
                                        : Words("room_broken", 100, code);
  const engine::Callback<void()> goOn(this, [this, isTimeOver] {
    // Every other reason ends at CancelRetry. When the time is over, the repeating is cleared as
    // well and the player goes home.
    if (!isTimeOver) return CoopRooms::CancelRetry(ChosenType());
    AutoManager::instance()->Clear();
    PostEvent("ToHomeTop");
  });
  // Unlike AskToLeave, this ignores what Leave reports: the message opens either way, and
  // isLeaving_ stays set.
  Leave({this, [text, goOn](bool) { PageManager::instance()->OpenSystemMessage(text, goOn); }});
}

void QuestMultiRoom::OnJoin2Error() {
  CoopRooms::CancelRetry(ChosenType());
}

void QuestMultiRoom::DebugLeaveOnStart() {
  Leave({});
}

void QuestMultiRoom::CloseWarningDialog() {
  CloseIfOpen(PageManager::instance()->systemContext->FindPage("SystemYesNo"), "[NO]");
}

void QuestMultiRoom::CloseAll() {
  PageManager& pages = *PageManager::instance();
  // The question is closed only if this room has asked one. Resetting the flag here lets a new one
  // be asked, whether or not the closed one still answers.
  if (std::exchange(hasAsked_, false)) CloseIfOpen(pages.systemContext->FindPage("SystemYesNo"), "[BACK]");
  CloseIfOpen(pages.mainContext->FindPage("ProfileOther"), "[BACK]");
  CloseIfOpen(pages.systemContext->FindPage<CommonEnemyDetail>(), "[CLOSE]");
  CloseIfOpen(pages.systemContext->FindPage("SystemRichYesNo"), "[CLOSE]");
}

void QuestMultiRoom::CopyNumber() {
  engine::Device::Current().SetClipboard(txt_RoomNum->GetText());
}

void QuestMultiRoom::OpenEnemyDetail(PageEvent& ev) {
  CommonEnemyDetail::OpenEnemyDetail(ev);
}

bool QuestMultiRoom::OnEvent(PageEvent& ev) {
  static const PageActions<QuestMultiRoom> actions{
      {"[BACK]", &QuestMultiRoom::AskToLeave},   {"BACK_KEY", &QuestMultiRoom::AskToLeave},
      {"Copy", &QuestMultiRoom::CopyNumber},     {"Start", &QuestMultiRoom::StartNow},
      {"ToSetting", &QuestMultiRoom::OpenToAll}, {"OpenEnemyDetail", &QuestMultiRoom::OpenEnemyDetail}};
  // The room's own actions go first, then the stamp menu. Only a stamp event that both leave alone
  // reaches ShowStamp.
  if (actions.Run(*this, ev) || StampSlideMenu::OnEvent(ev)) return true;
  if (ev.name.starts_with(StampSlideMenu::EventName)) return ShowStamp(ev);
  if (ev.name == "ToUserProfile") {
    // The check is handed along too, so that it can be made again after this moment, when the
    // start may have come.
    if (!IsStarting()) OpenListedProfile(*this, ev.id, {this, [this] { return IsStarting(); }});
    return true;
  }
  return Page::OnEvent(ev);
}
