/*
 * Makes a picture of a page from its text. Build turns the page's file, or else a draft, into page
 * objects; Show fills them with samples, places them and clones them as scene objects into the
 * canvas. Draw puts a background or a darkened page behind, runs a few frames, reads the screen
 * and checks the result for faults. Sprites stay in shown_ from one call to the next. Many
 * problems on the way end up in the complaints, and drawing goes on with what there is.
 */
#include "PageStudio.h"

#include "PageFaults.h"
#include "PageSamples.h"
#include "engine/device/Screen.h"
#include "engine/draw/GraphicsContext.h"
#include "engine/draw/Shader.h"
#include "engine/objects/Template.h"
#include "engine/text/Strings.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/widgets/InputField.h"
#include "tools/packer/pages/PageBuilder.h"
#include "tools/packer/pages/PageDraft.h"
#include "tools/packer/pages/PageFields.h"
#include "tools/packer/pages/PagePlacement.h"
#include "tools/packer/pages/PageScenes.h"
#include "tools/packer/pages/PageTemplate.h"
#include "tools/packer/texts/TextError.h"
#include "ui/effects/FixedUV.h"
#include "ui/images/AspectRatioFitter.h"
#include "ui/images/ImageText.h"
#include "ui/images/MeshImage.h"
#include "ui/images/SplitAlphaRawImage.h"
#include "ui/root/RectScaler.h"
#include "ui/root/ScreenSizeScaler.h"
#include "ui/text/RichText.h"
#include "ui/text/RoomForWords.h"

using engine::SceneObject;
using engine::Sprite;

namespace {

// Of several in one place the game shows one at a time.
void HideTwins(PageObject& object) {
  // A layout group places its children itself, so equal spans below it don't mean that they share
  // a place.
  const bool isArranged = std::ranges::any_of(
      object.parts, [](const PageObject::Part& part) { return part.className.ends_with("LayoutGroup"); });
  const auto isSame = [](const PageObject::Span& a, const PageObject::Span& b) {
    return a.startShare == b.startShare && a.start == b.start && a.endShare == b.endShare && a.end == b.end;
  };
  for (size_t i = 1; i < object.children.size(); i++) {
    PageObject &before = *object.children[i - 1], &twin = *object.children[i];
    // Only neighbours are compared, but a hidden one still counts as the one before, so of three
    // twins in a row just the first stays visible.
    const bool isTwin = !isArranged && before.name == twin.name && twin.name.find('_') != std::string::npos &&
                        isSame(before.x, twin.x) && isSame(before.y, twin.y);
    if (isTwin) twin.isActive = false;
  }
  for (auto& child : object.children) HideTwins(*child);
}

// The game's own components want the game around them. Those that draw don't, unless it brings their picture, nor do
// some that arrange or take texts.
bool LivesAlone(const engine::ComponentClass& type) {
  // Telling what a class is takes an instance of it, so the answer is kept and each class is
  // created for this only once.
  static std::map<const engine::ComponentClass*, bool> known;
  const auto found = known.find(&type);
  if (found != known.end()) return found->second;
  const std::unique_ptr<engine::Component> component(type.create());
  const engine::Component& own = *component;
  // This is how GCC and Clang begin the names of types in the namespace: engine::Image is
  // "N6engine5ImageE", where 6 is the length of "engine".
  const bool isOfEngine = std::string_view(typeid(own).name()).starts_with("N6engine");
  const bool isFilledByGame = dynamic_cast<const MeshImage*>(&own) || dynamic_cast<const SplitAlphaRawImage*>(&own) ||
                              dynamic_cast<const ImageText*>(&own);
  const bool needsNoGame = dynamic_cast<const RectScaler*>(&own) || dynamic_cast<const ScreenSizeScaler*>(&own) ||
                           dynamic_cast<const AspectRatioFitter*>(&own) || dynamic_cast<const FixedUV*>(&own) ||
                           dynamic_cast<const engine::InputField*>(&own) || dynamic_cast<const RoomForWords*>(&own);
  return known[&type] = isOfEngine || needsNoGame || (dynamic_cast<const engine::Graphic*>(&own) && !isFilledByGame);
}

void KeepWhatDraws(PageObject& object) {
  // Parts without a known type stay, as there is nothing to create and ask.
  std::erase_if(object.parts, [](const PageObject::Part& part) { return part.type && !LivesAlone(*part.type); });
  for (auto& child : object.children) KeepWhatDraws(*child);
}

// Dialogs darken what is below them.
bool IsDialog(const PageObject& page) {
  return std::ranges::any_of(page.parts, [](const PageObject::Part& part) {
    const auto blocker = part.fields.find("blockerType");
    return blocker != part.fields.end() && blocker->second.text == "Color";
  });
}

engine::Image& AddWhole(SceneObject& canvas) {
  SceneObject& object = SceneObject::Create("whole", &canvas);
  auto& place = object.Add<engine::RectTransform>();
  // Anchors in opposite corners and no extra size make it as large as the canvas, whatever size
  // that has.
  place.SetAnchors({0, 0}, {1, 1});
  place.SetSizeDelta({0, 0});
  return object.Add<engine::Image>();
}

} // namespace

