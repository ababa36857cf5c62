#include "draw/Surface.h"

#include <GLES3/gl3.h>

namespace engine {

Surface::Surface() {
  glGenFramebuffers(1, &_frame);
  glGenRenderbuffers(1, &_colors);
}

Surface::~Surface() {
  glDeleteFramebuffers(1, &_frame);
  glDeleteRenderbuffers(1, &_colors);
}

void Surface::Resize(int width, int height) {
  glBindRenderbuffer(GL_RENDERBUFFER, _colors);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, width, height);
  glBindFramebuffer(GL_FRAMEBUFFER, _frame);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, _colors);
}

}  // namespace engine
