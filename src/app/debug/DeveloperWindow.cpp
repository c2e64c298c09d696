/*
 * Draws a panel of buttons over the game and runs the chosen row's function with the number that
 * is set there. The rows are gathered anew at each drawing, for the last page in the main
 * context's hierarchy, so the panel follows the player from page to page. Add makes the object
 * that carries the window, together with DebugSettings.
 */
#include "app/debug/DeveloperWindow.h"

#include "app/debug/DeveloperRows.h"
#include "app/debug/GUIScreenSizeFitter.h"
#include "engine/objects/SceneObject.h"
#include "settings/DebugSettings.h"
#include "ui/navigation/PageManager.h"

COMPONENT_FIELDS(DeveloperWindow)

void DeveloperWindow::Add() {
  engine::SceneObject& object = engine::SceneObject::Create("Developers");
  object.KeepAcrossScenes();
  object.Add<DebugSettings>().enableAdminCommand = true;
  object.Add<DeveloperWindow>();
}

void DeveloperWindow::OnDrawControls(PanelControls& controls) {
  constexpr float left = 44, top = 96, width = 260, line = 26;
  const auto pages = PageManager::instance();
  // Null while there is no PageManager, no main context or no page; then only the DEV button is
  // drawn.
  const PageHierarchy::Data* front = pages && pages->mainContext ? pages->mainContext->hierarchy.last() : nullptr;
  GUIScreenSizeFitter::BeginGUI();
  if (controls.Button({0, top, 40, line}, "DEV")) isOpen = !isOpen;
  if (isOpen && front) {
    std::vector<const DeveloperRow*> rows;
    for (const DeveloperRow& row : DeveloperRows()) {
      if (row.page == front->name) rows.push_back(&row);
    }
    // Two lines more than there are rows, for the title and for the number: 3 rows make it 26 * 5
    // + 4 = 134 high.
    controls.Box({left, top, width, line * float(rows.size() + 2) + 4}, front->name);
    if (controls.Button({left + 4, top + line, 40, line - 2}, "-")) number--;
    controls.Label({left + 56, top + line + 5, 80, line}, std::to_string(number));
    if (controls.Button({left + 100, top + line, 40, line - 2}, "+")) number++;
    if (controls.Button({left + 144, top + line, 52, line - 2}, "+ 10")) number += 10;
    if (controls.Button({left + 200, top + line, 56, line - 2}, "x 10")) number *= 10;
    for (size_t i = 0; i < rows.size(); i++) {
      // The first row stands at 96 + 26 * 2 = 148, just below the line of the number.
      const engine::Rect place{left + 4, top + line * float(i + 2), width - 8, line - 2};
      if (controls.Button(place, rows[i]->name)) rows[i]->act(number);
    }
  }
  // Outside of the condition, because BeginGUI has run in any case and its transform must be taken
  // back.
  GUIScreenSizeFitter::EndGUI();
}