// Members are made in the order of the header, not of this list: texts has to stand before
// pictures_ and kinds_, and pictures_ before pagePictures_, as each is made from the earlier ones.
PageStudio::PageStudio(const std::string& content, const std::string& keptFolder)
    : texts(std::make_shared<const ContentTexts>(ContentTexts::Read(content))),
      pictures_(std::make_shared<const Pictures>(*texts, keptFolder)),
      pagePictures_(pictures_),
      kinds_(*texts) {
  Complain(pictures_->complaints);
  Complain(kinds_.complaints);
  engine::Shader::SetFolder(content + "/shaders");
}

PageStudio::~PageStudio() = default;

void PageStudio::Complain(std::vector<std::string> more) {
  for (std::string& complaint : more) {
    // Each complaint is kept once, so pages that share a missing picture don't repeat it.
    if (std::ranges::find(complaints, complaint) == complaints.end()) complaints.push_back(std::move(complaint));
  }
}

Sprite* PageStudio::SpriteOf(const std::string& name) {
  Shown& shown = shown_[name];
  // A name that failed has an empty entry here, so it is tried again the next time.
  if (shown.sprite) return shown.sprite.get();
  const size_t part = name.find('#');
  // "icons#star" is looked up as "star", while the whole name stays the key in shown_ and stands
  // in the complaint.
  const std::string own = part == name.npos ? name : name.substr(part + 1);
  const WantedPicture* known = pictures_->Find(own);
  const WantedPicture wanted = known ? *known : WantedPicture{.path = own, .names = own};
  const Pictures::Drawing drawing = pictures_->Compose(wanted);
  Complain(drawing.complaints);
  std::string reason;
  // After complaints from Compose no pixels are drawn and the reason stays empty, so nothing is
  // reported twice.
  const std::optional<engine::Picture> picture =
      drawing.complaints.empty() ? pictures_->DrawPixels(drawing, reason) : std::nullopt;
  if (!picture) {
    if (!reason.empty()) Complain({name + ": " + reason});
    return nullptr;
  }
  shown.texture = std::make_unique<engine::Texture>(*picture);
  // The picture is drawn larger by its scale, so its border grows too: 10 at a scale of 2 is 20
  // pixels, and 2 pixels per unit make that 10 units again.
  const engine::Vector4 border = pictures_->FrameOf(wanted).border * wanted.scale;
  shown.sprite = std::make_unique<Sprite>(shown.texture.get(),
                                          engine::Rect{0, 0, float(picture->width), float(picture->height)}, border);
  shown.sprite->pixelsPerUnit = wanted.scale;
  return shown.sprite.get();
}

// Empty when there is no such page, or it has no class yet.
std::string PageStudio::DraftOf(const std::string& name) const {
  const PageScenes defined(*texts);
  for (const PageScenes::Scene& scene : defined.scenes) {
    for (const PageScenes::Page& page : scene.pages) {
      // The name to look for has to be in lower case, as only the page's own name is converted:
      // "TitleTop" is found as "titletop".
      if (engine::ToLower(page.name) == name && page.FindOwnClass()) return DraftPage(*page.FindOwnClass());
    }
  }
  return "";
}

PageStudio::Page PageStudio::Build(const std::string& name) {
  const std::vector<ContentTexts::File> files = texts->Find(".page.txt");
  const auto file = std::ranges::find(files, name, &ContentTexts::File::name);
  // A draft is made only when the page has no file, so a written page wins over it.
  const std::string draft = file == files.end() ? DraftOf(name) : "";
  Page page;
  if (file == files.end() && draft.empty()) {
    Complain({"there is no " + name + ".page.txt"});
    return page;
  }
  PageBuilder builder(kinds_);
  try {
    // The lines are stored in the page before the objects are built, because these point into
    // them. Moving the page later leaves the elements of the vector where they are, so the
    // pointers stay good.
    page.lines = ReadPageLines(draft.empty() ? ReadTextLines(file->text, file->path) : ReadTextLines(draft, name));
    page.top = builder.Build(page.lines);
  } catch (const TextError& error) {
    // The page then has no top, which Show takes as nothing to do; Draw still returns a picture.
    Complain({error.what()});
  }
  Complain(builder.complaints);
  return page;
}

// A sample, else what the page itself puts there in the game.
std::string PageStudio::BehindOf(const std::string& page) const {
  if (const auto sample = kinds_.behind.find(page); sample != kinds_.behind.end()) return sample->second;
  const PageScenes defined(*texts);
  for (const PageScenes::Scene& scene : defined.scenes) {
    for (const PageScenes::Page& other : scene.pages) {
      if (other.name != page && other.className != page) continue;
      const auto command = std::ranges::find(other.commands, "Background", &PageScenes::Command::name);
      if (command != other.commands.end() && !command->args.empty()) return command->args[0];
    }
  }
  // The entry "page" serves those for which nothing else was found. An empty answer makes
  // ShowBehind add nothing.
  const auto others = kinds_.behind.find("page");
  return others == kinds_.behind.end() ? "" : others->second;
}

