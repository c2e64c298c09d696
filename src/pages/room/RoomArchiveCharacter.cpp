/*
 * Shows one character of the album, with a profile tab, a tab of secrets that friendship opens, a
 * voice, and ways to costumes and stories. OnInitialize settles which character is open before
 * anything is drawn, and the methods after it read that from opened_. Events run through a table
 * of handlers, several of which refuse a character the player doesn't have. The secrets are built
 * when their tab is first opened, and the voice belongs to the profile tab. Visit history is added
 * to on opening and taken back on finalizing after [BACK].
 */
#include "pages/room/RoomArchiveCharacter.h"

#include <algorithm>

#include "cards/CharaUtility.h"
#include "cards/info/ICardInfo.h"
#include "data/tables/StoryId.h"
#include "data/tables/TextTables.h"
#include "engine/text/Utf.h"
#include "engine/ui/graphics/Text.h"
#include "game/session/PageHistoryDataManager.h"
#include "game/story/StoryManager.h"
#include "pages/room/OrganizationLogo.h"
#include "pages/room/RoomCharacterCostumeSelect.h"
#include "pages/room/RoomCharacterListItemCharaIcon.h"
#include "pages/room/SecretProfileListItem.h"
#include "shared/menus/MenuBars.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/lists/DynamicElements.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/TextProhibition.h"
#include "ui/widgets/ButtonEx.h"

DESCRIPTION_OF(RoomArchiveCharacter::Tab, on_object, off_object, btn, view)
COMPONENT_FIELDS(RoomArchiveCharacterProfile, txt_CharaName, txt_CvName, txt_CpLevel, go_CpLevel, txt_DominantHand,
                 txt_Birthday, txt_PMC, txt_Introduction, cmp_Introduction)
COMPONENT_FIELDS(RoomArchiveCharacter, cmp_CharaProfile, cmp_CharaIcon, btn_HaveCharaViewButtons,
                 go_HaveCharaViewButtons, cmp_Tab, lst_SecretList, int_TextHeight, spacePosY, newLinePosY,
                 addNewLineCount, go_IllustrationHideObjs, img_PMCLogo, go_StoryButtonDisable)

namespace {

const CharaProfileDataRow& ProfileOf(int32_t charaId) {
  // Static, because a reference to it is returned and must outlive the call.
  static const CharaProfileDataRow unknown{.blood_type = "A"};
  const auto row = CharaProfileDataContainer::Find(charaId);
  return row ? *row : unknown;
}

// In the order in which friendship opens them; there may be more of these than secrets.
std::string SecretOf(const CharaProfileDataRow& profile, size_t index) {
  // The place in this array is both the number of the secret and that of its text, so reordering
  // it changes what each rank opens.
  const std::string* secrets[] = {&profile.blood_type,   &profile.policy, &profile.habit,     &profile.favorite,
                                  &profile.strong_point, &profile.hate,   &profile.weak_point};
  return index < std::size(secrets) ? Words("room_archive_chara_profile", int32_t(index), *secrets[index]) : "";
}

std::string BirthdayOf(const CharaProfileDataRow& profile) {
  // Either part being 0 means that the birthday isn't known, and a text of its own is shown.
  if (profile.birthday_month == 0 || profile.birthday_day == 0) return Words("room_archive_chara", 7);
  return std::to_string(profile.birthday_month) + Words("room_archive_birthday", 1) +
         std::to_string(profile.birthday_day) + Words("room_archive_birthday", 2);
}

} // namespace

// The profile

void RoomArchiveCharacterProfile::SetInfo(const ICardInfo& card, const CharaProfileDataRow& profile) {
  const auto chara = CharaContainer::Find(card.data()->charaid);
  const auto organization = chara ? CharaOrganizationContainer::Find(chara->organizationid1) : nullptr;
  SetText(txt_CharaName, card.data()->name);
  SetText(txt_CvName, profile.cv_name);
  SetText(txt_DominantHand, profile.dominant_hand);
  SetText(txt_Birthday, BirthdayOf(profile));
  SetText(txt_PMC, organization ? organization->name : "");
  // A negative level is shown as 0.
  SetNumber(txt_CpLevel, std::max(card.GetCP(), 0));
  Show(go_CpLevel, CharaUtility::IsSetCPUChara(card.data()->charaid));
  cmp_Introduction->SetText(profile.introduction);
}

// Its life

engine::Task<> RoomArchiveCharacter::OnInitialize(PageEvent& ev) {
  Open(ev);
  if (opened_.card) ShowCharacter();
  if (ev.name == "[BACK]" && !opened_.isHave) { // entered forward, a touch on them tells why
    for (const auto& button : btn_HaveCharaViewButtons) {
      if (button) button->SetInteractable(false);
    }
  }
  ChangeTab(TabType::Profile);
  return {};
}

