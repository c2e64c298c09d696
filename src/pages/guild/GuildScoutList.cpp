/*
 * Shows the guilds that have asked the player to join and lets them look at one, accept or refuse.
 * The offers stay in the guild manager, and an event's id is the row within them. Looking and
 * joining prepare the event for another page and let it go on, while refusing is settled here and
 * redraws the list.
 */
#include "pages/guild/GuildScoutList.h"

#include "core/collections/ItemAt.h"
#include "game/guild/GuildManager.h"
#include "game/guild/GuildStatusStart.h"
#include "pages/guild/CommonGuildInfo.h"
#include "pages/guild/GuildStarts.h"
#include "records/data/Guilds.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageActions.h"

COMPONENT_FIELDS(GuildScoutList, lst_ScoutList, go_Empty)
COMPONENT_FIELDS(GuildScoutListItem, lnk_GuildInfo)

namespace {

// Each handler looks its offer up anew and stops on null, as the row may be gone.
std::shared_ptr<const proto::GuildScoutInfo> OfferAt(int32_t row) {
  return ItemAt(GuildManager::instance()->guildScoutInfos, row);
}

} // namespace

engine::Task<> GuildScoutList::OnInitialize(PageEvent&) {
  UpdateList();
  return {};
}

void GuildScoutList::UpdateList() {
  const auto& offers = Guilds().guildScoutInfos;
  Show(go_Empty, offers.empty());
  FillList(lst_ScoutList, offers, this, &GuildScoutListItem::Show);
}

bool GuildScoutList::OnEvent(PageEvent& ev) {
  static const PageActions<GuildScoutList> actions{
      {"GuildInfo", &GuildScoutList::ShowGuild}, {"Join", &GuildScoutList::Join}, {"Reject", &GuildScoutList::Reject}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

// True ends the event here, false lets it go on to Page::OnEvent().
bool GuildScoutList::ShowGuild(PageEvent& ev) {
  const auto offer = OfferAt(ev.id);
  if (!offer) return true;
  GuildStatusStart::Fetch(ev, offer->get_info.guild.guildid, "ToGuildInfo", ShowRefusal());
  return false;
}

// With the guild's permission the player is in at once; otherwise they have to ask.
bool GuildScoutList::Join(PageEvent& ev) {
  using ShowType = GuildJoinConfirmStart::ShowType;
  const auto offer = OfferAt(ev.id);
  if (!offer) return true;
  if (GuildManager::instance()->IsGuildProhibit(GuildProhibitType::Join)) {
    GuildManager::instance()->OpenGuildLockMessage();
    return true;
  }
  // Points at the guild's part of the offer but shares ownership of the whole, so the next page
  // can use it even after the offer has left the list.
  const std::shared_ptr<const proto::GuildGetInfo> guild(offer, &offer->get_info);
  ev.Give(GuildJoinConfirmStart{guild, offer->is_permission > 0 ? ShowType::ScoutRequest : ShowType::Join});
  ev.name = "ToJoinConfirm";
  return false;
}

void GuildScoutList::Reject(PageEvent& ev) {
  const auto offer = OfferAt(ev.id);
  if (!offer) return;
  // The id is copied for the answer. The offer leaves the list only once the server has agreed; a
  // refusal changes nothing on screen.
  const int64_t guildid = offer->get_info.guild.guildid;
  const auto rejected = [this, guildid] {
    GuildManager::instance()->RemoveGuildScoutInfosList(guildid);
    UpdateList();
  };
  GuildManager::instance()->SendDenialScoutOfferGuild(guildid, {this, rejected}, &GuildManager::WarningCallback);
}

void GuildScoutListItem::Show(const std::shared_ptr<const proto::GuildScoutInfo>& offer) {
  lnk_GuildInfo->Setup(CommonGuildInfo::Mode::Scout, nowIndex, &offer->get_info, offer->is_permission > 0);
}
