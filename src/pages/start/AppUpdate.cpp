/*
 * Consumes [YES] so that the dialog stays open, and turns BLOCKER into [CLOSE].
 */
#include "pages/start/AppUpdate.h"

bool AppUpdate::OnEvent(PageEvent& ev) {
  if (ev.name == "[YES]") return true;
  if (ev.name != "BLOCKER") return CommonMessage::OnEvent(ev);
  PostEvent("[CLOSE]");
  return true;
}