// Whoever comes back to it from elsewhere finds the same character.
void RoomArchiveCharacter::Open(PageEvent& ev) {
  PageHistoryDataManager& history = *PageHistoryDataManager::instance();
  auto& left = Visit<CharaProfile>();
  // Entered forward, the stored visit is overwritten with what was handed over; on [BACK] it is
  // only read, which brings the same character again.
  if (ev.name != "[BACK]") left = ev.Take<CharaProfile>();
  opened_ = left;
  const bool isListed = history.newest().historyType == PageHistoryDataManager::HistoryType::CharaArchive;
  const bool isBack = ev.name == "[BACK]" && isListed; // unless all detours were forgotten meanwhile
  // Coming back to a visit that is still the newest in the history adds nothing, or it would be
  // listed twice.
  if (opened_.card && !isBack) history.AddCharaArchiveHistoryData(PageManager::mainHistory());
}

void RoomArchiveCharacter::ShowCharacter() {
  cmp_CharaIcon->SetIcon(ProfileOf(opened_.charaId).imageId);
  for (const auto& cover : go_HaveCharaViewButtons) Show(cover, !opened_.isHave);
  // Remembered for SetViewObject, which must not bring back the logo of a character who has none.
  isIndependentChara_ = !LoadOrganizationLogo(img_PMCLogo, opened_.charaId);
  ShowStoryButton();
}

void RoomArchiveCharacter::ShowStoryButton() {
  const auto& stories =
      StoryManager::instance()->GetCharacterStoryLargeItems(StoryType::Chara, StoryManager::TitleFilter::None);
  // A character the player doesn't have counts as having no story, whatever the list holds.
  hasStory_ = opened_.isHave && std::ranges::any_of(stories, [this](const Detail::LargeItem& item) {
                return item.x == int32_t(StoryType::Chara) && item.llll == opened_.charaId;
              });
  Show(go_StoryButtonDisable, !hasStory_);
}

void RoomArchiveCharacter::OnPageStart() {
  SetHeaderHelp(HeaderHelp::RoomArchive, HeaderSubTutorial::RoomArchive);
  if (tab_ == TabType::Profile) PlayVoice();
}

engine::Task<> RoomArchiveCharacter::OnPostProcess(PageEvent&) {
  voice_.Stop();
  return {};
}

engine::Task<> RoomArchiveCharacter::OnLeave(PageEvent& ev) {
  voice_.Stop();
  // Leaving for a page other than GlobalMenu takes back the mark set by [BACK], so that OnFinalize
  // doesn't take an entry off the history for it.
  if (ev.page != "GlobalMenu") isPageBack_ = false;
  return {};
}

engine::Task<> RoomArchiveCharacter::OnFinalize(PageEvent&) {
  if (isPageBack_) PageHistoryDataManager::instance()->PopLookupData();
  return {};
}

void RoomArchiveCharacter::SetViewObject(bool is_view) {
  for (const auto& part : go_IllustrationHideObjs) Show(part, is_view);
  if (!isIndependentChara_) Show(img_PMCLogo, is_view);
}

// The voice

void RoomArchiveCharacter::PlayVoice() {
  // A voice that plays or is still loading goes on, so repeated calls don't lay one over another.
  if (!opened_.card || voice_.IsPlayingOrLoadingAny()) return;
  SoundManagerEx::instance()->PlayVoiceChara(opened_.charaId, SoundSettings::Current().charaVoiceId.systemProfile,
                                             SoundManagerEx::None, voice_.Next());
}

// Tabs

void RoomArchiveCharacter::ChangeTab(TabType tab) {
  tab_ = tab;
  for (size_t i = 0; i < cmp_Tab.size(); i++) {
    const bool isOn = i == size_t(tab);
    Show(cmp_Tab[i].on_object, isOn);
    Show(cmp_Tab[i].off_object, !isOn);
    Show(cmp_Tab[i].view, isOn);
    // The open tab's button is locked, and the others are freed again.
    if (cmp_Tab[i].btn) cmp_Tab[i].btn->SetInteractable(!isOn);
  }
  // The tabs switch even without a character, but their contents need the card. CreateSecretList
  // relies on this check.
  if (!opened_.card) return;
  if (tab == TabType::Profile) {
    cmp_CharaProfile->SetInfo(*opened_.card, ProfileOf(opened_.charaId));
  } else if (!std::exchange(isInitSecret_, true)) {
    CreateSecretList();
  }
}

