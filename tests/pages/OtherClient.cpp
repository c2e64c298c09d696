/*
 * Starts the running test program once more as a child process, ends it, and sets up the game
 * inside it. The constructor's words and the indices in Play and WordOf have to agree: after the
 * program's name come the folder, the two addresses and the word.
 */
#include "tests/pages/OtherClient.h"

#include <csignal>
#include <cstdlib>

#include <gtest/gtest.h>
#include <spawn.h>
#include <sys/prctl.h>
#include <sys/wait.h>

#include "tests/pages/RunningGame.h"

OtherClient::OtherClient(const std::string& program, const servers::Addresses& servers, const std::string& word) {
  std::string words[] = {"tests",       "--child",        program, testing::TempDir() + "other/",
                         servers.login, servers.accounts, word};
  std::vector<char*> arguments;
  for (std::string& one : words) arguments.push_back(one.data());
  arguments.push_back(nullptr);
  posix_spawn(&process_, "/proc/self/exe", nullptr, nullptr, arguments.data(), environ);
}

void OtherClient::Kill() {
  if (process_ == 0) return;
  kill(process_, SIGKILL);
  int end = 0;
  // Waiting takes the ended process off the system's list, and the zero makes a second Kill, such
  // as the destructor's, do nothing.
  waitpid(std::exchange(process_, 0), &end, 0);
  EXPECT_TRUE(WIFSIGNALED(end) && WTERMSIG(end) == SIGKILL) << "the other client has ended by itself";
}

std::unique_ptr<RunningGame> OtherClient::Play(const ChildProgram::Arguments& arguments) {
  prctl(PR_SET_PDEATHSIG, SIGKILL); // nobody else would end it
  setenv("TEST_TMPDIR", arguments[0].c_str(), 1);
  servers::Addresses servers;
  servers.login = arguments[1];
  servers.accounts = arguments[2];
  return std::make_unique<RunningGame>(RunningGame::Player::Grown, servers);
}
