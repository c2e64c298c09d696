/*
 * Fills a page of radio buttons with the names of the qualities and keeps the chosen one in the
 * global options. A press changes the option in memory at once and the group is then drawn again
 * from it. The options are written out only when the page gets [CLOSE] or [YES].
 */
#include "pages/start/GraphicSetting.h"

#include "data/tables/TextTables.h"
#include "engine/ui/graphics/Text.h"
#include "settings/GlobalSettings.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(GraphicSetting, swt_RadioGroup, txt_ButtonNormalTexts, txt_ButtonSelectTexts)

engine::Task<> GraphicSetting::OnInitialize(PageEvent&) {
  Initialize();
  return {};
}

void GraphicSetting::Initialize() {
  GlobalSettings& settings = *GlobalSettings::instance();
  // Replaces whatever quality was set before, so Set() below marks the device's default.
  settings.option.ingameQuality = settings.GetDefaultOptionInGameQuality();
  Set();
  constexpr int32_t firstName = 1010; // of the qualities
  for (const auto* texts : {&txt_ButtonNormalTexts, &txt_ButtonSelectTexts}) {
    for (size_t i = 0; i < texts->size(); i++) {
      // Names follow the order of the buttons: the third, i = 2, takes text 1012.
      const std::string& name = Words("option", firstName + int32_t(i));
      if (engine::Text* text = (*texts)[i].Get()) text->SetText(name);
    }
  }
}

void GraphicSetting::Set() {
  swt_RadioGroup->SetActiveSwitcherIndex(GlobalSettings::Current().option.ingameQuality);
}

void GraphicSetting::Save() {
  GlobalSettings::instance()->SaveOption();
}

bool GraphicSetting::OnEvent(PageEvent& ev) {
  if (ev.name == "Radio") {
    GlobalSettings::Option& option = GlobalSettings::instance()->option;
    option.ingameQuality = option.graphicQuorinAdventureQuality = ev.id;
    Set();
    return true;
  }
  // After the save the event still goes on to Page.
  if (ev.name == "[CLOSE]" || ev.name == "[YES]") Save();
  return Page::OnEvent(ev);
}
