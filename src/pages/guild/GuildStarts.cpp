#include "pages/guild/GuildStarts.h"

#include "game/guild/GuildManager.h"
#include "records/methods/GuildBattle.h"
#include "records/methods/GuildChat.h"
#include "records/methods/Guilds.h"
#include "ui/navigation/PageManager.h"

namespace {

// In place of whatever the event carried.
template <class Record>
void SetObject(PageEvent& ev, const std::shared_ptr<const Record>& record) {
  ev.objects.Clear();
  ev.objects.Add(std::const_pointer_cast<Record>(record));
}

template <class Record>
std::shared_ptr<const Record> FirstObject(const PageEvent& ev) {
  return ev.GetObject(0).GetShared<Record>();
}

void SetInt(PageEvent& ev, int32_t number) {
  ev.ints.Clear();
  ev.ints.Add(number);
}

} // namespace

void OpenGuildTopAnew() {
  GuildManager::instance()->topUpdateFlag = GuildManager::TopUpdateFlag::All;
  PageManager::instance()->mainContext->Change("GuildTop");
}

GuildJoinConfirmStart GuildJoinConfirmStart::Of(const PageEvent& ev) {
  return {FirstObject<proto::GuildGetInfo>(ev), ShowType(ev.GetInt(0))};
}

void GuildJoinConfirmStart::Write(PageEvent& ev) const {
  SetObject(ev, guild);
  SetInt(ev, int32_t(showType));
}

GuildMemberListStart GuildMemberListStart::Of(const PageEvent& ev) {
  return {FirstObject<proto::GetGuildDetailAndMemberGuildReceiveData>(ev), Mode(ev.GetInt(0))};
}

void GuildMemberListStart::Write(PageEvent& ev) const {
  SetObject(ev, guild);
  SetInt(ev, int32_t(mode));
}

GuildSupportListStart GuildSupportListStart::Of(const PageEvent& ev) {
  return {FirstObject<proto::GetGuildOfficeWorkSupportListReceiveData>(ev)};
}

void GuildSupportListStart::Write(PageEvent& ev) const {
  SetObject(ev, list);
}

std::optional<GuildTitleChoice> GuildTitleChoice::Of(const PageEvent& ev) {
  if (ev.ints.Count() < 2) return std::nullopt;
  return GuildTitleChoice{ev.GetInt(0), ev.GetInt(1)};
}

void GuildTitleChoice::Write(PageEvent& ev) const {
  SetInt(ev, id);
  ev.ints.Add(param);
}

GuildTitleListStart GuildTitleListStart::Of(const PageEvent& ev) {
  return {FirstObject<proto::GetGuildTitleReceiveData>(ev), GuildTitleChoice::Of(ev).value_or(GuildTitleChoice())};
}

void GuildTitleListStart::Write(PageEvent& ev) const {
  SetObject(ev, titles);
  now.Write(ev);
}

GuildBattleRewardStart GuildBattleRewardStart::Of(const PageEvent& ev) {
  return {FirstObject<proto::GetEventGuildBattleRewardDetailReceiveData>(ev)};
}

void GuildBattleRewardStart::Write(PageEvent& ev) const {
  SetObject(ev, fall);
}
