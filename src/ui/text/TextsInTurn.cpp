/*
 * Sets a text, plays the motion and lets its end call for the next text, so the round keeps itself
 * going while the place exists.
 */
#include "ui/text/TextsInTurn.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/graphics/Text.h"
#include "ui/tweens/TweenGroup.h"

namespace {

void ShowFrom(const engine::Ref<engine::Text>& place, TweenGroup& fade, const std::vector<std::string>& texts,
              size_t at, size_t next) {
  place->SetText(texts[at]);
  fade.ResetTweens();
  fade.PlayTweens({&fade, [place, &fade, texts, next] {
                     if (place) ShowFrom(place, fade, texts, next, (next + 1) % texts.size());
                   }});
}

} // namespace

void ShowInTurn(const engine::Ref<engine::Text>& place, const std::vector<std::string>& texts, bool beginsWithSecond) {
  if (!place) return;
  TweenGroup* fade = TweenGroup::Find(&place->Object(), "Fade");
  // The flag serves as the index: true shows text 1, then 0, then 1, 2 and so on.
  if (fade && texts.size() > 1) return ShowFrom(place, *fade, texts, beginsWithSecond, !beginsWithSecond);
  if (fade) {
    fade->onComplete = nullptr;
    fade->StopTweens();
  }
  // A fade stopped midway could have left the text half transparent.
  if (auto* group = place->Get<engine::CanvasGroup>()) group->SetAlpha(1);
  place->SetText(texts.empty() ? "" : texts.front());
}
