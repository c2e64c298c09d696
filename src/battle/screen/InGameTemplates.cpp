/*
 * Shows flying damage numbers and state words from pooled objects. The public methods check that a
 * text may be shown and work out its position, then start a coroutine that takes an object from
 * the pool, sets it up, plays it and gives it back. The position is worked out once, so a text
 * doesn't follow a character that moves on.
 */
#include "battle/screen/InGameTemplates.h"

#include "battle/screen/InGameBattleDamage.h"
#include "battle/screen/InGameTop.h"
#include "battle/stage/InGameCardStageObjects.h"
#include "battle/state/InGameCard.h"
#include "battle/state/InGameManager.h"
#include "data/tables/TextTables.h"
#include "stage/settings/InGameSettings.h"

using engine::Vector3;

namespace {

// Goes back to its pool in whatever way its direction ends.
template <class Text>
struct Shown {
  Pooled<Text> text;

  // Runs when the coroutine returns and also when it is destroyed while waiting. A copy would
  // release the same text a second time, so keep this as a single local.
  ~Shown() { SceneObjectPool<Text>::Release(text); }
  Text* operator->() const { return text.Get(); }
};

} // namespace

InGameTemplates::InGameTemplates(InGameTop& page) : page_(&page) {}

void InGameTemplates::Initialize() {
  ReserveObject<InGameBattleDamage>(Template::Damage, 4);
  ReserveObject<InGameBattleState>(Template::State, 4);
}

engine::SceneObject* InGameTemplates::GetTemplate(Template kind) {
  // The names are in the order of the Template values, which index both this list and templates_.
  // A new kind needs an entry here and a larger array.
  static constexpr std::string_view names[]{"InGameQuorinBattleDamage", "InGameQuorinBattleState"};
  engine::Ref<engine::SceneObject>& found = templates_[size_t(kind)];
  // A template that isn't found is not remembered as missing; the next call looks for it again.
  if (!found) found = page_->GetTemplate(names[size_t(kind)]);
  return found.Get();
}

template <class T>
Pooled<T> InGameTemplates::Take(Template kind) {
  return SceneObjectPool<T>::Get(page_, GetTemplate(kind), page_->t_BattleDamageRoot.Get());
}

template <class T>
void InGameTemplates::ReserveObject(Template kind, int count) {
  if (GetTemplate(kind)) SceneObjectPool<T>::Preload(page_, GetTemplate(kind), count);
}

bool InGameTemplates::TryGetPopDamageNumTextPosition(const InGameCard& card, int32_t number, Vector3& position) {
  // Set before the model is checked, so the position is zero when this returns false.
  position = Vector3(0);
  const InGameCharacterObject* model = card.characterObject();
  if (!model) return false;
  position = model->_position() + Vector3(0, InGameSettings::Current().GetDamagePopTextOffsetY(number), 0);
  return true;
}

void InGameTemplates::PopDamageNum(InGameCard& card, int64_t value, bool isCritical, ElementResult result,
                                   int32_t number) {
  Vector3 position;
  if (!card.IsVisibleFlyText(true) || !TryGetPopDamageNumTextPosition(card, number, position)) return;
  // The task runs on its own and the caller doesn't wait. Healing arrives here as a negative
  // value: 120 healed is -120.
  card.manager.StartTask(DoPopDamageNum(value, isCritical, result, position));
}

engine::Task<> InGameTemplates::DoPopDamageNum(int64_t value, bool isCritical, ElementResult result, Vector3 position) {
  const Shown<InGameBattleDamage> number{Take<InGameBattleDamage>(Template::Damage)};
  if (!number.text) co_return;
  number->Setup(value, result, isCritical, position);
  co_await number->DoPlay();
}

void InGameTemplates::PopDamageZero(InGameCard& card, BattleConditionType condition, int32_t number) {
  const std::string text = Words("ingame_poptext_damage_zero", int32_t(condition));
  Vector3 position;
  // A condition without words for it shows nothing.
  if (text.empty() || !card.IsVisibleFlyText(true) || !TryGetPopDamageNumTextPosition(card, number, position)) return;
  card.manager.StartTask(DoPopState(text, StateType::Normal, position));
}

engine::Task<> InGameTemplates::DoPlayState(InGameCard* card, std::string text, StateType type) {
  const InGameCharacterObject* model = card->characterObject();
  // Not a coroutine itself: without a model it returns an empty task, and otherwise the position
  // is read at the call, not when the text plays.
  if (!model) return {};
  const float height = InGameSettings::Current().inGameBattle.stateHeight;
  return DoPopState(std::move(text), type, model->_position() + Vector3(0, height, 0));
}

// The text is taken by value because the coroutine can outlive the caller's string, as it does
// after PopDamageZero.
engine::Task<> InGameTemplates::DoPopState(std::string text, StateType type, Vector3 position) {
  const Shown<InGameBattleState> state{Take<InGameBattleState>(Template::State)};
  if (!state.text) co_return;
  state->SetupText(text, type);
  state->SetupPosition(position);
  co_await state->DoPlay();
}
