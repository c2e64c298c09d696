/*
 * Carries the bar from its creation through each change of pages. OnBeforeChange reads the target
 * page's commands and hands them to BeforeUpdate, which stores the wishes and sends a changed
 * title out; OnAfterClearMemory then calls AfterUpdate, which applies them and brings the title in
 * again. isOutTitleInfo_ links the two halves: while it is set, the title is out and waits to be
 * refreshed. Without a header both halves queue in onCreate, and OnCreated runs them in that
 * order.
 */
#include "shared/menus/Header.h"

#include "assets/load/AssetLoader.h"
#include "core/objects/Hear.h"
#include "data/tables/TutorialTables.h"
#include "engine/device/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/UserManager.h"
#include "game/session/GameManager.h"
#include "shared/icons/WidgetPictures.h"
#include "shared/menus/MenuDoors.h"
#include "shared/menus/RoomGachaBadgeController.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/navigation/PageManager.h"
#include "ui/navigation/PageSurroundings.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SliderEx.h"

// The bar and its life. HeaderInfo.cpp has the numbers and badges, HeaderEvents.cpp what the player can do.

COMPONENT_FIELDS(Header, go_Base, go_Title, txt_Title, go_Help, go_SubTutorial, go_BackButton, go_HomeButton,
                 go_Battery, go_SwitchMenu, txt_Rank, sld_Exp, txt_Exp, txt_Stamina, txt_StaminaMax, txt_StaminaTime,
                 sld_Stamina, go_StaminaOverlay, go_MoneyBase, img_MoneyIcon, txt_Money, img_PaypointIcon, txt_Paypoint,
                 btn_Paypoint, go_PaypointOverlay, go_Menu, txt_ChargedPaypoint, txt_FreePaypoint, txt_LimitBreakPieces,
                 go_LimitBreakOverlay, go_ShopLabel, go_ShopLock, go_PurchaseLock, go_NormalGachaBadge,
                 cmp_RoomGachaBadgeController, go_MissionNumBadge, txt_MissionLabel, go_MissionBadge,
                 go_LockMissionFrame, go_PresentBadge, txt_PresentLabel, go_LockPresentFrame, go_GuildBadge,
                 go_LockGuildFrame)

namespace {

bool IsShown(const engine::Ref<engine::SceneObject>& object) {
  return object && object->IsActive();
}

} // namespace

Header* Header::Instance() {
  const auto manager = PageManager::instance();
  return manager && manager->headerContext ? manager->headerContext->FindPage<Header>() : nullptr;
}

void Header::OnCreated() {
  titleMotion_ = {&Object(), "in", "out"};
  backMotion_ = {go_BackButton.Get(), "in", "out"};
  moneyMotion_ = {go_MoneyBase.Get(), "in", "out"};
  menuMotion_ = {go_Menu.Get(), "MenuOpen", "MenuClose"};
  ShowStaminaOverlay(false);
  // The title starts out, so the first AfterUpdate brings it in even if nothing in it differs.
  isOutTitleInfo_ = true;
  titleMotion_.Play(false, true);
  // isBackButtonVisible_ starts as true so that this call isn't dropped as no change.
  ChangeBackButton(false, true);
  SwitchMenu(isMenuOpen_, true);
  Hide(go_Title);
  // Last of the settings, or the resets above would undo what the wishes ask for. The exchange
  // empties the list first, so each wish runs once and one added meanwhile doesn't disturb the
  // loop.
  for (const auto& wish : std::exchange(onCreate, {})) wish(*this);
  Page::OnCreated();
}

engine::Task<> Header::OnInitialize(PageEvent&) {
  if (UserManager::isValid()) userData_ = Hear(UserManager::instance()->onUserData, {this, &Header::UpdateInfo});
  const PageSceneData* scene = PageManager::instance()->mainContext->currentSceneData;
  // Under the home scene these parts stay hidden until OpenByHome shows them; whether the title
  // was visible is kept for it.
  if (scene && scene->name == "Home") {
    isBeforeTitleVisible_ = IsShown(go_Title);
    for (const auto& part : {go_Base, go_Title, go_SwitchMenu, go_Battery}) Hide(part);
  }
  auto* loader = Get<AssetLoader>();
  if (!loader) loader = &Object().Add<AssetLoader>();
  if (img_PaypointIcon) LoadSupportUtility::LoadMoneySprite(*loader, *img_PaypointIcon, RewardType::PaypointFree);
  LoadMoneyIcon();
  UpdateInfo();
  Show(btn_Paypoint, !GameManager::isCBT());
  PageContext* main = PageManager::instance()->normalContext;
  // An open menu closes when the scene changes; OnFinalize ends this connection.
  if (main) sceneChanged_ = main->onSceneChange.Connect({this, [this] { SwitchMenu(false); }});
  return {};
}

engine::Task<> Header::OnFinalize(PageEvent&) {
  sceneChanged_.Disconnect();
  if (cmp_RoomGachaBadgeController) cmp_RoomGachaBadgeController->StopBadgeDraw();
  return {};
}

