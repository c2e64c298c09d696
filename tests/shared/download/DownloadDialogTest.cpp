/*
 * Opens the download dialogs as pages, presses their buttons and checks the texts, the answer and
 * what is remembered. Sizes go in as the longs of the opening event, and the closing event comes
 * back as one string in answer. Choices about voices pass through GlobalSettings and the
 * preferences, so a test sets the options before it opens a page. The tips screen and the bar are
 * no pages here: they are cloned from templates and called directly.
 */
#include "data/player/PlayerPrefsWrapper.h"
#include "data/tables/EventTables.h"
#include "data/tables/TextTables.h"
#include "engine/files/Preferences.h"
#include "settings/GlobalSettings.h"
#include "shared/download/DownloadAdditionContents.h"
#include "shared/download/DownloadAll.h"
#include "shared/download/DownloadBar.h"
#include "shared/download/DownloadTipsScreen.h"
#include "tests/assets/StorageFolder.h"
#include "tests/data/tables/TableMaker.h"
#include "tests/ui/navigation/PageDesk.h"
#include "ui/text/TextEx.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

namespace {

struct DownloadDialogTest : PageDesk {
  DownloadDialogTest() {
    engine::Preferences::Current().DeleteAll(); // it lives until the process ends
    options = &engine::SceneObject::Create("settings").Add<GlobalSettings>();
  }

  // Settles before it looks for the page, so the texts can be checked at once. The sizes are read
  // by position: in the dialogs that know about voices, the second one is theirs.
  template <class T>
  T& Open(const char* page, const std::vector<int64_t>& sizes) {
    // Defined at the first use only, since the loops open the same page several times.
    if (!container->FindPage(page)) Define("System", {.name = page, .className = page, .noHistory = true});
    // Emptied first, so an answer of the dialog before can't pass for one of this.
    answer.clear();
    PageEvent::Var ev;
    ev.Create();
    ev->longs.SetArray(sizes);
    // Written as name, number of ints, first int: "[YES]:1:1" is a yes with the single int 1.
    // "[NO]:0:0" carries no ints, and GetInt(0) then gives 0.
    Context("System").Change(page, ev.obj(), {pages, [this](PageEvent& closing) {
                                                answer = closing.name + ":" + std::to_string(closing.ints.Count()) +
                                                         ":" + std::to_string(closing.GetInt(0));
                                              }});
    Settle();
    return *Context("System").FindPage<T>();
  }
  void Press(const char* event, int id = 0) {
    Context("System").SendEvent(event, id);
    Settle();
  }

