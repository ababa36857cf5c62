#include "draw/Program.h"

#include <GLES3/gl3.h>

#include <span>

#include "base/Log.h"

namespace engine {

namespace {

// LEVEL stands before what passes from corners to pixels where nothing is near or far: some drivers can then
// leave out the perspective.
constexpr std::string_view Start = R"(#version 300 es
#ifdef GL_NV_shader_noperspective_interpolation
#extension GL_NV_shader_noperspective_interpolation : enable
#define LEVEL noperspective
#else
#define LEVEL
#endif
precision highp float;
precision highp int;
precision highp sampler2D;
)";

void AddShader(uint32_t program, GLenum kind, std::string_view source) {
  uint32_t shader = glCreateShader(kind);
  const char* texts[] = {Start.data(), source.data()};
  const GLint lengths[] = {static_cast<GLint>(Start.size()), static_cast<GLint>(source.size())};
  glShaderSource(shader, 2, texts, lengths);
  glCompileShader(shader);
  glAttachShader(program, shader);
  glDeleteShader(shader);  // once the program is gone
}

void TellMistakes(uint32_t program, const std::string& name) {
  GLuint shaders[2];
  GLsizei count = 0;
  glGetAttachedShaders(program, 2, &count, shaders);
  bool isTold = false;
  auto tell = [&](std::string_view why) {
    if (why.empty()) return;
    Log::Error("{}: {}", name, why.substr(0, why.find('\n')));
    isTold = true;
  };
  char why[512] = "";
  for (GLuint shader : std::span(shaders).first(static_cast<size_t>(count))) {
    glGetShaderInfoLog(shader, sizeof why, nullptr, why);
    tell(why);
  }
  if (isTold) return;
  glGetProgramInfoLog(program, sizeof why, nullptr, why);  // each is right, but they don't fit each other
  tell(why);
}

}  // namespace

uint32_t BeginProgram(std::string_view corners, std::string_view pixels) {
  uint32_t program = glCreateProgram();
  AddShader(program, GL_VERTEX_SHADER, corners);
  AddShader(program, GL_FRAGMENT_SHADER, pixels);
  glLinkProgram(program);
  return program;
}

uint32_t FinishProgram(uint32_t program, const std::string& name) {
  int isGood = 0;
  glGetProgramiv(program, GL_LINK_STATUS, &isGood);
  if (isGood) return program;
  TellMistakes(program, name);
  glDeleteProgram(program);
  return 0;
}

}  // namespace engine