void RoomArchiveCharacter::CreateSecretList() {
  const auto data = std::make_shared<SecretProfileListItem::SecretProfileData>();
  data->cp_level = opened_.card->GetCP();
  data->room_archive_character = this;
  DynamicElements& view = *lst_SecretList;
  const engine::Vector2 usual = view.GetModelElementSize(0);
  engine::Vector2 total{0}, place{0};
  std::optional<int> firstNew;
  view.ClearElements();
  for (const CharaRankBenefitRow& rank : CharaRankBenefitContainer::instance()->items) {
    const auto benefits = CharaRankBenefitContainerEx::BenefitsOf(rank);
    // A rank adds one secret, even if it has more than one benefit of this type.
    const bool opensSecret = std::ranges::count(benefits, CharaRankBenefitType::Profile, &CharaRankBenefit::type) > 0;
    if (!opensSecret) continue;
    // Taken before the lists grow. The levels, texts and line counts each gain one entry per turn,
    // so the same index fits all three and the element.
    const size_t index = data->text_data.size();
    data->lock_levels.push_back(rank.key);
    data->text_data.push_back(SecretOf(ProfileOf(opened_.charaId), index));
    const auto letters = int32_t(engine::Utf16Length(data->text_data.back()));
    const int32_t lines = int_TextHeight > 0 ? letters / int_TextHeight : 0;
    data->text_height.push_back(lines);
    // Extra room begins with line addNewLineCount: with 20 letters to a line and a count of 2, 45
    // letters give 2 lines and one more, while 25 give 1 line and none.
    const int32_t more = std::max(lines - addNewLineCount + 1, 0);
    const float height = usual.y + spacePosY + float(more) * newLinePosY;
    view.AddElement(0, total, place, int32_t(index), data, {usual.x, height});
    place.y += height;
    // Remembers the first secret that is open but whose effect hasn't been shown, so that the view
    // can go there; without one it goes to the top.
    if (!firstNew && data->IsOpen(index) && !data->IsEffectShown(index)) firstNew = int(index);
  }
  view.ApplyElements(total);
  view.SetFocus(firstNew.value_or(0), 0);
}

engine::Hold RoomArchiveCharacter::HoldUnLockEffect() {
  const auto setMovable = [](RoomArchiveCharacter& page, bool isMovable) {
    page.lst_SecretList->vertical = isMovable;
    if (!isMovable) page.lst_SecretList->StopMovement();
  };
  // Effects may overlap, so they are counted: the first hold stops the list, a second changes
  // nothing, and only the release of the last lets it move again.
  if (unlockEffectCount_++ == 0) setMovable(*this, false);
  // The hold may outlive the page, hence the test of self. The captured busy hold lasts exactly as
  // long as this one.
  return engine::Hold([self = engine::Ref<RoomArchiveCharacter>(this), busy = HoldBusy(), setMovable] {
    if (self && --self->unlockEffectCount_ == 0) setMovable(*self, true);
  });
}

// What the player does

bool RoomArchiveCharacter::OnEvent(PageEvent& ev) {
  using Album = RoomArchiveCharacter;
  static const PageActions<Album> actions{{"SelectProfile", &Album::SelectProfile},
                                          {"SelectSecret", &Album::SelectSecret},
                                          {"ToVoicePlayCostumeSelect", &Album::ToVoices},
                                          {"ToIllustrationCostumeSelect", &Album::ToPictures},
                                          {"ToCharaStory", &Album::ToStory}};
  // Noted before the event is passed on, as OnFinalize later decides by it whether to take an
  // entry off the history.
  if (ev.name == "[BACK]") isPageBack_ = true;
  // A handler that returns false lets Page go on with the event; true ends it here.
  return actions.Run(*this, ev) || Page::OnEvent(ev);
}

bool RoomArchiveCharacter::IsKnown(int32_t belt) const {
  // The belt is the number of the text that tells the player why this is refused.
  if (!opened_.isHave) ShowBelt("room_archive_chara", belt);
  return opened_.isHave;
}

bool RoomArchiveCharacter::SelectProfile(PageEvent&) {
  ChangeTab(TabType::Profile);
  PlayVoice();
  return false;
}

bool RoomArchiveCharacter::SelectSecret(PageEvent&) {
  // Refused before the tab changes, so the profile stays open and its voice goes on.
  if (!IsKnown(11)) return true;
  ChangeTab(TabType::Secret);
  voice_.Stop();
  return false;
}

bool RoomArchiveCharacter::ToVoices(PageEvent& ev) {
  if (!IsKnown(8)) return true;
  // Must be given before false is returned, since Page then carries on with the same event.
  ev.Give(CostumeSelect{.charaId = opened_.charaId, .type = CostumeSelectType::VoicePlay});
  return false;
}

bool RoomArchiveCharacter::ToPictures(PageEvent& ev) {
  if (!IsKnown(10)) return true;
  ev.Give(CostumeSelect{.charaId = opened_.charaId, .type = CostumeSelectType::Illustration, .archive = this});
  return false;
}

void RoomArchiveCharacter::ToStory() {
  // Worked out in ShowStoryButton, so the button's cover and this answer agree.
  if (hasStory_) {
    PostEvent("ToStory", StoryId::CreateStoryId(StoryId::CharaBookId(opened_.charaId), 0));
  } else {
    ShowBelt("room_archive_chara", 9);
  }
}
