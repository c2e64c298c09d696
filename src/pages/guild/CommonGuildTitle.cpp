/*
 * Fills the head of guild pages and animates its experience gauge. Init puts up neutral values
 * until Setup brings a guild; Setup then chooses the visible parts by mode and settles, through
 * isShown_, whether PlayGaugeAnimation has anything to animate. While the gauge runs it reports
 * new levels back, and the level icon follows them.
 */
#include "pages/guild/CommonGuildTitle.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "game/guild/GuildInfoEx.h"
#include "game/guild/GuildManager.h"
#include "pages/guild/CommonGuildLevelIcon.h"
#include "pages/guild/GuildLevelExpGauge.h"
#include "records/data/Guilds.h"
#include "shared/icons/GuildTitleIcon.h"
#include "ui/text/WrittenText.h"

COMPONENT_FIELDS(CommonGuildTitle, cmp_GuildLevelExpGauge, cmp_CommonGuildLevelIcon, txt_GuildName, go_MemberNum,
                 txt_MemberNum, go_TopSpace, go_BottomSpace, go_Buttons, go_InformationBadge, go_SettingBadge,
                 go_GuildTitle, lnk_GuildTitleIcon, txt_InstantGuild, go_InstantGuild, go_EXPMenberNum,
                 go_CommonGuildLevelIcon)

void CommonGuildTitle::Init() {
  SetText(txt_GuildName, "");
  cmp_CommonGuildLevelIcon->SetGuildLevel(1);
  cmp_CommonGuildLevelIcon->Setup();
  cmp_GuildLevelExpGauge->InitExpText();
  Hide(go_GuildTitle);
}

void CommonGuildTitle::SetupLayout(Mode mode) {
  const bool isWhole = mode == Mode::Default, isOfHall = mode == Mode::ShowButtons;
  const GuildManager& guilds = *GuildManager::instance();
  for (const auto& part : {go_TopSpace, go_MemberNum, go_GuildTitle}) Show(part, isWhole);
  Show(go_BottomSpace, isWhole || isOfHall);
  Show(go_Buttons, isOfHall);
  for (const auto& part : {go_EXPMenberNum, go_CommonGuildLevelIcon}) {
    // Of the parts switched here, ExpOnly keeps just these two.
    Show(part, isWhole || isOfHall || mode == Mode::ExpOnly);
  }
  SetText(txt_InstantGuild, Words("guild_instant_window", mode == Mode::Instant ? 2 : 1));
  const bool hasBoth = guilds.isGuildJoined() && guilds.isJoinInstantGuild();
  Show(go_InstantGuild, hasBoth && (isWhole || isOfHall || mode == Mode::Instant));
}

void CommonGuildTitle::Setup(const proto::GuildInfo* guild, Mode mode) {
  // Null leaves the old texts standing but makes PlayGaugeAnimation skip to its callback.
  isShown_ = guild != nullptr;
  if (!guild) return;
  SetWritten(txt_GuildName, WithoutBreaks(guild->name));
  SetupLayout(mode); // who has both guilds may have changed
  SetText(txt_MemberNum, Words("guild_info", 4, guild->member_num, GuildInfoEx::GetMaxMemberNum(*guild)));
  cmp_GuildLevelExpGauge->ShowExp(guild->rank, guild->total_exp);
  cmp_CommonGuildLevelIcon->SetGuildLevel(guild->rank);
  cmp_CommonGuildLevelIcon->Setup();
  lnk_GuildTitleIcon->Setup(guild->guild_title.guild_titleid, guild->guild_title.guild_title_param);
  const GuildManager& guilds = *GuildManager::instance();
  const auto own = guilds.myGuild;
  // Only the first number is looked at, and it has to be above 0; without an own guild or with an
  // empty list the badge is hidden.
  Show(go_InformationBadge, own && !own->new_inner_comment.empty() && own->new_inner_comment[0] > 0);
  Show(go_SettingBadge, guilds.isRecivNewGuildTitle());
}

void CommonGuildTitle::PlayGaugeAnimation(const Growth& growth, const engine::Callback<void()>& cb) {
  if (!isShown_) return cb();
  // Back to the values before the gain, as Setup may have shown newer ones. DoGaugeAnime isn't
  // given before_exp, so the gauge has to show it first.
  cmp_CommonGuildLevelIcon->SetGuildLevel(growth.before_rank);
  cmp_GuildLevelExpGauge->ShowExp(growth.before_rank, growth.before_exp);
  StartTask(DoGaugeAnimation(growth, cb));
}

// Growth and callback are taken by value, since the caller's references may be gone while the
// coroutine waits.
engine::Task<> CommonGuildTitle::DoGaugeAnimation(Growth growth, engine::Callback<void()> cb) {
  const engine::Callback<void(int32_t)> levelUp(this, [this](int32_t level) {
    cmp_CommonGuildLevelIcon->SetGuildLevel(level);
    cmp_CommonGuildLevelIcon->PlayLavelupAnim();
  });
  co_await cmp_GuildLevelExpGauge->DoGaugeAnime(growth.before_rank, growth.after_rank, growth.after_exp, levelUp);
  cb();
}
