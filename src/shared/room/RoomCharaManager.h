#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <utility>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Hold.h"
#include "engine/math/Vectors.h"
#include "engine/tasks/Task.h"
#include "game/room/RoomCharaReaction.h"
#include "shared/room/OneWordPlayer.h"

class AssetLoadObject;
class AssetLoader;
class RoomChara;
class RoomTop;
namespace engine {
class Animator;
}

// Who stands in the room, one for each tab, and what they say: when they are touched, by themselves after a while, and
// when others ask for it. The page of the room adds it to its own object.
class RoomCharaManager : public ComponentSingleton<RoomCharaManager> {
 public:
  static constexpr size_t TabCount = 5;

  // How a line goes on.
  enum class ReactType : int32_t {
    None,
    NonBlock = -10001,          // all words at once; ends by itself
    Adv = -10002,               // the page waits for taps: for all words, then for the end
    AdvInstant = -10003,        // the same with all words at once
    AdvInstantAutoEnd = -10004, // and its voice may end it too
  };
  struct ModelAndCard {
    int32_t model = 0; // 0 for nobody
    int32_t card = 0;  // 0 for a model without a card
  };

  void Initialize(RoomTop& page);

  // Who belongs there
  static ModelAndCard GetModelIDAndCardID(int32_t index);
  static int32_t GetCardID(int32_t index); // that the player chose; 0 for none

  // Loading. Others than those who belong there come with a loader of their own.
  void Load(int32_t index);
  void Load(int32_t index, int32_t model_id, int32_t card_id, bool is_sub_loader = false);
  bool isLoading() const;

  // Somebody may stand there in place of who belongs there: then that one is the last.
  const std::vector<engine::Ref<RoomChara>>& GetList(int32_t index) const;
  RoomChara* Find(int32_t index) const;
  RoomChara* Find(const engine::Animator* animator) const;
  RoomChara* RayCast(const engine::Vector2& screenPosition) const;
  void Remove(RoomChara* chara);
  void Swap(int32_t index0, int32_t index1); // who belongs to two tabs
  void Clear();
  void ApplyCameraIndex(int32_t index); // only who belongs there is seen

  // What they say. False when nobody can say it.
  bool React(int32_t react_id, ReactType react_type = ReactType::AdvInstant,
             const RoomCharaReaction::Condistion& cond = {}, const OneWordPlayer::Message& message = {});
  bool ReactTap();
  bool ReactFree();
  bool ReactCharaShow();
  void ReactEnterHome(bool is_auto = true);
  void StopReact();
  void OnCharaChange();                                  // the player has chosen who lives at home
  bool isReacting() const { return bool(reactTarget_); } // a line keeps the page busy
  bool isActiveReact() const;

  // Home as a picture has lines and a voice, too.
  bool Is2D() const;
  void LoadReact2D(AssetLoader& loader, int32_t card_id);

  void OnCreated() override;
  void OnFrame() override;
  void OnTeardown() override;

  COMPONENT(RoomCharaManager, ComponentSingleton<RoomCharaManager>)

 private:
  struct Speaker {
    RoomCharaReaction* reaction = nullptr;
    OneWordPlayer* player = nullptr;
    bool isCutOut = false;
  };
  struct Request {
    int32_t id = 0;
    ReactType type{};
    RoomCharaReaction::Condistion condition;
    OneWordPlayer::Message message;
    bool isCutOut = false;
  };

  engine::Task<> DoLoad(int32_t index, int32_t model_id, int32_t card_id, engine::Ref<AssetLoader> loader);

  bool _React(const Request& request);
  engine::Task<> DoReserve(Request request);
  Speaker FindSpeaker(bool isCutOut);
  void StopLines(const engine::SceneObject* keptMessage = nullptr);
  bool IsTimeToReact() const;
  void OnAutoReactTime();

  engine::Ref<RoomTop> page_;
  engine::Ref<AssetLoader> mainLoader_, subLoader_;
  engine::Ref<engine::SceneObject> waiting_; // those who don't stand at a place yet
  std::array<std::vector<engine::Ref<RoomChara>>, TabCount> indexes_;
  int32_t loadingCount_ = 0;
  std::optional<RoomSeasons> seasons_;

  engine::Ref<OneWordPlayer> reactTarget_;
  float autoReactTimer_ = 0;
  engine::TaskHandle coReserveReact_;

  int32_t cardID2D_ = 0;
  engine::Ref<AssetLoadObject> lines2D_;
  std::optional<RoomCharaReaction> reaction2D_;
  engine::Ref<OneWordPlayer> reactionPlayer2D_;
};
