#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "core/objects/ComponentSingleton.h"
#include "records/enums/Cards.h"

enum class ItemRuneEffectType : int32_t;
namespace proto {
struct UserRuneInfo;
}

// What the player's runes give. Start-up adds it to the main object.
class RuneManager : public ComponentSingleton<RuneManager> {
 public:
  // Null when the player has no such rune. Runes that are being edited can be asked for first.
  std::shared_ptr<proto::UserRuneInfo> GetUserRuneInfo(int64_t uniq_id, bool findEdit) const;

  // What runes worn together add to a value of a card: by themselves, by their sub effects and as a set.
  int32_t GetRuneStatus(double value, std::span<const int64_t> uniq_ids, StatusType type) const;
  int32_t GetRuneEffectStatus(std::span<const int64_t> uniq_ids, StatusType type, ItemRuneEffectType effect_type) const;
  int32_t GetSetEffectStatus(std::span<const int64_t> uniq_ids, StatusType type, ItemRuneEffectType effect_type) const;

  COMPONENT(RuneManager, ComponentSingleton<RuneManager>)
};
