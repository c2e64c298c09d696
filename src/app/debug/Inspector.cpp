#include "app/debug/Inspector.h"

#include <algorithm>
#include <utility>

#include "app/start/Visitor.h"
#include "engine/base/Log.h"
#include "engine/device/Screen.h"
#include "engine/draw/Sprite.h"
#include "engine/objects/World.h"
#include "engine/text/Format.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/RawImage.h"
#include "engine/ui/graphics/Text.h"
#include "pages/home/HomeTop.h"
#include "shared/menus/Header.h"
#include "ui/navigation/PageData.h"
#include "ui/navigation/PageManager.h"

namespace {

bool IsInSight(const engine::Graphic& graphic) {
  const auto* shape = graphic.Object().Get<engine::RectTransform>();
  auto* canvas = graphic.Object().GetAbove<engine::Canvas>();
  if (!graphic.IsRunning() || !shape || !canvas) return false;
  const engine::Vector2 size = engine::Screen::Current().Size();
  const engine::Vector2 place = shape->LocalToScreen(shape->LocalRect().Center(), canvas->GetCamera());
  return place.x >= 0 && place.y >= 0 && place.x <= size.x && place.y <= size.y;
}

// The way back ends at the page in front, and what lies below that lies on the way, too: another one would be returned
// to, as it was then.
std::string WrongWay(PageContextBase& main) {
  const auto& names = main.history.GetList().datas;
  std::string there, way;
  bool isRight = true;
  int at = 0;
  for (const PageHierarchy::Data* page : main.hierarchy.dataList.datas) {
    // A dialog has a name there only when something was opened from it.
    const bool isNamed = std::ranges::find(names, page->name) != names.end();
    if (!page->pageData || (page->pageData->noHistory && !isNamed)) continue;
    while (at < main.history.count() && main.history.Get(at) != page->name) at++;
    isRight &= at < main.history.count();
    there += " " + page->name;
  }
  for (const std::string& name : names) way += " " + name;
  if (there.empty() || (isRight && there.ends_with(" " + main.history.last()))) return "";
  return engine::Format("the way back is{0}, but there are{1}", way, there);
}

// The page that fills the screen, below all dialogs; null while there is none.
const PageHierarchy::Data* WholePage(const PageContextBase& main) {
  const auto& pages = main.hierarchy.dataList.datas;
  const auto isWhole = [](const PageHierarchy::Data* page) { return page->pageData && !page->pageData->popup; };
  const auto found = std::find_if(pages.rbegin(), pages.rend(), isWhole);
  return found != pages.rend() ? *found : nullptr;
}

// It says in its definition whether the header belongs there. At home it is away with the tabs while somebody speaks,
// and when the player wants to see nothing but the room.
std::string MissingHeader(const PageHierarchy::Data* page) {
  const Header* header = Header::Instance();
  const auto* home = page->page ? page->page->As<HomeTop>() : nullptr;
  const bool isListening = home && home->go_Tab && !home->go_Tab->IsActiveSelf();
  const bool isLooking = home && home->go_HomeHideBlocker && home->go_HomeHideBlocker->IsActiveSelf();
  const bool isWanted = page->pageData->FindCommand("Header") && !isListening && !isLooking;
  if (!isWanted || (header && header->isVisible())) return "";
  return page->name + (header ? " hides the header" : " has no header");
}

// Names with a stem are those that a class fills: what still shows its first text or person is a sample. A picture
// without any is a white square.
std::string SampleOf(const engine::MeshGraphic& graphic) {
  if (graphic.Drawing().vertices.empty()) return "";
  const std::string& name = graphic.Object().Name();
  if (const auto* text = dynamic_cast<const engine::Text*>(&graphic)) {
    if (text->isTold || text->GetText().empty() || !name.starts_with("txt_")) return "";
    return engine::Format("{0} says '{1}'", name, text->GetText());
  }
  if (!name.starts_with("img_")) return "";
  const auto* photo = dynamic_cast<const engine::RawImage*>(&graphic);
  const auto* image = dynamic_cast<const engine::Image*>(&graphic);
  if (image && image->isTold) return "";
  const engine::Sprite* sprite = image ? image->ShownSprite() : nullptr;
  const bool isPlain = !sprite && !(photo && photo->GetTexture()) && !graphic.Drawing().texture;
  if (isPlain && graphic.GetColor() == engine::Color::White) return name + " is a white square";
  return sprite && sprite->Name().starts_with("card_") ? name + " shows " + sprite->Name() : "";
}

} // namespace

void Inspector::Look(const std::string& steps) {
  const auto pages = PageManager::instance();
  if (!pages || !pages->mainContext || pages->isBusyTotal() || !Visitor::IsResting()) return;
  PageContextBase& main = *pages->mainContext;
  if (!main.hierarchy.last()) return;             // the game begins anew
  const bool isTitle = main.FindPage("TitleTop"); // nobody goes back there, and what was interrupted prepares its way
  if (!isTitle) Tell(WrongWay(main), steps);
  // What lies above may need all of the screen, and later the player may have hidden it, to see the picture alone.
  const PageHierarchy::Data* screen = WholePage(main);
  if (screen && screen->name == Visitor::FrontPage() && std::exchange(screen_, screen->name) != screen->name) {
    Tell(MissingHeader(screen), steps);
  }
  LookForSamples(steps);
}

void Inspector::LookForSamples(const std::string& steps) {
  for (const engine::MeshGraphic* graphic : engine::World::Current().GetAll<engine::MeshGraphic>()) {
    const std::string sample = SampleOf(*graphic);
    if (!sample.empty() && IsInSight(*graphic)) Tell(sample + " by itself on " + Visitor::FrontPage(), steps);
  }
}

void Inspector::Tell(const std::string& fault, const std::string& steps) {
  if (!fault.empty() && told_.insert(fault).second) engine::LogError("inspector", fault + " after " + steps);
}
