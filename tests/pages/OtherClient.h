#pragma once

#include <memory>
#include <string>

#include <sys/types.h>

#include "servers/Settings.h"
#include "tests/ChildProgram.h"

class RunningGame;

// Another client in a process of its own, at the servers of the test that makes it. It does what the child program of
// that name says, until it is killed.
//
//   int PlayAsFriend(const ChildProgram::Arguments& arguments) {
//     const auto game = OtherClient::Play(arguments);
//     while (true) game->Frame();
//   }
//   const ChildProgram playAsFriend("friend in a room", &PlayAsFriend);
class OtherClient {
 public:
  OtherClient(const std::string& program, const servers::Addresses& servers, const std::string& word = "");
  ~OtherClient() { Kill(); }
  void Kill();

  // For the child program: the client of a player who has played for months, and the word that it was given.
  static std::unique_ptr<RunningGame> Play(const ChildProgram::Arguments& arguments);
  static const std::string& WordOf(const ChildProgram::Arguments& arguments) { return arguments[3]; }

 private:
  pid_t process_ = 0;
};
