// Pages and the templates that they bring: hometop.page.txt is the page HomeTop, hometop.badge.page.txt its template
// "badge".
#include <set>

#include "PageDraft.h"
#include "PageScenes.h"
#include "PageTemplate.h"
#include "engine/describe/JsonValue.h"
#include "engine/text/Strings.h"
#include "tools/packer/Digest.h"
#include "tools/packer/ReferenceScan.h"
#include "tools/packer/TextKind.h"
#include "tools/packer/pictures/PagePictures.h"

namespace {

// What all pages are made of.
struct PageMaker {
  // Each page's conversion holds the one PageMaker through a shared pointer, so colours, kinds and
  // pictures are read once and live on after ListPages returns.
  PageKinds kinds;
  PagePictures pictures;

  void Convert(const std::string& text, const std::string& path, const std::string& name, Conversion& conversion) {
    const PageTemplate page(ReadTextLines(text, path), kinds,
                            [this](std::string_view picture) { return pictures.Find(picture); });
    // Handed over before the check for empty JSON, so a page that can't be made still tells why,
    // though it adds no asset.
    conversion.complaints = page.complaints;
    if (page.json.empty()) return;
    engine::JsonValue json;
    if (auto parsed = engine::JsonValue::Parse(page.json, json); !parsed) return conversion.Complain(parsed.error);
    ReferenceScan(page.json, conversion, ReferenceScan::Source::Made).ScanObject(json);
    // An asset that a text names by its path gets the place in that text as its source.
    for (Need& need : conversion.needs) {
      if (const auto place = page.places.find(need.name); place != page.places.end()) need.source = place->second;
    }
    conversion.Add(AssetType::Template, name, page.json);
  }
};

void ListPages(TextAssets& assets) {
  const auto maker = std::make_shared<PageMaker>(PageMaker{PageKinds(*assets.texts), PagePictures(assets.pictures)});
  assets.complaints.insert(assets.complaints.end(), maker->kinds.complaints.begin(), maker->kinds.complaints.end());
  // Part of each page's digest, so a change to a colour, a kind or a picture changes the digests
  // of all pages.
  const std::string common = assets.texts->DigestOf({".colours.txt", ".kinds.txt"}) + maker->pictures.Digest();
  std::set<std::string> names;
  const auto add = [&](const std::string& name, const std::string& path, const std::string& text) {
    // The first of a name wins; texts come before drafts.
    if (!names.insert(name).second) return;
    Digest digest;
    digest.Add(common);
    digest.Add(text);
    assets.assets.push_back(
        {"xor/one/ui_prefab/" + name, path, digest.Text(),
         [maker, name, path, text](Conversion& conversion) { maker->Convert(text, path, name, conversion); }});
  };
  const PageScenes scenes(*assets.texts);
  // Keyed in lower case to match the names of the files. The pointers lead into scenes, which must
  // outlive this map.
  std::map<std::string, const PageScenes::Page*> defined;
  for (const PageScenes::Scene& scene : scenes.scenes) {
    for (const PageScenes::Page& page : scene.pages) defined[engine::ToLower(page.name)] = &page;
  }
  for (const ContentTexts::File& file : assets.texts->Find(".page.txt")) {
    if (file.name.starts_with("sample")) continue; // only in pictures
    // "hometop.badge" looks up the page "hometop" and is added as "badge". Without a point, npos +
    // 1 is 0, so "hometop" keeps its whole name and is never put off.
    const size_t point = file.name.find('.');
    const auto page = defined.find(file.name.substr(0, point));
    const bool isForLater = point != file.name.npos && page != defined.end() && !page->second->FindOwnClass();
    if (isForLater) continue; // a page's class takes its templates
    add(file.name.substr(file.name.rfind('.') + 1), file.path, file.text);
  }
  for (const auto& [name, page] : defined) {
    const engine::ComponentClass* own = page->FindOwnClass();
    // Only a page with a class of its own and no text gets a draft.
    if (own && !names.contains(name)) add(name, "the draft of " + name, DraftPage(*own));
  }
}

const TextKind pages(ListPages);

} // namespace
