#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "data/tables/DesignerTables.h"
#include "engine/draw/Camera.h"
#include "engine/tasks/Task.h"
#include "ui/WidgetClasses.h"

class AssetLoadObject;
class InputArea;
class LimitedPvpBGChara;
class Page;

// Where touches meet somebody, on one of the bones.
struct LimitedPvpBGCollider {
  float radius = 0;
  float haight = 0;
  int32_t direction = 1; // x, y or z
  engine::Vector3 center{0, 0, 0};

  DESCRIBE(LimitedPvpBGCollider, radius, haight, direction, center)
};

// The stage behind the page of limited PvP: the player's defence team on a turntable, before the place of the phase.
// The camera goes slowly around them, a drag turns it, and who comes to the front or is tapped says a line. Once the
// last battle is over one person of the stories waits there alone.
//
// It lies in a scene of its own, which the page loads before it opens and closes with itself:
//
//   LimitedPvpBG::LoadScene(loader);                                           // OnPretreat
//   co_await LimitedPvpBG::instance()->OnInitialize(this, hasDefenceTeam);     // OnInitialize
//   if (LimitedPvpBG::isValid()) LimitedPvpBG::instance()->OnReturn();         // OnReturn, and so OnFinalize
//
// Each of them has a camera; these, the picture behind them and the main camera draw into one texture, in this order
// from behind: the picture, who stands farthest, ..., who stands in front, the effects of the main camera.
class LimitedPvpBG : public ComponentSingleton<LimitedPvpBG> {
 public:
  using Chara = LimitedPvpBGChara;
  using ColliderPrms = LimitedPvpBGCollider;

  // From where it is seen on a screen of that shape.
  struct CameraPos {
    float aspect = 0;
    engine::Vector3 pos{0, 0, 0};          // one person alone
    engine::Vector3 turntablePos{0, 0, 0}; // the team; z is along the view

    DESCRIBE(CameraPos, aspect, pos, turntablePos)
  };

  float turntableRadius = 0.5f;
  float turntableTimeScale = 0.02f;   // turns a second
  float turntableVoiceOffset = 0.05f; // who comes to the front speaks so many turns before
  float turntableDragMove = -0.0002f; // turns for each pixel and second
  float turntableDragMax = 0.005f;    // turns a frame
  float turntableDragAttenuation = 0.003f;
  bool playBufMotion = true;                     // who speaks moves, too
  CameraPos cameraPosMin, cameraPosMax;          // the narrowest and the widest screen
  engine::Ref<engine::Camera> bgUICamera;        // of the picture behind them
  engine::Ref<engine::Camera> bg3DCamera;        // only says how wide the view is
  engine::Ref<engine::SceneObject> go_BloomCtrl; // halves the picture, which bloom doubles
  ColliderPrms charaHeadCollider, charaSpine01Collider, charaHipCollider;
  int32_t notDefenceModelID = 360300101; // who waits alone; 0 for nobody
  ColliderPrms charaOtherCollider;       // of models without those bones
  std::string charaOtherNodeName = "Wep03_m";
  engine::Vector2 charaOtherVoiceAnimIDMinMax{0, 0}; // motions of stories, from and to
  std::vector<std::string> phaseBGImages;
  engine::Ref<RawImageEx> img_Image;
  engine::Ref<TweenGroup> twn_FadeOut, twn_FadeIn;

  static void LoadScene(AssetLoader& loader);
  static engine::Camera* MainCamera();

  engine::Task<> OnInitialize(engine::Ref<Page> page, bool hasDefenceTeam);
  void OnReturn(); // the pages above have gone, and with them what lay behind them
  void OnFinalize();
  void ReconfigureCameraRenderTexture(); // the player has chosen another quality

  // Who stands there. Cards of 0 are empty places.
  void CreateCharas_LimitedPvpDefence();
  void CreateCharas(const std::vector<int32_t>& cards);
  void CreateCharas(); // who waits alone
  void DeleteCharas();
  const std::vector<engine::Ref<Chara>>& charaList() const { return charas_; } // who stands in front is the first
  bool isReady() const { return isReady_; }
  float turntableRotate() const { return turn_; }
  const LimitedPvpCharaSettings* charaSettings() const;

  bool canVoicePlay() const; // nothing else asks for attention
  void UpdateBGImage();

  void OnCreated() override;
  void OnFrame() override;
  void OnLateFrame() override;
  void OnTeardown() override;

  COMPONENT_CLASS(LimitedPvpBG, ComponentSingleton<LimitedPvpBG>)

 private:
  // What the main camera was like before.
  struct CameraBefore {
    uint32_t layers = UINT32_MAX;
    float fieldOfView = 60;
  };

  void TakeCameras();
  void PlaceCamera(engine::Camera& camera) const;
  void AddChara(int32_t cardId, int32_t modelId);
  void ShowCharas();
  void SortCharas();
  void ShowBloomShade() const;
  void TakeTap(const engine::Vector2& scale);
  void Turn(const engine::Vector2& scale);
  engine::Task<> DoChangeImage(std::string path);
  static engine::Task<> DoFade(engine::Ref<TweenGroup> fade);

  engine::Ref<Page> page_;
  engine::Ref<InputArea> touches_; // the page brings it, below its widgets
  engine::Ref<AssetLoader> loader_;
  engine::Ref<AssetLoadObject> charaSettings_;
  CameraBefore before_;
  bool hasCameras_ = false;

  std::vector<engine::Ref<Chara>> charas_;
  bool hasTurntable_ = false;
  int32_t charaCount_ = 0; // of those that were asked for
  bool isReady_ = false;
  float turn_ = 0;      // in turns
  float turnInput_ = 0; // by the player, in turns a frame
  bool requestVoicePlay_ = false;

  int32_t currentBGImageIndex_ = -1;
  engine::TaskHandle imageChange_;
};
