#include "sound/Score.h"

#include <map>
#include <sstream>

#include "Rows.h"

namespace tools {

namespace {

// Every second step is played a little softer, which lets a row of equal notes swing.
constexpr double kOffBeat = 0.8;

// "F#3" as semitones.
double ToPitch(const Row& row, const std::string& name) {
  static const std::string kLetters = "C D EF G A B";
  size_t letter = name.empty() || name[0] == ' ' ? std::string::npos : kLetters.find(name[0]);
  if (letter == std::string::npos) throw row.Expected("a note like C4, F#3 or Bb5", name);
  size_t next = 1;
  double pitch = static_cast<double>(letter);
  if (name[next] == '#')
    ++pitch, ++next;
  else if (name[next] == 'b')
    --pitch, ++next;
  return pitch + 12 * (ToNumber(row, name.substr(next), "a note like C4, F#3 or Bb5") + 1);
}

std::vector<std::string> Cut(const std::string& text, char at) {
  std::vector<std::string> parts;
  std::istringstream in(text);
  for (std::string part; std::getline(in, part, at);) parts.push_back(part);
  return parts;
}

class Reader {
 public:
  explicit Reader(const Instruments& instruments) : _instruments(instruments) {}

  Score Read(const std::filesystem::path& file) {
    for (const Row& row : ReadScript(file)) ReadLine(row);
    if (_part) throw ContentError("{}: expected end after the last part", file.string());
    if (_score.length <= 0) throw ContentError("{}: expected length BEATS", file.string());
    return std::move(_score);
  }

 private:
  void ReadLine(const Row& row) {
    const std::string& word = row.Word(0);
    if (word == "part") {
      _part = &_parts[row.Word(1)];
    } else if (word == "end") {
      _part = nullptr;
    } else if (word == "play") {
      Play(row);
    } else if (word == "tempo") {
      _score.tempo = Positive(row, "beats a minute");
    } else if (word == "length") {
      _score.length = Positive(row, "beats");
    } else if (word == "loop") {
      _score.isLoop = true;
    } else if (word == "peak") {
      _score.peak = row.Number(1, "decibels");
      _score.drive = row.Number(2, "a drive", 0);
    } else if (word == "room") {
      _score.room = row.Number(1, "a factor");
    } else {
      ReadNotes(row);
    }
  }

  static double Positive(const Row& row, std::string_view what) {
    double number = row.Number(1, what);
    if (number <= 0) throw row.Expected(what, row.Word(1));
    return number;
  }

  std::vector<Note>& Notes() { return _part ? *_part : _score.notes; }

  // START LENGTH PITCH VELOCITY PAN INSTRUMENT
  void ReadNotes(const Row& row) {
    double start = row.Number(0, "a start in beats"), length = row.Number(1, "a length in beats");
    double velocity = row.Number(3, "a velocity"), pan = row.Number(4, "a pan");
    auto instrument = _instruments.all.find(row.Word(5));
    if (instrument == _instruments.all.end()) throw row.Expected("an instrument", row.Word(5));

    int step = 0;
    for (const std::string& item : Cut(row.Word(2), ',')) {
      size_t colon = item.find(':');
      int steps = colon == std::string::npos
                      ? 1
                      : static_cast<int>(ToNumber(row, item.substr(colon + 1), "a number of steps"));
      std::string chord = item.substr(0, colon);
      for (const std::string& name : Cut(chord == "." ? "" : chord, '+')) {
        Notes().push_back({start + step * length, steps * length, ToPitch(row, name),
                           velocity * (step % 2 ? kOffBeat : 1), pan, &instrument->second});
      }
      step += steps;
    }
  }

  // play PART START SEMITONES VELOCITY TIMES EVERY
  void Play(const Row& row) {
    auto part = _parts.find(row.Word(1));
    if (part == _parts.end() || &part->second == _part)
      throw row.Expected("a part written above", row.Word(1));
    double start = row.Number(2, "a start in beats", 0), semitones = row.Number(3, "semitones", 0);
    double velocity = row.Number(4, "a velocity", 1);
    double times = row.Number(5, "a number of times", 1), every = row.Number(6, "beats", 0);
    for (int round = 0; round < times; ++round) {
      for (Note note : part->second) {
        note.start += start + round * every;
        note.pitch += semitones;
        note.velocity *= velocity;
        Notes().push_back(note);
      }
    }
  }

  const Instruments& _instruments;
  Score _score;
  std::map<std::string, std::vector<Note>> _parts;
  std::vector<Note>* _part = nullptr;  // the part that is being written, if any
};

}  // namespace

Score Score::Read(const std::filesystem::path& file, const Instruments& instruments) {
  return Reader(instruments).Read(file);
}

}  // namespace tools
