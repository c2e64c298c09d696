/*
 * Keeps the favourite and lets it speak, and holds the choice of who stands at the tabs and lives
 * at home. Initialize restores the saved place, creates the loader and selects the favourite,
 * which loads its lines and, where its card has another's voice, those of that character too.
 * GetReaction picks from these; PlayVoice starts a sound and a task that waits for its end. The
 * choices exist twice, as Local and as Edit, and are filled from the player's status when first
 * read or when reset.
 */
#include "game/home/HomeManager.h"

#include "assets/load/AssetLoader.h"
#include "cards/CardManager.h"
#include "cards/CardUtility.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/ShopTables.h"
#include "data/time/SvTime.h"
#include "game/home/UserManager.h"
#include "records/player/Items.h"
#include "records/player/User.h"
#include "settings/OutGameSettings.h"
#include "sound/SoundManagerEx.h"
#include "stage/effect/EffectManager.h"
#include "ui/navigation/PageManager.h"

// Who lives at home. HomeEvents.cpp has the lists of events, HomeFavorites.cpp whom and what the player can choose.

namespace {

constexpr std::string_view favoriteKey = "private_chara_index", campaignBadgeKey = "isCampaignBadgeKey";

} // namespace

// The page of home

HomeManager::IHomeTop* HomeManager::homeTop() {
  const auto pages = PageManager::instance();
  // Null also while there is no PageManager or no main context.
  return pages && pages->mainContext ? pages->mainContext->FindPage<IHomeTop>() : nullptr;
}

void HomeManager::AgainGetHome() {
  if (IHomeTop* top = homeTop()) top->AgainGetHome();
}

int32_t HomeManager::ToMissionDestinationEventIdFromMissionItemContentParam(std::string_view param) {
  constexpr std::string_view places[] = {"Story", "Character", "Home", "Quest", "OfficeWork", "CharaFav", "Gift"};
  const auto found = std::ranges::find(places, param);
  // The place in the list plus one: "Home" is at 2 and gives 3, "Gift" gives 7. The first five
  // stand in the order of Tab, so the order mustn't change alone.
  return found != std::end(places) ? int32_t(found - places) + 1 : 0;
}

void HomeManager::Initialize() {
  favoriteIndex = PlayerPrefsWrapper::GetInt(favoriteKey);
  // Needed before SetCharacterIndex below, because LoadReactions does nothing without a loader.
  if (!loader_) loader_ = &Object().Add<AssetLoader>();
  if (EffectManager::isValid()) {
    const PrivateSetting& settings = OutGameSettings::Current().privates;
    EffectManager::instance()->LoadAhead(settings.ApponitmentEffect);
    EffectManager::instance()->LoadAhead(settings.ApponitmentLateEffect);
  }
  SetCharacterIndex(favoriteIndex);
}

void HomeManager::ReleaseHomeTop() {
  charaReactionData_.Clear();
  engine::Destroy(loader_.Get());
  loader_ = nullptr;
}

void HomeManager::OnTeardown() {
  ComponentSingleton::OnTeardown();
  voiceTask_.Stop();
}

bool HomeManager::isCampaignBadge() {
  // The badge shows until SetIsCampaignBadge has stored false, as the default is 1.
  return PlayerPrefsWrapper::GetInt(campaignBadgeKey, 1) == 1;
}

void HomeManager::SetIsCampaignBadge(bool isShown) {
  PlayerPrefsWrapper::SetInt(campaignBadgeKey, isShown);
}

// The first pass of its kind decides; one without an end lasts.
bool HomeManager::IsExpiredSeasonPass(SeasonPassType passType) {
  if (!DiffResultDataManagerGen::isValid()) return true;
  for (const auto& item : DiffResultDataManagerGen::Current().user_purchase_item()) {
    const auto row = PurchaseItemContainer::Find(item->purchase_itemid);
    // Purchases without a row in the table or with a pass of another kind don't decide anything.
    if (!row || row->seasonPassType != passType) continue;
    return !item->limit_time.empty() && !SvTime::Available(item->limit_time[0]);
  }
  return true;
}

