#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/device/ManualClock.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/objects/World.h"
#include "tools/packer/pages/PageKinds.h"
#include "tools/packer/pages/PageObject.h"
#include "tools/packer/pictures/PagePictures.h"

// Shows pages as their texts make them, with sample data and without the game: also those whose classes don't exist
// yet. Only what draws and arranges comes to life.
class PageStudio {
 public:
  // What is drawn is kept in the second folder.
  PageStudio(const std::string& content, const std::string& keptFolder);
  ~PageStudio();

  // "titletop" is titletop.page.txt, or the draft of that page. Dialogs open above home.
  engine::Picture Draw(const std::string& name, int width = 1136, int height = 640);

  std::shared_ptr<const ContentTexts> texts;
  std::vector<std::string> complaints; // with file and line

 private:
  struct Shown {
    std::unique_ptr<engine::Texture> texture;
    std::unique_ptr<engine::Sprite> sprite;
  };

  struct Page {
    std::vector<PageLine> lines; // its objects point into them
    std::unique_ptr<PageObject> top;
  };

  std::string DraftOf(const std::string& name) const;
  Page Build(const std::string& name);
  void Show(Page page, engine::SceneObject& canvas);
  std::string BehindOf(const std::string& page) const;
  void ShowBehind(const std::string& page, engine::SceneObject& canvas);
  engine::Sprite* SpriteOf(const std::string& name);
  void Complain(std::vector<std::string> more);

  std::shared_ptr<const Pictures> pictures_;
  PagePictures pagePictures_;
  PageKinds kinds_;
  std::map<std::string, Shown> shown_;
  std::set<UnplacedField> unplaced_;           // of the page that was shown last
  engine::Ref<engine::SceneObject> shownPage_; // the one in front
  engine::World world_;
  engine::ManualClock clock_;
};
