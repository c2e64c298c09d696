#pragma once

#include <cstdint>
#include <string>

#include "data/tables/RowTables.h"
#include "records/enums/Users.h"

// The steps of the tutorials, and what the title screen shows.

// What leads to the next step: the client alone, or an action of the player.
enum class TutorialNextProtoType : int32_t {
  None,
  ClOnly,
  ClOnlyOrSkipWithHome,
  NextTutorial,
  DownloadTutorial,
  ChangeUserName,
  ExecuteGacha,
  UpdateDeck,
  UpdateDeckTrinity,
  StartBattleArena,
  StartBattleArenaTrinity,
  ReceiveMissionReward,
  StatusupCard,
  ChangeUserSex,
  ChangeFavoriteChara,
};
ENUM_NAMES(TutorialNextProtoType, None, ClOnly, ClOnlyOrSkipWithHome, NextTutorial, DownloadTutorial, ChangeUserName,
           ExecuteGacha, UpdateDeck, UpdateDeckTrinity, StartBattleArena, StartBattleArenaTrinity, ReceiveMissionReward,
           StatusupCard, ChangeUserSex, ChangeFavoriteChara)

struct TutorialStep {
  int32_t key = 0;
  int32_t next_tutorial_idx = 0;
  int32_t skip_next_tutorial_idx = 0; // when this one is skipped
  TutorialNextProtoType tutorialNextProtoType{};
  int32_t script = 0; // the story that it plays

  DESCRIBE(TutorialStep, key, next_tutorial_idx, skip_next_tutorial_idx, tutorialNextProtoType, script)
};
using TutorialFlowContainer = IntKeyContainerBase<GroupRow<TutorialType, TutorialStep>>;

namespace TutorialFlowContainerEx {

Found<TutorialStep> Get(const TutorialFlowContainer* self, TutorialType key, int32_t id);

} // namespace TutorialFlowContainerEx

// Plays once, when its page opens.
struct SubTutorialRow {
  int32_t key = 0;
  int32_t param = 0; // from 1 on, only for this parameter of the page
  std::string page;
  int32_t script = 0;

  DESCRIBE(SubTutorialRow, key, param, page, script)
};
using SubTutorialContainer = IntKeyContainerBase<SubTutorialRow>;

// By the version of the client: an image, or else a movie, or else the usual background.
struct TitleBackgroundRow {
  std::string key;
  int32_t imageid = 0;
  std::string moviename;

  DESCRIBE(TitleBackgroundRow, key, imageid, moviename)
};
using TitleBackgroundContainer = NotValueKeyContainerBase<TitleBackgroundRow>;

struct TitleSettingRow {
  int32_t key = 0;
  int32_t imageid = 0;
  std::string moviename;
  bool negalogo_enable = false;
  bool copyright_enable = false;
  int32_t copyright_msg_no = 0;

  DESCRIBE(TitleSettingRow, key, imageid, moviename, negalogo_enable, copyright_enable, copyright_msg_no)
};
using TitleSettingContainer = IntKeyContainerBase<TitleSettingRow>;
