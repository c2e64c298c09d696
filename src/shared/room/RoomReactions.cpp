/*
 * Chooses and plays what is said in the room, by whoever stands in the selected tab or by the home
 * picture. Requests go through _React, which waits for a busy stage, finds the speaker, takes a
 * line, silences the others and starts it. OnFrame counts down autoReactTimer_ and lets them speak
 * unasked; HomeManager's autoReactID says what comes next, with 0 for a usual line. reactTarget_
 * is set only for a line that holds the page busy.
 */
#include "assets/load/AssetLoader.h"
#include "engine/device/Clock.h"
#include "game/home/HomeManager.h"
#include "settings/OutGameSettings.h"
#include "shared/room/RoomChara.h"
#include "shared/room/RoomCharaManager.h"
#include "shared/room/RoomStageManager.h"
#include "shared/room/RoomTop.h"
#include "stage/model/CharaModel.h"
#include "stage/model/CharaModelAdv.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/RichText.h"

// What those in the room say.

namespace {

bool IsAtOnce(RoomCharaManager::ReactType type) {
  using enum RoomCharaManager::ReactType;
  return type == NonBlock || type == AdvInstant || type == AdvInstantAutoEnd;
}

bool KeepsBusy(RoomCharaManager::ReactType type) {
  using enum RoomCharaManager::ReactType;
  return type == Adv || type == AdvInstant || type == AdvInstantAutoEnd;
}

int32_t SelectedTab() {
  return HomeManager::isValid() ? HomeManager::instance()->selectTabIndex : 0;
}

} // namespace

// Asked for

bool RoomCharaManager::React(int32_t react_id, ReactType react_type, const RoomCharaReaction::Condistion& cond,
                             const OneWordPlayer::Message& message) {
  return _React({react_id, react_type, cond, message});
}

bool RoomCharaManager::ReactTap() {
  return _React({.id = RoomCharaReaction::ReactIDTap, .type = ReactType::NonBlock, .isCutOut = true});
}

bool RoomCharaManager::ReactFree() {
  return _React({.id = RoomCharaReaction::ReactIDAuto, .type = ReactType::NonBlock});
}

// A greeting that is still due goes first: then nothing is said now and the result is false.
bool RoomCharaManager::ReactCharaShow() {
  return HomeManager::instance()->autoReactID == 0 && ReactFree();
}

// When not automatic, a line comes at once and keeps the page busy. Otherwise a greeting that is
// due is dropped, and a usual line follows after the time for entering.
void RoomCharaManager::ReactEnterHome(bool is_auto) {
  if (!is_auto) {
    React(RoomCharaReaction::ReactIDTap);
    return;
  }
  HomeManager::instance()->autoReactID = 0;
  autoReactTimer_ = OutGameSettings::Current().room3DSettings.autoReactTimeEnterHome;
}

void RoomCharaManager::StopReact() {
  StopLines();
  // From 0, OnFrame sets the time anew, so a greeting that is due waits its full time again.
  if (HomeManager::isValid() && HomeManager::instance()->autoReactID != 0) autoReactTimer_ = 0;
}

// Whoever is new greets the player.
void RoomCharaManager::OnCharaChange() {
  HomeManager& home = *HomeManager::instance();
  if (home.selectTab() != HomeManager::Tab::Home) return;
  const RoomChara* chara = Find(home.selectTabIndex);
  // Compares who is still shown with the player's choice, so this must run before the new one
  // takes the place. An empty place counts as the same, and then the next turn passes in silence.
  const bool isSame =
      Is2D() ? home.favoriteCardID() == cardID2D_ : !chara || chara->cardID == GetCardID(home.selectTabIndex);
  home.autoReactID = isSame ? RoomCharaReaction::ReactIDSirent : RoomCharaReaction::ReactIDChange;
  autoReactTimer_ = OutGameSettings::Current().room3DSettings.autoReactTimeEnterHome;
}

bool RoomCharaManager::isActiveReact() const {
  const RoomChara* chara = Find(SelectedTab());
  return (chara && chara->oneWordPlayer->isPlaying()) || (reactionPlayer2D_ && reactionPlayer2D_->isPlaying());
}

// A line

bool RoomCharaManager::_React(const Request& request) {
  if (!RoomStageManager::isValid() || !page_) return false;
  // Only the latest request waits. For one that waits the answer is true, even if nobody can say
  // it later.
  coReserveReact_.Stop();
  if (RoomStageManager::instance()->isBusy()) {
    coReserveReact_ = StartTask(DoReserve(request));
    return true;
  }
  const Speaker speaker = FindSpeaker(request.isCutOut);
  if (!speaker.player || !speaker.reaction) return false;
  const bool isFree = request.id == RoomCharaReaction::ReactIDTap || request.id == RoomCharaReaction::ReactIDAuto;
  const auto row = isFree ? speaker.reaction->Pop(request.id == RoomCharaReaction::ReactIDTap, page_->News())
                          : speaker.reaction->Get(request.id, request.condition);
  if (!row.isValid()) { // nothing fits: whoever speaks falls silent, and no empty bubble opens
    StopLines();
    return true;
  }

  OneWordPlayer::Prms prms;
  prms.Setup(row);
  prms.isCutOutMotion = speaker.isCutOut;
  OneWordPlayer::Message message = request.message;
  if (!message.object) page_->GetCharaMessageObject(message.object, message.text);
  message.isInstant = IsAtOnce(request.type);
  // Comes before reactTarget_ is set: should the old line's end arrive after that, it would clear
  // the target of a new line by the same player.
  StopLines(message.object.Get());
  if (message.text) message.text->settings.hyphenation = false;
  const engine::Hold busy = KeepsBusy(request.type) ? page_->HoldBusy() : engine::Hold();
  reactTarget_ = busy ? speaker.player : nullptr;
  speaker.player->Play(prms, message, busy, request.type == ReactType::AdvInstantAutoEnd,
                       {this, [this](OneWordPlayer& player) {
                          if (reactTarget_.Get() == &player) reactTarget_ = nullptr;
                        }});
  // A line starts the usual wait anew, but a greeting that is due keeps its remaining time.
  if (HomeManager::instance()->autoReactID == 0) autoReactTimer_ = 0;
  return true;
}

