/*
 * Opens common dialogs with a prepared event and checks what they show and which event they answer
 * with. Open defines the page, lets the test fill the event, and turns to the page. When the page
 * closes, its closing event is written to answer as name and id.
 */
#include "data/tables/TextTables.h"
#include "shared/dialogs/CommonMessage.h"
#include "shared/dialogs/CommonPulldownList.h"
#include "tests/data/tables/TableMaker.h"
#include "tests/ui/navigation/PageDesk.h"
#include "ui/text/TextEx.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/ButtonSE.h"

namespace {

struct CommonDialogTest : PageDesk {
  template <class T>
  T& Open(PageData page, const std::function<void(PageEvent&)>& fill) {
    page.noHistory = true;
    Define("System", page);
    PageEvent* ev = PageEvent::Get();
    fill(*ev);
    // The callback runs only when the page closes, so answer stays empty until the test sends a
    // closing event and lets it settle.
    Context("System").Change(page.name, ev, {pages, [this](PageEvent& closing) {
                                               answer = closing.name + ":" + std::to_string(closing.id);
                                             }});
    PageEvent::Release(ev);
    Settle();
    return *Context("System").FindPage<T>();
  }
  std::string answer;
};

TEST_F(CommonDialogTest, ShowsWhatTheEventBrings) {
  const TableMaker<StringContainer> texts(
      "string",
      "group,key,text\ncommon_dialog_button_se_cancel_text,1,いいえ\ncommon_dialog_button_se_important_page,2,"
      "Question\n");
  // The strings are the message and then the label of button 1, and the first object is the title.
  // Button 2 gets its label from the page's own definition.
  auto& dialog = Open<CommonMessage>(
      {.name = "Question", .className = "CommonMessage", .strings = {{"BUTTON2", "はい"}}}, [](PageEvent& ev) {
        ev.id = 5;
        ev.strings.SetArray({"{0}？", "いいえ"});
        ev.objects.SetArray({"確認"});
      });
  EXPECT_EQ(dialog.txt_Message->GetText(), "{0}？") << "the title is no argument of the message";
  EXPECT_EQ(dialog.txt_Title->GetText(), "確認");
  EXPECT_EQ(dialog.txt_Button1->GetText(), "いいえ");
  EXPECT_EQ(dialog.txt_Button2->GetText(), "はい");
  EXPECT_TRUE(dialog.btn_Button2->Object().IsActive());
  EXPECT_FALSE(dialog.btn_Button3->Object().IsActive()) << "a button without a label";
  // The answer carries the id that the event brought, 5, so the asker can tell which question was
  // meant.
  Context("System").SendEvent("[YES]");
  Settle();
  EXPECT_EQ(answer, "[YES]:5");
}

TEST_F(CommonDialogTest, APulldownListAnswersWithTheChosenText) {
  auto& list = Open<CommonPulldownList>({.name = "Pulldown", .className = "CommonPulldownList"}, [](PageEvent& ev) {
    ev.strings.SetArray({"a", "b", "c"});
    ev.ints.Add(1);
  });
  // The three texts are filled up with empty rows to seven.
  EXPECT_EQ(list.texts.size(), 7u);
  // Row 6 is empty, so the choice falls back to the last text, "c", whose index 2 becomes the id
  // of the answer.
  list.SendEvent("item", 6); // an empty row: the nearest text is meant
  Settle();
  list.SendEvent("[CLOSE]");
  Settle();
  EXPECT_EQ(answer, "[CLOSE]:2");
}

} // namespace
