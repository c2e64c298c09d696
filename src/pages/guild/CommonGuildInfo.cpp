/*
 * Fills one guild entry for three kinds of list. Setup picks the button group by mode, hands the
 * row's number to the buttons and then writes the guild's data; the search list calls it from
 * UpdateItem with the guilds that GuildManager has found.
 */
#include "pages/guild/CommonGuildInfo.h"

#include "data/tables/TextTables.h"
#include "game/guild/GuildInfoEx.h"
#include "game/guild/GuildManager.h"
#include "records/data/Guilds.h"
#include "shared/icons/PlayerFace.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/text/WrittenText.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(CommonGuildInfo, btn_Button, img_CharacterIcon, txt_GuildLevel, txt_GuildName, txt_MemberNum,
                 txt_Policy, txt_Time, txt_Terms, txt_Comment, go_SearchBase, go_ScoutBase, go_JoinRequestBase,
                 btn_ScoutJoinButton, btn_ScoutJoinRequestButton, btn_ScoutRejectButton, btn_JoinRequestRemoveButton)
COMPONENT_FIELDS(GuildSearchListItem, lnk_GuildInfo)

void CommonGuildInfo::Setup(Mode mode, int32_t index, const proto::GuildGetInfo* guild, bool isPermission) {
  Show(go_SearchBase, mode == Mode::Search);
  Show(go_ScoutBase, mode == Mode::Scout);
  Show(go_JoinRequestBase, mode == Mode::JoinRequest);
  // Done before the test for null, so a click tells its row even when there is no guild to show.
  for (const auto& button : {btn_Button, btn_ScoutJoinButton, btn_ScoutJoinRequestButton, btn_ScoutRejectButton,
                             btn_JoinRequestRemoveButton})
    button->clickEventID = index;
  Show(btn_ScoutJoinButton, isPermission);
  Show(btn_ScoutJoinRequestButton, !isPermission);
  // A null guild leaves the face and the texts as they were. A leader without a card leaves just
  // the face.
  if (!guild) return;
  if (guild->leader.profile_cardid > 0) ShowPlayerFace(img_CharacterIcon, guild->leader.profile_cardid);
  const proto::GuildInfo& info = guild->guild;
  SetWritten(txt_GuildName, WithoutBreaks(info.name));
  SetWritten(txt_Comment, WithoutBreaks(info.comment));
  SetText(txt_Policy, Words("guild_policy", info.style));
  SetText(txt_Time, Words("guild_activetime", info.activity_time));
  SetText(txt_Terms, Words("guild_jointerms", info.request_type));
  SetNumber(txt_GuildLevel, info.rank);
  SetText(txt_MemberNum, Words("guild_info", 4, info.member_num, GuildInfoEx::GetMaxMemberNum(info)));
}

void GuildSearchListItem::UpdateItem(int index, int, int) {
  const auto& found = GuildManager::instance()->guildSearchInfos;
  // The sign is tested before the cast, which would turn -1 into a huge number. A row outside the
  // found guilds stays untouched.
  if (index >= 0 && size_t(index) < found.size()) {
    lnk_GuildInfo->Setup(CommonGuildInfo::Mode::Search, index, found[size_t(index)].get(), true);
  }
}
