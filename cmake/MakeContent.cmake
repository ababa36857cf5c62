# Run by the target `content`, one at a time.
set(home "")
if(EXISTS ${BUILD}/CMakeCache.txt)
  file(STRINGS ${BUILD}/CMakeCache.txt home REGEX "^CMAKE_HOME_DIRECTORY:INTERNAL=")
endif()
if(NOT EXISTS ${BUILD}/build.ninja OR NOT home STREQUAL "CMAKE_HOME_DIRECTORY:INTERNAL=${SOURCE}")
  execute_process(COMMAND ${CMAKE_COMMAND} --fresh -G Ninja -S ${SOURCE} -B ${BUILD} -D CMAKE_BUILD_TYPE=Release
                  -D CMAKE_CXX_COMPILER=${COMPILER} "-DCMAKE_CXX_COMPILER_LAUNCHER=${LAUNCHER}"
                  -D CMAKE_EXE_LINKER_FLAGS=-fuse-ld=mold OUTPUT_QUIET COMMAND_ERROR_IS_FATAL ANY)
endif()
# One damaged file doesn't keep the others from being made.
execute_process(COMMAND ${CMAKE_COMMAND} --build ${BUILD} -- --quiet -k 0 RESULT_VARIABLE failed)
if(failed)
  message(FATAL_ERROR "Some content could not be made, see above.")
endif()