  const StorageFolder folder;
  engine::Ref<GlobalSettings> options;
  std::string answer;
};

constexpr int64_t megabyte = 1 << 20;

TEST_F(DownloadDialogTest, TellsTheSizeInMegabytes) {
  // 50000 bytes are about 0.048 MB and would round to 0.0, but whatever isn't zero shows at least
  // 0.1. Whole numbers come without a decimal, as 3000 does.
  struct {
    int64_t bytes;
    std::string text;
  } const cases[] = {{0, "( 0 MB )"},
                     {1, "( 0.1 MB )"},
                     {50000, "( 0.1 MB )"},
                     {megabyte * 3 / 2, "( 1.5 MB )"},
                     {3000 * megabyte, "( 3000 MB )"}};
  for (const auto& [bytes, text] : cases) {
    EXPECT_EQ(Open<DownloadDialog>("DownloadDialog", {bytes}).txt_DataSize->GetText(), text);
    Press("[NO]");
  }
}

TEST_F(DownloadDialogTest, AllCanBeFetchedWhenThereIsSomething) {
  // Set to true so that the yes with voices has something to take back.
  options->option.systemVoiceDelete = true;
  // Nothing is left but 2 MB of voices, so the yes button stays off until they are selected.
  auto& dialog = Open<DownloadAll>("DownloadAll", {0, 2 * megabyte});
  EXPECT_EQ(dialog.txt_DataSize->GetText(), "( 0 MB )");
  EXPECT_FALSE(dialog.btn_Button1->Interactable());
  Press("SelectVoice");
  EXPECT_EQ(dialog.txt_DataSize->GetText(), "( 2 MB )");
  EXPECT_TRUE(dialog.btn_Button1->Interactable());
  Press("[YES]");
  EXPECT_EQ(answer, "[YES]:1:1");
  EXPECT_FALSE(options->option.systemVoiceDelete) << "they were fetched to stay";
}

TEST_F(DownloadDialogTest, TheOptionsDecideAboutVoices) {
  using enum SystemVoiceDownloadType;
  // The voices count only when they are going to be fetched: AlwaysDownload gives 1 + 1 = 2 MB and
  // the int 1. Without voices to fetch, it shows the same part as AlwaysNone, and so does Confirm.
  // Confirm with voices asks, and starts from no: 1 MB and the int 0.
  struct {
    SystemVoiceDownloadType option;
    int64_t voices;
    int part; // asked, with voices, without
    std::string size, answer;
  } const cases[] = {{AlwaysNone, megabyte, 2, "( 1 MB )", "[YES]:1:0"},
                     {AlwaysDownload, megabyte, 1, "( 2 MB )", "[YES]:1:1"},
                     {AlwaysDownload, 0, 2, "( 1 MB )", "[YES]:1:0"},
                     {Confirm, 0, 2, "( 1 MB )", "[YES]:1:0"},
                     {Confirm, megabyte, 0, "( 1 MB )", "[YES]:1:0"}};
  for (const auto& expected : cases) {
    options->option.systemVoiceDownload = expected.option;
    auto& dialog = Open<DownloadAdditionContents>("DownloadAdditionContents", {megabyte, expected.voices});
    const engine::RectTransform* parts[] = {dialog.rt_YesVoiceCheck.Get(), dialog.rt_NoVoiceCheck.Get(),
                                            dialog.rt_StorySkipCheck.Get()};
    // The part is an index into this array, and exactly one of the three may be active.
    for (int i = 0; i < 3; i++) EXPECT_EQ(parts[i]->Object().IsActive(), i == expected.part) << i;
    EXPECT_EQ(dialog.txt_DataSize3->GetText(), expected.size);
    Press("[YES]");
    EXPECT_EQ(answer, expected.answer);
  }
}

TEST_F(DownloadDialogTest, WhoWantsNoVoicesFetchesNothingForThem) {
  options->option.systemVoiceDownload = SystemVoiceDownloadType::Confirm;
  const auto& dialog = Open<DownloadAdditionContents>("DownloadAdditionContents", {0, megabyte});
  EXPECT_EQ(dialog.txt_DataSize->GetText(), "( 0 MB )");
  Press("Radio", 1);
  EXPECT_EQ(dialog.txt_DataSize->GetText(), "( 1 MB )");
}

TEST_F(DownloadDialogTest, AChoiceAboutVoicesIsRemembered) {
  constexpr auto key = "DownloadAdditionContents_radio";
  options->option.systemVoiceDownload = SystemVoiceDownloadType::Confirm;
  auto open = [this]() -> DownloadAdditionContents& {
    auto& dialog = Open<DownloadAdditionContents>("DownloadAdditionContents", {megabyte, megabyte});
    return dialog;
  };
  open();
  Press("Radio", 1);
  Press("[NO]");
  EXPECT_EQ(answer, "[NO]:0:0");
  // The default of -1 tells a key that was never written from a stored 0.
  EXPECT_EQ(PlayerPrefsWrapper::GetInt(key, -1), -1) << "only a yes counts";

  open();
  Press("Radio", 1);
  Press("[YES]");
  EXPECT_EQ(PlayerPrefsWrapper::GetInt(key, -1), 1);
  // The radio choice is kept apart from the option, which stays at Confirm, so the dialog asks
  // again next time.
  EXPECT_EQ(options->option.systemVoiceDownload, SystemVoiceDownloadType::Confirm);

  // The remembered yes is chosen already when the dialog opens, hence 1 + 1 MB without a press.
  EXPECT_EQ(open().txt_DataSize->GetText(), "( 2 MB )");
  // This switch, unlike the radio, changes the option itself once the yes follows.
  Press("VoiceDownload");
  Press("[YES]");
  EXPECT_EQ(answer, "[YES]:1:1");
  EXPECT_EQ(options->option.systemVoiceDownload, SystemVoiceDownloadType::AlwaysDownload);
}

TEST_F(DownloadDialogTest, TipsComeFromTheirCategory) {
  const TableMaker<DownloadTipsContainer> table(
      "downloadtips", "group,title,description,imageId\nIN_GAME,Light,It is bright.,0\nOTHER,Dark,It is not.,0\n");
  auto& tips = *engine::SceneObject::Clone(*engine::MakeTemplate<DownloadTipsScreen>()).Get<DownloadTipsScreen>();
  tips.SetTips("IN_GAME");
  // The row with imageId 0 fills the entry at index 1, and the one at index 0 stays hidden.
  EXPECT_EQ(tips.txt_DetailTexts[1]->GetText(), "It is bright.");
  EXPECT_TRUE(tips.go_Tips[1]->IsActive());
  EXPECT_FALSE(tips.go_Tips[0]->IsActive());
  // No row has this group, so both the tip shown before and the background must go.
  tips.SetTips("NONE");
  EXPECT_FALSE(tips.go_Tips[1]->IsActive() || tips.go_Background->IsActive());
}

TEST_F(DownloadDialogTest, TheBarTellsThePercentage) {
  auto& bar = *engine::SceneObject::Clone(*engine::MakeTemplate<DownloadBar>()).Get<DownloadBar>();
  EXPECT_FALSE(bar.go_Base->IsActive());
  // In automatic mode the bar hides itself while nothing is fetched, which would undo
  // SetVisible(true). The end of the test turns the mode on again to see just that.
  bar.autoVisibleMode = false;
  bar.SetVisible(true);
  bar.SetProgress(0.5f);
  Settle(2);
  EXPECT_TRUE(bar.go_Base->IsActive());
  EXPECT_EQ(bar.txt_ProgressText->GetText(), "50.00%");
  bar.autoVisibleMode = true;
  Settle(2);
  EXPECT_FALSE(bar.go_Base->IsActive()) << "nothing is being fetched";
}

} // namespace
