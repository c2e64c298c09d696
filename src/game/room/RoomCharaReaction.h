#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "data/tables/CharaOneWordList.h"

// What waits for the player: some lines speak of it.
struct RoomNews {
  bool hasPresents = false;
  bool hasClearedMissions = false;
  bool hasQuestCampaign = false;
  int32_t eventCount = 0;
};

// Lines may say in which seasons they are never said, "<3>", and in which alone, "[3]".
class RoomSeasons {
 public:
  explicit RoomSeasons(const std::vector<int32_t>& seasonIds);
  bool Allows(std::string_view conditions) const;

 private:
  std::vector<std::string> off_, on_;
};

// Chooses what a character in the room says, out of its table of lines. Lines that may come at any time lie in one
// shuffled pool and take turns; others are asked for by their group.
class RoomCharaReaction {
 public:
  // Groups of lines. Those above 0 are seasons.
  enum ReactID : int32_t {
    ReactIDTap = 0,     // asks for a line of the pool; the group itself tells how somebody stands
    ReactIDAuto = -1,   // the same, without being touched
    ReactIDSirent = -2, // none
    ReactIDTime0 = -50, // from 5, 11, 16 and 22 o'clock
    ReactIDTime1 = -40,
    ReactIDTime2 = -30,
    ReactIDTime3 = -20,
    ReactIDBasicCp = -70, // as friends
    ReactIDBasic2D = -80, // as a picture
    ReactIDBasic = -100,
    ReactIDEvent = -200,
    ReactIDNotReceivedPresent = -210,
    ReactIDNotReceivedMisstionClear = -220,
    ReactIDCampaign = -230,
    ReactIDGameInEvent = -240,
    ReactIDGetStamina = -250,
    ReactIDChange = -300, // has just been chosen for home
    ReactIDLoginBonus = -400,
    ReactIDPresent = -500,
    ReactIDLevelUp = -600,
    ReactIDDispatch = -1000,
  };
  using Row = CharaOneWordList::Access;

  // What a line's conditions must say behind a word of theirs: "cp:" and "30". Lines without that word fit too.
  struct Condistion {
    std::string type;
    std::string param;

    bool Check(std::string_view line) const { return Check(line, type, param); }
    static bool Check(std::string_view line, std::string_view type, std::string_view param);
    static std::string GetCpEqualOrGreater(int32_t value, int32_t max); // in tens, with two digits
  };

  // A card of 0 is any. Seasons count from now on; without them none is asked for.
  RoomCharaReaction(int32_t card_id, const CharaOneWordList* list, bool is_2d,
                    const std::optional<RoomSeasons>& seasons);

  // The next one of the pool; not valid when none fits.
  Row Pop(bool is_tap, const RoomNews& news);
  // One of that group, by chance.
  Row Get(int32_t react_id, const Condistion& condition);

  int32_t GetCpRank() const; // of the card's character

  static int32_t GetNowTimeReactID();
  static int32_t GetTimeReactID(int32_t hour);
  static bool IsTimeZoneID(int32_t id) { return id >= ReactIDTime0 && id <= ReactIDTime3; }
  static bool IsSeasonID(int32_t id) { return id > 0; }
  // The group for who sees the player come home, without its sign; 0 when nothing waits.
  static int32_t GetEnterHomeReactID(const RoomNews& news);

 private:
  struct Data {
    int32_t id = 0; // of its group
    Row item;
  };

  static bool IsDue(const Data& data, const RoomNews& news, const std::string& cpCondition);

  int32_t cardID_;
  const CharaOneWordList* list_;
  std::vector<Data> datas_;
  size_t dataIndex_ = 0;
  std::optional<Data> last_;
};
