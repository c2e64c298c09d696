#pragma once

#include <memory>
#include <vector>

#include "engine/tasks/Task.h"
#include "engine/ui/graphics/Text.h"
#include "net/social/Refused.h"
#include "pages/start/TitleComeback.h"
#include "records/SvErr.h"
#include "ui/navigation/Page.h"

class Auth;
namespace proto {
struct ConnectReceiveData;
}

// The first page of the game: a word of attention, then the title. "Start" leads into the game: the terms of use, the
// login, new data, then whatever was interrupted, or home.
class TitleTop : public Page {
 public:
  enum class STEP { ATTENTION, ATTENTION_WAIT, TITLE, TITLE_WAIT };

  engine::Ref<engine::SceneObject> go_Back;
  engine::Ref<engine::SceneObject> go_Attention;
  engine::Ref<engine::Text> txt_AppVer;
  engine::Ref<engine::Text> txt_UserID;
  engine::Ref<ButtonEx> btn_InheritButton;
  engine::Ref<engine::SceneObject> go_img_Logo;
  engine::Ref<engine::Text> txt_Logo;
  std::vector<engine::Ref<engine::Text>> txt_AttentionTitles;
  std::vector<engine::Ref<engine::Text>> txt_AttentionInfos;
  engine::Ref<engine::SceneObject> go_TovreButton;
  engine::Ref<engine::SceneObject> go_TwitterButton;
  engine::Ref<engine::SceneObject> go_MovieKitLogo;
  std::vector<engine::Ref<engine::SceneObject>> serviceClosedHideObjects;

  TitleTop();
  ~TitleTop() override;

  engine::Task<> OnPretreat(PageEvent& ev) override;
  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  void OnQuery(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  BackKey OnBackKey() override { return BackKey::OwnEvent; }
  void OnFirstFrame() override;
  void OnFrame() override;
  void OnTeardown() override;

  STEP step() const { return step_; }
  void Skip(); // the word of attention
  void GoHome();
  void SetTitleTopBackground();

  // The game has ended for good, by this device's clock.
  static bool isServerClosed();

 private:
  using Connected = std::shared_ptr<proto::ConnectReceiveData>;

  void MakeAuth();
  void DropAuth();
  void Gatein();
  void OnGateIn(int32_t res_code);
  void OnAuthError(int64_t code, const std::string& error, SvErr res_code, const std::string& res_str);
  void AskForRecord(const std::string& words);
  void EndTakeover();
  bool HasServiceEnded() const; // or it is about to: money is being given back
  void HideServiceClosedObjects();
  void OpenServiceCloseDialog();
  void OpenMenu(const char* event, bool isDropping, bool enable_mainte_error);

  void PlayAttention();
  engine::Task<> LayPictureBehindNotice();
  void ShowTitle();
  bool ShowBackground(int32_t imageid, const std::string& moviename);
  void ShowDefaultBackground();

  void ShowAgain();
  void OnGameStart();
  void OnLoginSuccess(Connected recv);
  engine::Task<> Next();
  void Enter(bool is_reinitialized);
  void CreateUser(bool is_reinitialized);
  void LoadUser();
  void Comeback();
  Refused WarningHandler(); // shows it; the title stays

  std::unique_ptr<Auth> auth_; // none while a menu has its own
  TitleComeback comeback_;
  Connected connectData_;
  STEP step_ = STEP::ATTENTION;
  engine::Hold busy_;  // with the servers
  engine::Hold stays_; // no reply leads the player home before this page does
  std::vector<engine::Ref<TweenGroup>> attention_anims_;

  COMPONENT_CLASS(TitleTop, Page)
};
