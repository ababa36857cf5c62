#include "draw/Program.h"

#include <GLES3/gl3.h>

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

uint32_t Compile(GLenum kind, std::string_view source, const std::string& name) {
  uint32_t shader = glCreateShader(kind);
  const char* texts[] = {Start.data(), source.data()};
  const GLint lengths[] = {static_cast<GLint>(Start.size()), static_cast<GLint>(source.size())};
  glShaderSource(shader, 2, texts, lengths);
  glCompileShader(shader);
  int isGood = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &isGood);
  if (isGood) return shader;

  char why[512] = "";
  glGetShaderInfoLog(shader, sizeof why, nullptr, why);
  std::string_view firstLine = why;
  Log::Error("{}: {}", name, firstLine.substr(0, firstLine.find('\n')));
  glDeleteShader(shader);
  return 0;
}

}  // namespace

uint32_t MakeProgram(std::string_view corners, std::string_view pixels, const std::string& name) {
  uint32_t placing = Compile(GL_VERTEX_SHADER, corners, "corners");
  uint32_t colouring = Compile(GL_FRAGMENT_SHADER, pixels, name);
  uint32_t program = 0;
  if (placing && colouring) {
    program = glCreateProgram();
    glAttachShader(program, placing);
    glAttachShader(program, colouring);
    glLinkProgram(program);
  }
  glDeleteShader(placing);
  glDeleteShader(colouring);
  return program;
}

}  // namespace engine
