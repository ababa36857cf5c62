/*
 * Puts functions of the same names in front of five of the driver's: filling buffers, two ways of
 * drawing, clearing and copying between framebuffers. Each finds the real function at its first
 * call and passes its arguments on until SilenceDriver sets the flag. All other calls still reach
 * the driver.
 */
#include "Driver.h"

#include <GLES3/gl3.h>
#include <dlfcn.h>

// What is defined here stands before the driver's own functions, and passes everything on until it is told to
// keep quiet.

namespace {

bool isSilent = false;

template <class Function>
Function* OfDriver(const char* name) {
  // RTLD_NEXT searches only behind this program's own definitions. An ordinary search would find
  // the function above again, which would then call itself forever.
  return reinterpret_cast<Function*>(dlsym(RTLD_NEXT, name));
}

}  // namespace

void glBufferData(GLenum target, GLsizeiptr size, const void* data, GLenum usage) {
  static auto* own = OfDriver<decltype(glBufferData)>("glBufferData");
  if (!isSilent) own(target, size, data, usage);
}

void glDrawElements(GLenum mode, GLsizei count, GLenum type, const void* indices) {
  static auto* own = OfDriver<decltype(glDrawElements)>("glDrawElements");
  if (!isSilent) own(mode, count, type, indices);
}

void glDrawElementsInstanced(GLenum mode, GLsizei count, GLenum type, const void* indices, GLsizei copies) {
  static auto* own = OfDriver<decltype(glDrawElementsInstanced)>("glDrawElementsInstanced");
  if (!isSilent) own(mode, count, type, indices, copies);
}

void glClear(GLbitfield what) {
  static auto* own = OfDriver<decltype(glClear)>("glClear");
  if (!isSilent) own(what);
}

void glBlitFramebuffer(GLint fromLeft, GLint fromLow, GLint fromRight, GLint fromHigh, GLint left, GLint low,
                       GLint right, GLint high, GLbitfield what, GLenum filter) {
  static auto* own = OfDriver<decltype(glBlitFramebuffer)>("glBlitFramebuffer");
  if (!isSilent) own(fromLeft, fromLow, fromRight, fromHigh, left, low, right, high, what, filter);
}

namespace bench {

// There is no way back, so pictures have to be taken before.
void SilenceDriver() { isSilent = true; }

}  // namespace bench
