/*
 * Shows a guild's level as a number and marks a rise with a tween and a front effect, which Setup
 * loads ahead if there is an effect manager; playing them doesn't change the number, that is up to
 * SetGuildLevel.
 */
#include "pages/guild/CommonGuildLevelIcon.h"

#include "engine/ui/graphics/Text.h"
#include "shared/dialogs/FrontEffect.h"
#include "stage/effect/EffectManagerEx.h"
#include "ui/Widgets.h"

COMPONENT_FIELDS(CommonGuildLevelIcon, txt_GuildLevel, go_LevelUpAnime, rt_LevelUpEffect, levelUpEffectName)

void CommonGuildLevelIcon::Setup() {
  if (EffectManagerEx::isValid()) EffectManagerEx::instance()->LoadAhead(levelUpEffectName);
}

void CommonGuildLevelIcon::SetGuildLevel(int32_t level) {
  SetNumber(txt_GuildLevel, level);
}

void CommonGuildLevelIcon::PlayLavelupAnim() {
  PlayTweenGroup(go_LevelUpAnime, "LevelUpNumberAnim");
  StartTask(PlayFrontEffect(levelUpEffectName, rt_LevelUpEffect));
}