void Header::OnFrame() {
  constexpr double interval = 1;
  const double now = engine::Clock::Current().RealTime();
  // Counts real seconds, not frames: after a refresh at 10.0 the frames before 11.0 do nothing.
  if (now - snap_ < interval) return;
  snap_ = now;
  UpdateStamina();
}

// The title

void Header::SetHelp(Help help) {
  help_ = help;
  existHelp = help != Help::None;
  Show(go_Help, existHelp);
}

void Header::SetSubTutorial(SubTutorial subTutorial) {
  // Values up to None need no entry in the table; a higher one without an entry becomes None,
  // which also hides the button.
  const bool isKnown = subTutorial <= SubTutorial::None || SubTutorialContainer::Find(int32_t(subTutorial));
  subTutorial_ = isKnown ? subTutorial : SubTutorial::None;
  existSubTutorial = subTutorial_ != SubTutorial::None;
  Show(go_SubTutorial, existSubTutorial); // a page says so when its title is there already
}

// Compares the wishes with what the objects show now, not with earlier wishes. The last test uses
// == because hideTitle is the opposite of shown: a visible title that should be hidden counts as a
// change.
bool Header::IsTitleInfoChanged() const {
  return (txt_Title && txt_Title->GetText() != headerTitle) || IsShown(go_Help) != existHelp ||
         IsShown(go_SubTutorial) != existSubTutorial || IsShown(go_Title) == hideTitle;
}

void Header::RefreshTitleInfo() {
  if (txt_Title) {
    txt_Title->SetEnabled(!headerTitle.empty());
    txt_Title->SetText(headerTitle);
  }
  Show(go_Help, existHelp);
  Show(go_SubTutorial, existSubTutorial);
  Show(go_Title, !hideTitle);
  UpdateBadges();
}

// The contents are swapped before the motion starts, so after a motion out the player doesn't see
// the old title change.
void Header::ShowTitleInfo() {
  isOutTitleInfo_ = false;
  RefreshTitleInfo();
  titleMotion_.Play(true);
}

void Header::TakeTitle(const std::string& title) {
  // An empty title means no wish, and the earlier one stays.
  if (!title.empty()) headerTitle = title;
}

void Header::BeforeUpdate(const std::string& title, bool exist_help, bool exist_sub_tutorial, bool hide_title,
                          bool is_home) {
  TakeTitle(title);
  existHelp = exist_help;
  existSubTutorial = exist_sub_tutorial;
  hideTitle = hide_title;
  // Drops a home wish that no AfterUpdate has taken, so that it can't act on this change.
  isHome_.reset();
  const auto manager = PageManager::instance();
  const PageBase* top = manager ? manager->mainContext->TopPage() : nullptr;
  const bool isFromTitle = !top || top->hierarchyData->name == "TitleTop";
  // Coming from the title screen, or with no page there yet, the home look is set at once and
  // isHome_ stays empty; otherwise it waits for AfterUpdate, while the old page is still seen.
  if (is_home && isFromTitle) {
    SetActiveHomeUI(true);
  } else {
    isHome_ = is_home;
  }
  // A title that is out already needs no second motion, and one that stays the same doesn't move
  // between the two pages.
  if (isOutTitleInfo_ || !IsTitleInfoChanged()) return;
  isOutTitleInfo_ = true;
  titleMotion_.Play(false);
}

// The page's last order counts, else the scene's first one.
void Header::OnBeforeChange(const PageStep& step) {
  const PageSceneData* scene = step.scene ? step.scene : step.context.currentSceneData;
  const PageData* page = step.Target();
  if (!step.from || !scene || !page) return;
  const auto find = [&](std::string_view command) {
    // FindLast lets a later command of the page override an earlier one; the scene is asked only
    // if the page has none.
    const CommandData* own = CommandData::FindLast(page->commands, command);
    return own ? own : scene->FindCommand(command);
  };
  const CommandData* order = find("Header");
  // Where neither page nor scene gives a Header order, the bar stays as the last page left it.
  if (!order) return;
  const bool isBackAtPopup = step.back && step.back->pageData != page;
  // On this way back the bar needs restoring only if the page being left had a Header command of
  // its own; the scene's doesn't count here.
  if (isBackAtPopup && step.from->pageData && !step.from->pageData->FindCommand("Header")) return; // it is as it was
  const CommandData* back = find("Back Button");
  // Without a Back Button command the button is there.
  const bool hasBack = !back || back->GetBool(0);
  const bool isHome = page->name.find("Home") != std::string::npos;
  // Captured by value, since a queued update runs when the step may be gone.
  const auto update = [=, title = order->GetString(0), help = order->GetBool(1), subTutorial = order->GetBool(2),
                       hidesTitle = order->GetBool(3)](Header& header) {
    header.isWanted_ = true;
    header.existBackBtn = hasBack;
    header.BeforeUpdate(title, help, subTutorial, hidesTitle, isHome);
  };
  if (Header* header = Instance()) {
    update(*header);
  } else {
    onCreate.push_back({&step.context, update});
  }
}

