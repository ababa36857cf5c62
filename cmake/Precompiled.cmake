# For one's own folder only (-D PRECOMPILED=ON): the headers that nearly every file reads are read once. Such a build
# can't use what the compiler cache knows from other folders, so a fresh clone is better off without.
option(PRECOMPILED "Read the most common headers once for all files" OFF)

set(STANDARD_HEADERS <algorithm> <any> <array> <chrono> <cmath> <functional> <map> <memory> <optional> <span> <string>
    <string_view> <vector> <fmt/format.h>)
set(ENGINE_HEADERS base/Clock.h base/DateTime.h base/Fields.h base/Json.h base/Log.h base/Random.h canvas/Image.h
    canvas/Label.h motion/Tween.h scene/Object.h scene/Template.h scene/World.h)

function(precompile target)
  if(NOT PRECOMPILED)
    return()
  endif()
  set(headers ${STANDARD_HEADERS} ${ARGN})
  if(NOT target MATCHES "engine|tools$")
    list(APPEND headers ${ENGINE_HEADERS})
  endif()
  list(TRANSFORM headers REPLACE "^([^<].*)$" "<\\1>")
  target_precompile_headers(${target} PRIVATE ${headers})
  target_compile_options(${target} PRIVATE -fpch-instantiate-templates "SHELL:-Xclang -fno-pch-timestamp")
endfunction()
