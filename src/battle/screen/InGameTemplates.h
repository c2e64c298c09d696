#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

#include "battle/screen/InGameStateType.h"
#include "core/objects/SceneObjectPool.h"
#include "engine/math/Vectors.h"
#include "engine/tasks/Task.h"
#include "records/enums/BattleCards.h"
#include "records/enums/BattleEffects.h"

class InGameCard;
class InGameTop;

// The numbers and words that fly up from the characters, made once and then reused. Belongs to the battle's page.
class InGameTemplates : public engine::Tracked {
 public:
  enum class Template { Damage, State };
  using StateType = InGameStateType;

  explicit InGameTemplates(InGameTop& page);

  void Initialize(); // makes those that the first turns need

  // Of one action, each hit has the next number: they stand above one another.
  void PopDamageNum(InGameCard& card, int64_t value, bool isCritical, ElementResult result, int32_t number);
  void PopHealNum(InGameCard& card, int64_t heal, bool isCritical, int32_t number) {
    PopDamageNum(card, -heal, isCritical, ElementResult::None, number);
  }
  void PopDamageZero(InGameCard& card, BattleConditionType condition, int32_t number);
  // Above the card, until it has gone.
  engine::Task<> DoPlayState(InGameCard* card, std::string text, StateType type);

  // Where a text stands; false for a card without a model, which has none.
  static bool TryGetPopDamageNumTextPosition(const InGameCard& card, int32_t number, engine::Vector3& position);

 private:
  engine::SceneObject* GetTemplate(Template kind);
  template <class T>
  Pooled<T> Take(Template kind);
  template <class T>
  void ReserveObject(Template kind, int count);
  engine::Task<> DoPopDamageNum(int64_t value, bool isCritical, ElementResult result, engine::Vector3 position);
  engine::Task<> DoPopState(std::string text, StateType type, engine::Vector3 position);

  engine::Ref<InGameTop> page_;
  std::array<engine::Ref<engine::SceneObject>, 2> templates_;
};