void PageStudio::ShowBehind(const std::string& page, SceneObject& canvas) {
  const std::string behind = BehindOf(page);
  Sprite* sprite = behind.empty() ? nullptr : SpriteOf(behind);
  if (!sprite) return;
  engine::Image& image = AddWhole(canvas);
  image.SetSprite(sprite);
  // It covers the screen in its own shape.
  const engine::Vector2 size = sprite->Size();
  const engine::Vector2 screen = canvas.Get<engine::RectTransform>()->Size();
  auto& place = *image.Object().Get<engine::RectTransform>();
  place.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  // The larger factor wins, so no edge stays bare: on a canvas of 1136 by 640, a picture of 1024
  // by 768 grows by 1.109 to 1136 by 852, and what is too high hangs over.
  place.SetSizeDelta(size * std::max(screen.x / size.x, screen.y / size.y));
}

void PageStudio::Show(Page page, SceneObject& canvas) {
  if (!page.top) return;
  // Only the first page on a canvas gets a background; a dialog finds the page below it already
  // there.
  if (canvas.ChildCount() == 0) ShowBehind(page.top->name, canvas);
  PageFields fields([this](std::string_view picture) { return pagePictures_.Find(picture); });
  // The order matters: samples add rows and choose sprites, so they come before pictures are sized
  // and objects placed. HideTwins compares places, so it follows later.
  PageSamples(kinds_).Fill(*page.top);
  fields.SizePictures(*page.top);
  PlaceObjects(*page.top);
  fields.Fill(*page.top);
  Complain(fields.complaints);
  unplaced_ = std::move(fields.unplaced);
  HideTwins(*page.top);
  // Comes before the template is made, so that components which need the game aren't part of it.
  KeepWhatDraws(*page.top);

  std::vector<std::string> faults;
  const auto findSprite = [this](std::string_view asset, const engine::Type&) { return SpriteOf(std::string(asset)); };
  // This template goes when Show ends; the canvas gets a clone of it, which stays until Draw
  // destroys the canvas.
  const std::unique_ptr<SceneObject> made = engine::TemplateFromJson(TemplateJsonOf(*page.top), findSprite, &faults);
  for (const std::string& fault : faults) Complain({page.lines[0].place + ": " + fault});
  if (!made) return;
  // Nobody waits until somebody has finished speaking.
  shownPage_ = &SceneObject::Clone(*made, &canvas);
  for (RichText* text : shownPage_->GetAllBelow<RichText>()) {
    text->ForceUpdateText(std::string(text->GetText()));
    text->ShowImmediately();
  }
}

engine::Picture PageStudio::Draw(const std::string& name, int width, int height) {
  engine::Screen::Current().Resize(width, height);
  SceneObject& canvas = SceneObject::Create("canvas");
  canvas.Add<engine::Canvas>();
  canvas.Add<engine::CanvasScaler>().screenMatchMode = engine::ScreenMatchMode::Expand;
  // The canvas needs its size now, as ShowBehind reads it before the first frame has run.
  canvas.Get<engine::Canvas>()->Fit();
  Page page = Build(name);
  if (page.top && IsDialog(*page.top)) {
    // Before a page of the same folder.
    const std::vector<std::string> folders = SplitWords(page.lines[0].place, '/');
    // For "pages/shop/buy.page.txt" this looks up "shop". Without an entry for the folder, hometop
    // is taken.
    const auto before = kinds_.behind.find(folders.size() < 2 ? "" : folders[folders.size() - 2]);
    // Build and Show are called directly, so the page behind gets no further page below it, even
    // if it is a dialog too.
    Show(Build(before == kinds_.behind.end() ? "hometop" : before->second), canvas);
    // Added between the two pages, so it darkens the lower one and not the dialog; 38% of what is
    // below still shows through.
    AddWhole(canvas).SetColor({0, 0, 0.05f, 0.62f});
  }
  Show(std::move(page), canvas);
  // Each Show replaces these fields, so here they are those of the page in front.
  for (const UnplacedField& field : unplaced_) Complain({field.Text()});

  engine::GraphicsContext& context = engine::GraphicsContext::Current();
  constexpr int frames = 3; // until all layouts have settled
  engine::Picture picture;
  for (int i = 0; i < frames; i++) {
    clock_.Pass(1.0 / 60);
    world_.Frame();
    if (i + 1 == frames) picture = context.ReadScreen();
    context.Present();
  }
  if (shownPage_) {
    // The check needs the frames above, since it reads the finished layout, and must come before
    // the canvas is destroyed with the page in it.
    for (const std::string& fault : FindPageFaults(*shownPage_)) Complain({name + ": " + fault});
  }
  engine::DestroyNow(&canvas);
  return picture;
}
