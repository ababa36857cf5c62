#include "Driver.h"

#include <epoxy/gl.h>

namespace bench {

void SilenceDriver() {
  epoxy_glClear = [](GLbitfield) {};
  epoxy_glBufferData = [](GLenum, GLsizeiptr, const void*, GLenum) {};
  epoxy_glDrawElements = [](GLenum, GLsizei, GLenum, const void*) {};
}

}  // namespace bench
