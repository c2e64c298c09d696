#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/collections/Dictionary.h"
#include "engine/base/Callback.h"
#include "engine/describe/Description.h"

class AssetLoader;

// What a character says in menus, shops and notices, out of a file of its own.
class CharaReactionData : public engine::Tracked {
 public:
  // The files name them.
  enum class ReactionType : int32_t {
    PRESENT_REACTON_NORMAL,
    PRESENT_REACTON_FAVORITE,
    PRESENT_REACTON_UNIQUE,
    APPOINTMENT_SET,
    APPOINTMENT_REACTION,
    APPOINTMENT_REACTION_LATE,
    SPOT_REACTION,
    LOGINBONUS_START,
    LOGINBONUS_NEXT,
    SHOP_TOP,
    SHOP_TOP_LIMIT,
    PUSH_STAMINA,
    PUSH_OFFICE_WORK_COMPLETE,
    PUSH_TOWER_QUEST_POINT,
    EVENT_EXCHANGE,
    EVENT_EXCHANGE_INTERVAL,
    CHARACTER_TAP,
    CHARACTER_CARD_TAP, // belong to single cards
    HOME_TRANSITION,
    CHARACTER_TOP,
    MISSION_TOP,
    EVENTMISSION_TOP,
    CHARASTORY_TOP,
    EVENT_TOP,
    EVENT_TOP_INTERVAL,
    GROW_TOP,
    LIVE2D_HEAD_CP1,
    LIVE2D_HEAD_CP10,
    LIVE2D_HEAD_CP20,
    LIVE2D_HEAD_CP30,
    LIVE2D_BODY_CP1,
    LIVE2D_BODY_CP10,
    LIVE2D_BODY_CP20,
    LIVE2D_BODY_CP30,
    LIVE2D_ARM_CP1,
    LIVE2D_ARM_CP10,
    LIVE2D_ARM_CP20,
    LIVE2D_ARM_CP30,
  };
  struct Reaction {
    std::string text;
    int32_t card_id = 0;
    int64_t voice_id = 0;
    int32_t face_id = 10;
    int32_t motion_id = 0;
  };
  static constexpr int32_t AnyCard = -1;

  // Below 1 that of the player's profile. What it had before is gone at once; of several loads the last one counts.
  void Load(AssetLoader& loader, int32_t chara_id, const engine::Callback<void(bool isThere)>& on_complete = {});
  void Clear();
  bool isValid() const { return charaId_ > 0; }
  int32_t charaId() const { return charaId_; }

  std::vector<Reaction> GetReactions(ReactionType type, int32_t card_id = AnyCard) const;
  // One of them by chance, or one that says nothing. With those of the card, also what that says when it is touched.
  Reaction GetRandom(ReactionType type) const;
  Reaction GetRandomIncludeCard(ReactionType type, int32_t card_id) const;

 private:
  int32_t charaId_ = 0;
  bool isLoaded_ = false;
  uint32_t loads_ = 0;
  Kavik::Collections::Dictionary<std::string, Reaction> reactions_; // several for each type
};
ENUM_NAMES(CharaReactionData::ReactionType, PRESENT_REACTON_NORMAL, PRESENT_REACTON_FAVORITE, PRESENT_REACTON_UNIQUE,
           APPOINTMENT_SET, APPOINTMENT_REACTION, APPOINTMENT_REACTION_LATE, SPOT_REACTION, LOGINBONUS_START,
           LOGINBONUS_NEXT, SHOP_TOP, SHOP_TOP_LIMIT, PUSH_STAMINA, PUSH_OFFICE_WORK_COMPLETE, PUSH_TOWER_QUEST_POINT,
           EVENT_EXCHANGE, EVENT_EXCHANGE_INTERVAL, CHARACTER_TAP, CHARACTER_CARD_TAP, HOME_TRANSITION, CHARACTER_TOP,
           MISSION_TOP, EVENTMISSION_TOP, CHARASTORY_TOP, EVENT_TOP, EVENT_TOP_INTERVAL, GROW_TOP, LIVE2D_HEAD_CP1,
           LIVE2D_HEAD_CP10, LIVE2D_HEAD_CP20, LIVE2D_HEAD_CP30, LIVE2D_BODY_CP1, LIVE2D_BODY_CP10, LIVE2D_BODY_CP20,
           LIVE2D_BODY_CP30, LIVE2D_ARM_CP1, LIVE2D_ARM_CP10, LIVE2D_ARM_CP20, LIVE2D_ARM_CP30)