void Header::OnAfterClearMemory() {
  if (Header* header = Instance()) {
    header->AfterUpdate();
  } else {
    onCreate.push_back([](Header& created) { created.AfterUpdate(); });
  }
}

void Header::AfterUpdate() {
  // Each wish is taken out as it is used, so a second call without a new BeforeUpdate doesn't show
  // the bar or switch the home look again.
  if (std::exchange(isWanted_, false) && !isVisible()) ShowHeader(true, false); // who hid it may be gone
  if (const auto isHome = std::exchange(isHome_, std::nullopt)) SetActiveHomeUI(*isHome);
  ChangeBackButton(existBackBtn, false);
  if (isOutTitleInfo_) ShowTitleInfo();
}

// Both halves in one for the title and back button: the new title comes in without the old one
// going out first. The home look isn't touched.
void Header::UpdateImmediate(const std::string& title, bool exist_help, bool exist_sub_tutorial, bool hide_title) {
  TakeTitle(title);
  existHelp = exist_help;
  existSubTutorial = exist_sub_tutorial;
  hideTitle = hide_title;
  ChangeBackButton(existBackBtn, false);
  if (IsTitleInfoChanged()) ShowTitleInfo();
}

void Header::SetTitle(const std::string& title) {
  TakeTitle(title);
  // If the title is out already, the new text waits for AfterUpdate; otherwise it goes out and
  // ShowTitleInfo follows at the end of that motion. The numbers are refreshed even for an empty
  // title.
  if (!title.empty() && !isOutTitleInfo_ && IsTitleInfoChanged()) {
    titleMotion_.Play(false, false, {this, &Header::ShowTitleInfo});
  }
  UpdateInfo();
}

void Header::PlayTitleFadeIn() {
  if (!titleMotion_.isPlaying()) titleMotion_.Play(true);
}

void Header::PlayTitleFadeOut() {
  if (!titleMotion_.isPlaying()) titleMotion_.Play(false);
}

// The whole bar

void Header::ShowHeader(bool is_show, bool is_anime) {
  if (!hierarchyData) return;
  const CanvasItem& canvas = hierarchyData->canvasItem;
  // The instant way sets the state without asking for the current one; the animated way does
  // nothing if the bar is there or gone already.
  if (!is_anime) return canvas.SetOpenCloseInstant(is_show);
  if (canvas.isOpen() == is_show) return;
  if (is_show) {
    canvas.OpenUI({});
  } else {
    canvas.CloseUI(false, {});
  }
}

bool Header::isVisible() const {
  return hierarchyData && hierarchyData->canvasItem.isOpen();
}

// Battery and home button exclude each other: at home there is no need for a way there.
void Header::SetActiveHomeUI(bool is_home) {
  Show(go_Battery, is_home);
  Show(go_HomeButton, !is_home);
}

void Header::OpenByHome(bool isOpenOfficeWorkTab) {
  Show(go_Base, true);
  // The title comes back only if it was visible before OnInitialize hid it, or if the office work
  // tab opens.
  if (isOpenOfficeWorkTab || isBeforeTitleVisible_) Show(go_Title, true);
  SetActiveHomeUI(true);
  Show(go_SwitchMenu, true);
}

// An unseen button must not take touches.
void Header::ChangeBackButton(bool is_show, bool instant) {
  if (is_show == isBackButtonVisible_) return;
  isBackButtonVisible_ = is_show;
  // Shown before the motion so that it can be seen coming in. The callback reads the field, not
  // is_show, so the latest wish decides if it has changed meanwhile.
  if (is_show) Show(go_BackButton, true);
  backMotion_.Play(is_show, instant, {this, [this] { Show(go_BackButton, isBackButtonVisible_); }});
}

void Header::SwitchMenu(bool is_open, bool immediately) {
  // A call during the motion is dropped, not kept for later, even an immediate one. Otherwise
  // immediately lets an unchanged state through, which OnCreated needs to put the closed menu in
  // place.
  if (menuMotion_.isPlaying() || (is_open == isMenuOpen_ && !immediately)) return;
  isMenuOpen_ = is_open;
  // The busy hold is taken before the motion and given back at its end. Only then does the menu
  // begin or cease to catch touches, so a closed one doesn't block what lies beneath.
  menuMotion_.Play(is_open, immediately, {this, [this, busy = HoldBusy()]() mutable {
                                            busy.GiveBack();
                                            auto* group = go_Menu->Get<engine::CanvasGroup>();
                                            if (group) group->SetBlocksRaycasts(isMenuOpen_);
                                          }});
  UpdateBadges();
}

void Header::Unlock(const std::string& unlockKey, const engine::Callback<void()>& cb_end) {
  MenuDoors::Unlock(unlockKey, go_LockGuildFrame, cb_end);
}
