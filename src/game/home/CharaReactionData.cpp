/*
 * Loads the CSV file of one character and picks lines from it by reaction type. Load clears the
 * old lines, remembers which load it is and fills the dictionary line by line; the getters find
 * nothing until the end has come with success. Clear and each new load raise loads_, which makes
 * callbacks of earlier loads do nothing.
 */
#include "game/home/CharaReactionData.h"

#include "assets/load/AssetLoader.h"
#include "assets/load/TextLoads.h"
#include "engine/math/Random.h"
#include "engine/text/Format.h"
#include "game/home/UserManager.h"

namespace {

using Reaction = CharaReactionData::Reaction;

// An empty list gives a default Reaction: no text, no voice, face 10.
Reaction OneOf(const std::vector<Reaction>& reactions) {
  return reactions.empty() ? Reaction() : reactions[size_t(engine::Random::instance().Int(0, int(reactions.size())))];
}

} // namespace

void CharaReactionData::Load(AssetLoader& loader, int32_t chara_id,
                             const engine::Callback<void(bool isThere)>& on_complete) {
  if (chara_id < 1) chara_id = UserManager::instance()->GetMainCharaID();
  // Only a finished load is reused; asking again for the same character while it is still loading
  // starts over.
  if (isLoaded_ && charaId_ == chara_id) return on_complete(true);
  Clear();
  charaId_ = chara_id;
  // Has to come after Clear, which raises loads_; a number taken before it would make this load
  // look outdated.
  const auto isLatest = [this, load = loads_] { return load == loads_; };
  const auto addLine = [this, isLatest](CsvReader line) {
    std::string type;
    if (!isLatest() || !line.Pop(type)) return;
    Reaction reaction;
    line.Pop(reaction.text);
    line.Pop(reaction.card_id);
    line.Pop(reaction.voice_id);
    line.Pop(reaction.face_id, reaction.face_id);
    line.Pop(reaction.motion_id);
    reactions_.AddMulti(type, reaction);
  };
  const auto end = [this, isLatest, on_complete](bool isThere) {
    // The on_complete of a load that has been overtaken is never called.
    if (!isLatest()) return;
    isLoaded_ = isThere;
    on_complete(isThere);
  };
  LoadSupportUtility::LoadCsv(loader, "chara_reaction", engine::Format("chara_reaction_{0:D9}", chara_id),
                              {this, addLine}, {this, end});
}

void CharaReactionData::Clear() {
  loads_++;
  charaId_ = 0;
  isLoaded_ = false;
  reactions_.Clear();
}

std::vector<Reaction> CharaReactionData::GetReactions(ReactionType type, int32_t card_id) const {
  std::vector<Reaction> found;
  const std::string name(engine::EnumName(type));
  int first = 0, last = 0;
  if (!isLoaded_ || !reactions_.GetMultiIndexes(name, first, last)) return found;
  // The card matters for CHARACTER_CARD_TAP alone; for other types card_id is ignored.
  const bool isOfCard = type == ReactionType::CHARACTER_CARD_TAP && card_id != AnyCard;
  for (int i = first; i <= last; i++) {
    const auto& entry = reactions_.list.datas[size_t(i)];
    if (entry.key == name && (!isOfCard || entry.value.card_id == card_id)) found.push_back(entry.value);
  }
  return found;
}

Reaction CharaReactionData::GetRandom(ReactionType type) const {
  return OneOf(GetReactions(type));
}

Reaction CharaReactionData::GetRandomIncludeCard(ReactionType type, int32_t card_id) const {
  std::vector<Reaction> found = GetReactions(type, card_id);
  // CHARACTER_CARD_TAP has these lines in found already. For another type with 3 lines and a card
  // with 2, one of 5 is drawn.
  if (type != ReactionType::CHARACTER_CARD_TAP) {
    const std::vector<Reaction> ofCard = GetReactions(ReactionType::CHARACTER_CARD_TAP, card_id);
    found.insert(found.end(), ofCard.begin(), ofCard.end());
  }
  return OneOf(found);
}
