# The target `content` brings build/content up to date. It is a project of its own (content/CMakeLists.txt), so that
# the tools are optimised in every build of the game and nothing is made twice.
set(CONTENT_DIR ${CMAKE_SOURCE_DIR}/build/content)
set(CONTENT_TOOLS ${CMAKE_SOURCE_DIR}/build/tools)

add_custom_target(content ALL
  COMMAND flock ${CMAKE_SOURCE_DIR}/build/tools.lock ${CMAKE_COMMAND} -D SOURCE=${CMAKE_SOURCE_DIR}/content
          -D BUILD=${CONTENT_TOOLS} -D COMPILER=${CMAKE_CXX_COMPILER} -D "LAUNCHER=${CMAKE_CXX_COMPILER_LAUNCHER}"
          -P ${CMAKE_CURRENT_LIST_DIR}/MakeContent.cmake
  COMMENT "Making the content" USES_TERMINAL VERBATIM)
