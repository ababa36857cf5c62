#pragma once
#include <filesystem>
#include <vector>

#include "sound/Instruments.h"

namespace tools {

struct Note {
  double start = 0, length = 0;  // beats
  double pitch = 60;             // semitones; 60 is the middle C
  double velocity = 1;
  double pan = 0;  // -1 left, 1 right
  const Instrument* instrument = nullptr;
};

// One sound or piece of music as it is written down. content/sound/format.md explains the file.
struct Score {
  double tempo = 60;  // beats a minute
  double length = 0;  // beats
  bool isLoop = false;
  double peak = 0;      // decibels
  double loudness = 0;  // LUFS, instead of a peak; 0 for none
  double drive = 0;     // how hard the loudest moments are pressed; 0 leaves them
  double room = 1;
  std::vector<Note> notes;  // in the order of the file

  // The instruments must outlive the score.
  static Score Read(const std::filesystem::path& file, const Instruments& instruments);
};

}  // namespace tools