// The favourite

int32_t HomeManager::favoriteCharaID() const {
  // 0 when there is no UserManager; IsThere likewise takes 0 as an empty place.
  return UserManager::isValid() ? UserManager::instance()->GetFavoriteCharaId(favoriteIndex) : 0;
}

int32_t HomeManager::favoriteCardID() const {
  return UserManager::isValid() ? UserManager::instance()->GetFavoriteCardId(favoriteIndex) : 0;
}

bool HomeManager::IsThere(int32_t favorite) const {
  return UserManager::isValid() && UserManager::instance()->GetFavoriteCharaId(favorite) != 0;
}

void HomeManager::SetCharacterIndex(int32_t index) {
  // An empty place leaves the favourite where it is. If that place is empty too, the next one with
  // somebody is sought; StepFavorite calls back only with a place that is taken, so this doesn't
  // go round in circles.
  if (!IsThere(index)) index = favoriteIndex;
  if (!IsThere(index)) return IncFavoriteIndex();
  favoriteIndex = index;
  PlayerPrefsWrapper::SetInt(favoriteKey, index);
  LoadReactions();
}

// Places where nobody lives are passed over.
void HomeManager::StepFavorite(int32_t step) {
  constexpr int32_t places = std::tuple_size_v<HomeCharas>;
  for (int32_t i = 1; i <= places; i++) {
    // The remainder of a negative number is negative in C++, hence the second one: from 0 with
    // step -1 it is -1, plus 5 is 4. The fifth step comes back to the start, so a favourite who
    // lives alone is chosen again. If all places are empty nothing changes.
    const int32_t index = ((favoriteIndex + step * i) % places + places) % places;
    if (IsThere(index)) return SetCharacterIndex(index);
  }
}

void HomeManager::CheckFavoriteIndex() {
  constexpr int32_t places = std::tuple_size_v<HomeCharas>;
  const int32_t before = favoriteIndex;
  // Looks downwards from the current place first, then upwards: if 3 is empty it tries 2, 1, 0 and
  // then 4. Only the index changes here; saving it and loading the lines are up to
  // SetCharacterIndex.
  for (int32_t i = before; i >= 0; i--) {
    if (IsThere(i)) return void(favoriteIndex = i);
  }
  for (int32_t i = before + 1; i < places; i++) {
    if (IsThere(i)) return void(favoriteIndex = i);
  }
}

void HomeManager::LoadReactions() {
  if (!loader_) return;
  // Without a favourite the id is 0, for which Load takes the main character of the profile.
  charaReactionData_.Load(*loader_, favoriteCharaID());
  const int32_t voice = CardUtility::GetVoiceCharaIDFromCardID(favoriteCardID());
  // A second set of lines is kept just for a card with somebody else's voice; clearing it makes
  // Speaker fall back to the favourite.
  if (voice == 0 || voice == favoriteCharaID()) {
    voiceCharaReactionData_.Clear();
  } else {
    voiceCharaReactionData_.Load(*loader_, voice);
  }
}

const CharaReactionData& HomeManager::Speaker(bool is_voice_chara) const {
  // isValid is true from the start of a load, so while the lines of the voice are still coming
  // this gives the set that has none yet, not the favourite's.
  return is_voice_chara && voiceCharaReactionData_.isValid() ? voiceCharaReactionData_ : charaReactionData_;
}

CharaReactionData::Reaction HomeManager::GetReaction(CharaReactionData::ReactionType type, bool is_voice_chara) const {
  return Speaker(is_voice_chara).GetRandom(type);
}

CharaReactionData::Reaction HomeManager::GetReactionIncludCard(CharaReactionData::ReactionType type, int32_t card_id,
                                                               bool is_voice_chara) const {
  return Speaker(is_voice_chara).GetRandomIncludeCard(type, card_id);
}

