/*
 * Works on a local pair of titles and a chosen place, and sends the pair only on "ChangeTitle".
 * OnInitialize takes the pair from the player's status or from what OnFinalize left behind, then
 * draws the places and the list. A tap on a title changes the pair and redraws both, because the
 * rows ask IsSelected for their frame. The order belongs to ProfileManager, so after a sort the
 * list is filled again from there.
 */
#include "pages/home/UserProfileTitle.h"

#include "data/tables/TextTables.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/ProfileManager.h"
#include "game/home/UserManager.h"
#include "pages/home/UserProfileTitleListItem.h"
#include "records/player/User.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"

COMPONENT_FIELDS(UserProfileTitle, lst_Items, txt_Num, txt_OrderLabel, img_SortDirIcon, sortDirSprits, nowUserTitles)

// Its life

engine::Task<> UserProfileTitle::OnInitialize(PageEvent& ev) {
  const auto& titles = UserManager::instance()->status->select_user_titles.select_user_title_list;
  // With fewer than two saved titles the other places keep id 0; a third would be left out.
  for (size_t i = 0; i < std::min(titles.size(), selected_.size()); i++) {
    selected_[i] = {titles[i].select_user_title_id, titles[i].select_user_title_param};
  }
  // Whatever isn't 1 becomes 0. So place_ is a valid index, and 1 - place_ is the other place.
  place_ = ev.id == 1 ? 1 : 0;
  const auto& left = Visit<std::optional<Choice>>(); // made anew on the way back, the page still knows the choice
  // Comes after the saved titles and the event's place, as it must replace both.
  if (left) std::tie(selected_, place_) = *left;
  // Must come before ShowList, which reads the titles and their counts from ProfileManager.
  ProfileManager::instance()->UpdateUserTitleList();
  ShowSelected();
  ShowList();
  return {};
}

engine::Task<> UserProfileTitle::OnReturn(PageEvent& ev) {
  if (ev.page == "ProfileUserTitleSort") ShowList();
  return {};
}

// What the player has seen isn't new any more.
engine::Task<> UserProfileTitle::OnFinalize(PageEvent&) {
  Visit<std::optional<Choice>>() = {selected_, place_};
  // The ids are gathered first, so that one request covers them all; without new titles none is
  // sent.
  std::vector<int32_t> seen;
  for (const auto& title : ProfileManager::instance()->userTitles) {
    if (title.isNew) seen.push_back(title.id);
  }
  if (!seen.empty()) ProfileManager::SendCheckUserTitle(seen);
  return {};
}

// What is seen

bool UserProfileTitle::IsSelected(int32_t titleId) const {
  return std::ranges::count(selected_, titleId, &Selected::id) > 0;
}

void UserProfileTitle::ShowSelected() {
  for (size_t i = 0; i < std::min(nowUserTitles.size(), selected_.size()); i++) {
    if (nowUserTitles[i]) nowUserTitles[i]->ShowPlace(selected_[i].id, selected_[i].param, i == place_);
  }
}

void UserProfileTitle::ShowList() {
  const ProfileManager& profile = *ProfileManager::instance();
  FillList<UserProfileTitleListItem>(lst_Items, profile.userTitles.datas, this, [this](auto& row, const auto& title) {
    row.ShowTitle(title, IsSelected(title.id));
  });
  SetText(txt_OrderLabel, Words("profile_user_title_sort", int32_t(profile.userTitleSortType)));
  SetText(txt_Num, Words("usertitle_list", 1, profile.haveUserTitleCount, profile.userTitles.Count()));
  const auto direction = size_t(profile.userTitleSortDir);
  // A negative direction turns into a huge size_t and fails this check too; the old sprite then
  // stays.
  if (direction < sortDirSprits.size()) SetSprite(img_SortDirIcon, sortDirSprits[direction]);
}

// What the player does

bool UserProfileTitle::OnEvent(PageEvent& ev) {
  static const PageActions<UserProfileTitle> actions{{"SelectTitleIndex", &UserProfileTitle::SelectPlace},
                                                     {"UserTitle", &UserProfileTitle::SelectTitle},
                                                     {"Order", &UserProfileTitle::ReverseOrder},
                                                     {"ChangeTitle", &UserProfileTitle::SendTitles}};
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

bool UserProfileTitle::SelectPlace(PageEvent& ev) {
  place_ = ev.id == 1 ? 1 : 0;
  ShowSelected();
  return false;
}

void UserProfileTitle::SelectTitle(PageEvent& ev) {
  const auto* title = ProfileManager::instance()->GetUserTitle(ev.id);
  if (!title) return;
  Selected &chosen = selected_[place_], &other = selected_[1 - place_];
  // A title that isn't enabled, or is already in the chosen place, opens its details instead.
  if (!title->enable || chosen.id == title->id) {
    PostEvent(ProfileManager::GetTitleIconDetailEvent(*title), title->id);
    return;
  }
  // Keeps a title from standing twice, and must come before chosen is overwritten. With 5 and 8 in
  // the places and the first chosen, a tap on 8 gives 8 and 5.
  if (other.id == title->id) other = chosen;
  chosen = {title->id, title->param()};
  ShowSelected();
  lst_Items->UpdateAllItem();
}

void UserProfileTitle::ReverseOrder() {
  ProfileManager& profile = *ProfileManager::instance();
  // Turns 0 into 1 and 1 into 0, and keeps the sort type.
  profile.SortUserTitleList(profile.userTitleSortType, 1 - profile.userTitleSortDir);
  ShowList();
}

void UserProfileTitle::SendTitles() {
  // The callback holds its own copy, so the client takes over the pair that was sent, even if the
  // places have changed since.
  const std::vector<int32_t> ids{selected_[0].id, selected_[1].id};
  ProfileManager::SendSetUserTitle(ids,
                                   {this,
                                    [this, ids](auto) {
                                      // Comes before going back, because the profile reads its
                                      // titles from UserManager on return.
                                      UserManager::instance()->ChangeUserTitle(ids);
                                      PostEvent("[BACK]");
                                    }},
                                   ShowRefusal());
}
