/*
 * Takes a notice through two motions: Start sets the texts and plays the entrance, whose end plays
 * the exit, whose end hides the tag and calls back. The motions are the tween groups of the object
 * in the order they are found. One that is missing or doesn't get under way is passed over, so the
 * chain still reaches its end.
 */
#include "shared/dialogs/CommonNoticeTag.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "game/events/RaidManager.h"
#include "ui/Widgets.h"
#include "ui/text/TextEx.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(CommonNoticeTag, txt_Title, txt_Body, txt_Sub, go_Sub, btn_Base)

namespace {

// A group without anything that ends would never answer.
void PlayOrPass(TweenGroup* group, const CommonNoticeTag::Done& next) {
  if (group) group->PlayTweens(next);
  if (!group || !group->isUnderWay()) next();
}

} // namespace

void CommonNoticeTag::OnCreated() {
  const auto groups = Object().GetAll<TweenGroup>();
  twn_CommonNoticeTags_.assign(groups.begin(), groups.end());
}

TweenGroup* CommonNoticeTag::Group(Motion motion) const {
  // With a single group the index of Exit, 1, is out of range and gives null: the tag then leaves
  // as soon as it has arrived.
  return motion < twn_CommonNoticeTags_.size() ? twn_CommonNoticeTags_[motion].Get() : nullptr;
}

// Notices

void CommonNoticeTag::Play(const std::string& title, const std::string& body, const std::string& sub,
                           const std::string& eventName, int32_t eventId, const Done& on_complete) {
  Start(title, body, sub, eventName, eventId, on_complete);
}

void CommonNoticeTag::Play(const std::string& body, const Done& on_complete) {
  const auto* raids = RaidManager::instance().Get();
  // One less than the new raids: three give 2 others, while one or none leaves the sub text empty.
  const int32_t others = raids ? static_cast<int32_t>(raids->newOtherRaidInfo.size()) - 1 : 0;
  Start(Words("event_raid_notice", 3), body, others > 0 ? Words("mission_notice", 2, others) : "", "", 0, on_complete);
}

void CommonNoticeTag::PlayArena(const Done& on_complete) {
  Start(Words("arena_notice", 1), Words("arena_notice", 2), "", "", 0, on_complete);
}

void CommonNoticeTag::PlayArenaTrinity(const Done& on_complete) {
  Start(Words("arena_trinity_notice", 1), Words("arena_trinity_notice", 2), "", "", 0, on_complete);
}

void CommonNoticeTag::Start(const std::string& title, const std::string& body, const std::string& sub,
                            const std::string& eventName, int32_t eventId, const Done& on_complete) {
  // Written for every notice, also when empty, so a tap can't lead to where the former notice
  // pointed.
  if (btn_Base) {
    btn_Base->clickEventName = eventName;
    btn_Base->clickEventID = eventId;
  }
  Object().SetActive(true);
  if (TweenGroup* exit = Group(Exit)) exit->StopTweens(); // the end of the former notice would hide this one
  SetText(txt_Title, title);
  SetText(txt_Body, body);
  SetSubText(sub);
  // Stored before the entrance starts: without any motion the chain runs to Leave within this call
  // and needs it. The tag keeps a single callback, that of the latest notice.
  on_complete_ = on_complete;
  PlayOrPass(Group(Entrance), {this, &CommonNoticeTag::PlayExit});
}

void CommonNoticeTag::PlayExit() {
  PlayOrPass(Group(Exit), {this, &CommonNoticeTag::Leave});
}

void CommonNoticeTag::Leave() {
  Object().SetActive(false); // unseen, its button would still take touches
  // Called after hiding, since it may start the next notice, which makes the tag active again.
  on_complete_();
}

void CommonNoticeTag::SetSubText(const std::string& text) {
  Show(go_Sub, !text.empty());
  SetText(txt_Sub, text);
}

// Its end

bool CommonNoticeTag::isPlaying() const {
  return std::ranges::any_of(twn_CommonNoticeTags_, [](const auto& group) { return group && group->isPlaying(); });
}

void CommonNoticeTag::Skip(bool immediately) {
  TweenGroup* entrance = Group(Entrance);
  TweenGroup* exit = Group(Exit);
  // Without a notice under way, or without tweens in the exit, there is nothing to shorten.
  if (!isPlaying() || !exit || exit->tweenArray.empty()) return;
  if (immediately) {
    // Still arriving: the entrance is reset and the exit begun, so that there is an exit to
    // finish.
    if (!exit->isPlaying()) {
      if (entrance) entrance->ResetTweens();
      PlayExit();
    }
    return exit->FinishImmediate(false);
  }
  const TweenAction& rest = exit->tweenArray.front();
  // If 1 second of a delay of 3 has passed, it moves on by 2 and the way out begins. During the
  // entrance, or after the delay, nothing changes.
  if (exit->isPlaying() && rest.isDelayTime()) exit->Advance(rest.delay - rest.time());
}
