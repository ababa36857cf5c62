#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <iostream>

#include "puppet/Puppet.h"

// puppet [SCRIPT]: plays the script, or what comes in on standard input.
int main(int count, char** arguments) {
  // Nobody has to see or hear it.
  setenv("SDL_VIDEODRIVER", "offscreen", 0);
  setenv("SDL_AUDIODRIVER", "dummy", 0);
  std::ifstream file;
  if (count > 1) file.open(arguments[1]);
  std::istream& script = count > 1 ? file : std::cin;
  if (!script) {
    std::cout << "error: " << arguments[1] << " cannot be read\n";
    return 1;
  }
  game::Puppet puppet;
  for (std::string line; !puppet.HasEnded() && std::getline(script, line);) {
    try {
      std::string answer = puppet.Do(line);
      if (!answer.empty()) std::cout << answer << std::endl;
    } catch (const std::exception& e) {
      std::cout << "error: " << line << ": " << e.what() << std::endl;
      return 1;
    }
  }
}
