#pragma once

#include "shared/web/GachaPageData.h"
#include "shared/web/ShopPageData.h"
#include "shared/web/WebDialog.h"

// Shows a web page in the game: news, help, terms, what a gacha or the shop has to offer. The game's own pages may ask
// the server for something, and are filled with what the player's data says; others get nothing.
class CommonBrowser : public WebDialog {
 public:
  using GachaReplace = ::GachaReplace;
  using GachaDetail = ::GachaDetail;
  using PurchaseShopReplace = ::PurchaseShopReplace;

  engine::Ref<ButtonEx> btn_Button1;
  engine::Ref<engine::SceneObject> go_TitleBase;
  engine::Ref<engine::Text> txt_Title;
  engine::Ref<ButtonEx> btn_ReturnTopButton;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  void SetTitle(const PageEvent& ev);

  COMPONENT_CLASS(CommonBrowser, WebDialog)

 protected:
  std::vector<std::string> MessageWords() const override;
  void onHookLoadRequest(const std::string& message) override;
  void onDidFinishLoad(const std::string& loaded) override;

 private:
  bool IsOwnPage() const;
  void OpenInDevice(std::string address) const;
  void AskServer(const std::string& text);
  void CallPage(std::string_view function, const std::string& json);
};