void HomeManager::PlayVoice(int64_t id, const Started& start_cb, const engine::Callback<void()>& end_cb) {
  // One voice at a time: the old one ends here, and its end_cb isn't called.
  StopVoice();
  const auto started = [=, this](const SoundHandler& voice) {
    // Set before the signal and start_cb, so that both find the new voice in nowVoice. Until the
    // sound has started that stays 0.
    voiceHandler_ = voice;
    nowVoice = id;
    onPlayVoice.Emit();
    start_cb(voice);
    voiceTask_ = StartTask(WaitForVoice(end_cb));
  };
  SoundManagerEx::instance()->PlayVoiceChara(id, SoundManagerEx::VoiceCharaFlag::None, {this, started});
}

// The callback is taken by value, as the coroutine goes on after its caller has returned.
engine::Task<> HomeManager::WaitForVoice(engine::Callback<void()> end_cb) {
  co_await engine::Until([this] { return !voiceHandler_.IsPlaying(); });
  voiceHandler_ = {};
  nowVoice = 0;
  end_cb();
}

void HomeManager::StopVoice() {
  // The task goes first; otherwise the silence after Stop would look to it like the natural end
  // and call end_cb.
  voiceTask_.Stop();
  voiceHandler_.Stop();
  voiceHandler_ = {};
  nowVoice = 0;
}

// Choices

template <class Choice>
void HomeManager::Reset(Choices<Choice>& choices, int32_t resetType, const Choice& ofPlayer) {
  choices.isMade = true;
  // The order is that of HomeCharaDataType, whose values 0 and 1 index the sets. The flags for
  // resetType are 1 and 2 and mustn't be used as an index.
  auto& [local, edit] = choices.sets;
  // 2 alone copies Local into Edit and drops the player's changes. 3 takes both from the player's
  // data, and 1 renews Local but leaves Edit as it was.
  if (resetType == Edit) {
    edit = local;
    return;
  }
  if (resetType & Local) local = ofPlayer;
  if (resetType & Edit) edit = ofPlayer;
}

void HomeManager::ResetSelectHomeTabIds(int32_t resetType) {
  // All ids stay 0 when the status isn't there.
  TabCards cards{};
  if (const auto& status = UserManager::instance()->status) {
    cards = {status->homeuitab_home_battle_cardid, status->homeuitab_quest_battle_cardid,
             status->homeuitab_chara_battle_cardid, status->homeuitab_story_battle_cardid};
  }
  Reset(tabCards_, resetType, cards);
}

void HomeManager::ResetSelectHomeCharaCaches(int32_t resetType) {
  HomeCharas charas{};
  if (const auto& status = UserManager::instance()->status) {
    const auto& known = status->home_charas.home_charas;
    // Copies at most five; if the server knows fewer, the other places stay empty.
    std::copy_n(known.begin(), std::min(known.size(), charas.size()), charas.begin());
  }
  Reset(homeCharas_, resetType, charas);
}

const HomeManager::TabCards& HomeManager::GetSelectHomeTabIds(HomeCharaDataType dataType) {
  // Only the first read fetches by itself. A later change of the status doesn't show until a
  // reset.
  if (!tabCards_.isMade) ResetSelectHomeTabIds(Local | Edit);
  return tabCards_.sets[size_t(dataType)];
}

const HomeManager::HomeCharas& HomeManager::GetSelectHomeCharaCaches(HomeCharaDataType dataType) {
  if (!homeCharas_.isMade) ResetSelectHomeCharaCaches(Local | Edit);
  return homeCharas_.sets[size_t(dataType)];
}

void HomeManager::UpdateEditSelectHomeTabIds(HomeCharaDataType dataType, int32_t tabIndex, int32_t cardID) {
  // The set is the one that dataType names, Local as well as Edit. at() throws for a tabIndex
  // outside 0 to 3.
  tabCards_.sets[size_t(dataType)].at(size_t(tabIndex)) = cardID;
}

void HomeManager::UpdateEditSelectHomeCharaCaches(HomeCharaDataType dataType, int32_t index, int32_t cardID,
                                                  int8_t effectFlag) {
  // Replaces card and effect flag together; an index outside 0 to 4 throws.
  homeCharas_.sets[size_t(dataType)].at(size_t(index)) = {cardID, effectFlag};
}