engine::Task<> RoomCharaManager::DoReserve(Request request) {
  // A tap that had to wait is played without the cut-out. If the stage goes away meanwhile, _React
  // ends without a line.
  request.isCutOut = false;
  co_await engine::Until([] { return !RoomStageManager::isValid() || !RoomStageManager::instance()->isBusy(); });
  _React(request);
}

RoomCharaManager::Speaker RoomCharaManager::FindSpeaker(bool isCutOut) {
  if (Is2D()) {
    const auto* lines = lines2D_ ? lines2D_->GetAsset<CharaOneWordList>() : nullptr;
    if (!lines) return {};
    // Made when first needed, as the list may not have been loaded before.
    if (!reaction2D_) reaction2D_.emplace(cardID2D_, lines, true, seasons_);
    return {&*reaction2D_, reactionPlayer2D_.Get(), isCutOut};
  }
  RoomChara* chara = Find(SelectedTab());
  if (!chara || !chara->reaction) return {};
  const CharaModelAdv* adv = chara->charaModel ? chara->charaModel->adv.Get() : nullptr;
  // A tap cuts out only when there is something to cut: a silent character in a looping motion
  // takes the line the plain way.
  const bool isAtRest = !chara->oneWordPlayer->isPlaying() && (!adv || adv->isPlayingLoopAnim());
  return {&*chara->reaction, chara->oneWordPlayer.Get(), isCutOut && !isAtRest};
}

void RoomCharaManager::StopLines(const engine::SceneObject* keptMessage) {
  for (const auto& list : indexes_) {
    for (const auto& chara : list) {
      if (chara) chara->oneWordPlayer->Stop(keptMessage);
    }
  }
  if (reactionPlayer2D_) reactionPlayer2D_->Stop(keptMessage);
}

// By themselves

bool RoomCharaManager::IsTimeToReact() const {
  const PageManager& pages = *PageManager::instance();
  const bool isBusyLoading = isLoading() || AssetLoadManager::instance()->isLoading();
  const bool isAtWork = HomeManager::instance()->selectTab() == HomeManager::Tab::OfficeWork;
  return !isBusyLoading && !isAtWork && RoomStageManager::isValid() && !RoomStageManager::instance()->isBusy() &&
         pages.isQuiet() && !isActiveReact() && pages.mainContext->TopPage() == page_.Get() &&
         !(pages.skitContext && pages.skitContext->isActive());
}

// The time stands still, and isn't reset, while the page is not quiet or IsTimeToReact is false: 3
// seconds left before such a pause are 3 seconds after it.
void RoomCharaManager::OnFrame() {
  if (!page_ || !page_->isQuiet() || !HomeManager::isValid()) return;
  if (autoReactTimer_ <= 0) {
    const Room3DSettings& settings = OutGameSettings::Current().room3DSettings;
    const bool isUsual = HomeManager::instance()->autoReactID == 0;
    autoReactTimer_ = isUsual ? settings.autoReactTime : settings.autoReactTimeEnterHome;
  }
  if (!IsTimeToReact()) return;
  autoReactTimer_ -= engine::Clock::Current().FrameTime();
  if (autoReactTimer_ <= 0) OnAutoReactTime();
}

void RoomCharaManager::OnAutoReactTime() {
  // Taken out at once, so a greeting comes one time and the turn after it is usual again.
  // ReactIDSirent uses up its turn without a line.
  const int32_t id = std::exchange(HomeManager::instance()->autoReactID, 0);
  autoReactTimer_ = 0;
  if (id == RoomCharaReaction::ReactIDSirent) return;
  _React({.id = id == 0 ? int32_t(RoomCharaReaction::ReactIDAuto) : id, .type = ReactType::NonBlock});
}

// As a picture

bool RoomCharaManager::Is2D() const {
  return HomeManager::isValid() && HomeManager::instance()->selectTab() == HomeManager::Tab::Home &&
         RoomTop::isHome2DProtoMode() && page_ && page_->isShow2DCharaImage;
}

void RoomCharaManager::LoadReact2D(AssetLoader& loader, int32_t card_id) {
  if (card_id == cardID2D_) return;
  if (lines2D_) loader.ReleaseAssetLoadObject(lines2D_);
  StopReact();
  // It was built from the former card's list. FindSpeaker makes a new one when the new list has
  // come; until then the picture has no speaker.
  reaction2D_.reset();
  cardID2D_ = card_id;
  lines2D_ = RoomChara::LoadListFromCardID(loader, card_id);
}
