#pragma once

#include <utility>
#include <vector>

#include "engine/describe/Json.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/Envelope.h"
#include "records/methods/Account.h"

// The game reads this table from now on.
template <class Table>
void Use(Table& table, std::vector<typename Table::Row> rows) {
  table.Fill(std::move(rows));
  table.Prepare();
  table._SetInstance();
}

// Changes the player's data here. The server doesn't know of it.
inline void TakePlayerData(const proto::DiffResultReceiveData& diff) {
  proto::BodyHeaderReceiveData header; // without counters: the server would miss those that it has given
  header.cmn.emplace_back();
  header.diff.push_back(diff);

  engine::Tracked listener;
  RecvFunc receive;
  const engine::Connection sending =
      SocialsvProtoGen::onSendCall.Connect({&listener, [&receive](const std::string&, int, const RecvFunc& answer) {
                                              receive = answer;
                                              return 0;
                                            }});
  SocialsvProtoGen::Send(proto::ActiveSendData());
  receive({200, engine::ToJson(header) + "\n{}", ""});
}
