/*
 * Builds the lists from which the player chooses a favourite, a costume or a story, and sends
 * presents to the favourite. Each update rebuilds its lists from the player's data or cards.
 * Whether something is new is kept in the player prefs under a key for each id, where 0 means not
 * yet seen. Stories and presents follow the favourite at the time of the call, so they have to be
 * asked for again after it changes.
 */
#include <algorithm>

#include "cards/CardManager.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/CharaTables.h"
#include "data/tables/StoryId.h"
#include "data/tables/StoryTables.h"
#include "engine/text/Format.h"
#include "game/home/HomeManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Cards.h"
#include "records/player/Cards.h"
#include "records/player/Story.h"

// What the pages of the room offer for the favourites.

namespace {

constexpr std::string_view charaKey = "private_chara_new_{0}", cardKey = "private_card_new_{0}";

// The key holds a {0} for the id: character 7 is looked up as "private_chara_new_7".
bool IsNew(std::string_view key, int32_t id) {
  return PlayerPrefsWrapper::GetInt(engine::Format(key, id)) == 0;
}

void SetSeen(std::string_view key, int32_t id) {
  PlayerPrefsWrapper::SetInt(engine::Format(key, id), 1);
}

// The rank of a character that opens the story.
int32_t RankThatOpens(const std::string& story) {
  if (story.empty() || !CharaRankBenefitContainer::instance()) return 0;
  // The first rank whose benefits name the story wins; 0 means that no rank opens it or that the
  // table isn't there.
  for (const CharaRankBenefitRow& rank : CharaRankBenefitContainer::instance()->items) {
    for (const CharaRankBenefit& opened : CharaRankBenefitContainerEx::BenefitsOf(rank)) {
      if (opened.indexName == story) return rank.key;
    }
  }
  return 0;
}

} // namespace

void HomeManager::UpdateCharaList() {
  // The list begins with an entry of id -1 that stands for any character; sorting by id keeps it
  // ahead of the positive ones.
  charaList = {CharaData()};
  for (const auto& chara : DiffResultDataManagerGen::Current().user_chara()) {
    // Read before it is marked as seen. Listing a character uses up the mark, so the next update
    // shows it as known.
    const bool isNew = IsNew(charaKey, chara->charaid);
    if (isNew) SetSeen(charaKey, chara->charaid);
    charaList.push_back({chara->charaid, isNew});
  }
  std::ranges::stable_sort(charaList, {}, &CharaData::charid);
}

void HomeManager::UpdateCostumeList(int32_t charaid, bool erase_new_mark) {
  costumeList.clear();
  costumeCardList.clear();
  for (const auto& card : CardManager::instance()->CreateCardArray(CardManager::CardListType::Have)) {
    if (card->data()->charaid != charaid) continue;
    const int32_t id = card->cardId();
    const bool isNew = IsNew(cardKey, id), canShine = card->illust().isEffect;
    costumeList.push_back({id, isNew, canShine});
    // Three cards of which one can shine give three entries in costumeList and four here. Both
    // entries of that card share the same new mark.
    costumeCardList.push_back({id, isNew, false});
    if (canShine) costumeCardList.push_back({id, isNew, true});
    // Without erase_new_mark the costume stays new for the next update.
    if (isNew && erase_new_mark) SetSeen(cardKey, id);
  }
}

void HomeManager::UpdateEpisodeList() {
  storyList.clear();
  for (const auto& story : DiffResultDataManagerGen::Current().user_story()) {
    const int32_t id = story->storyid;
    const auto row = StoryContainer::Find(id);
    const bool isTheirs = StoryId::GetStoryType(id) == StoryType::Chara && StoryId::LargeId(id) == favoriteCharaID();
    // Stories without a row in the table are left out, since the rank is found by the row's name.
    if (row && isTheirs) storyList.push_back({story, RankThatOpens(row->indexName)});
  }
  std::ranges::stable_sort(storyList, std::greater(), [](const StoryData& story) { return story.info->storyid; });
}

// 0 for a character that the table doesn't have.
int32_t HomeManager::GetDefaultCostume(int32_t charaid) {
  const auto chara = CharaContainer::Find(charaid);
  return chara ? chara->imageid : 0;
}

void HomeManager::SendPresent(int32_t itemid, int32_t num, const engine::Callback<void()>& success,
                              const Refused& warning) const {
  SocialsvProtoGen::Send(
      proto::UseCharaPresentItemSendData{.cardid = favoriteCardID(), .use_itemid = itemid, .use_item_num = num},
      {this, [success](const std::shared_ptr<proto::UseCharaPresentItemReceiveData>&) { success(); }}, warning);
}
