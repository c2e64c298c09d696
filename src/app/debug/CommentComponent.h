#pragma once

#include <string>
#include <vector>

#include "engine/math/Color.h"
#include "engine/objects/Component.h"

// A note that designers leave on an object.
struct CommentComponentParam {
  static constexpr const char* ID = "id";
  static constexpr const char* USER = "user";
  static constexpr const char* COMMENT = "comment";
  static constexpr const char* DATETIME = "dateTime";
  static constexpr const char* UPDATETIME = "updateTime";
  static constexpr const char* COLOR = "color";

  std::string id;
  std::string user;
  std::string comment;
  std::string dateTime;
  std::string updateTime;
  engine::Color color{1, 1, 1, 1};

  // Under which an editor remembers for its user that the note is being written, or stands open.
  static std::string GetEditKey(const std::string& _id);
  static std::string GetOpenKey(const std::string& _id);

  DESCRIBE(CommentComponentParam, id, user, comment, dateTime, updateTime, color)
};

class CommentComponent : public engine::Component {
 public:
  std::vector<CommentComponentParam> list;

  COMPONENT(CommentComponent, Component, list)
};
