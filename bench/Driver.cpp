#include "Driver.h"

#include <epoxy/gl.h>

namespace bench {

void SilenceDriver() {
  epoxy_glBlitFramebuffer = [](GLint, GLint, GLint, GLint, GLint, GLint, GLint, GLint, GLbitfield, GLenum) {};
  epoxy_glBufferData = [](GLenum, GLsizeiptr, const void*, GLenum) {};
  epoxy_glDrawElements = [](GLenum, GLsizei, GLenum, const void*) {};
}

}  // namespace bench
