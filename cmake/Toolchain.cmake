set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

# The presets set these. Any other build keeps the flags that it was given.
set(KELMORA_OPT_HOT "" CACHE STRING "Optimisation of painting, the wire and the bots")
set(KELMORA_OPT_SCREENS "" CACHE STRING "Optimisation of the screens, which only react to events")
set(KELMORA_OPT_TESTS "" CACHE STRING "Optimisation of the tests")
option(KELMORA_SANITIZE "Build with ASan and UBSan" OFF)
option(KELMORA_WERROR "Make warnings errors" OFF)
if(NOT KELMORA_OPT_HOT AND NOT CMAKE_BUILD_TYPE AND NOT CMAKE_CXX_FLAGS)
  set(CMAKE_BUILD_TYPE Release)
endif()

# -fPIC everywhere, as Qt asks, so that one precompiled header fits every target. GCC 12 reports
# -Wrestrict and -Wmaybe-uninitialized inside the standard library on correct code.
add_compile_options(-fPIC -pipe -Wall -Wextra $<$<BOOL:${KELMORA_WERROR}>:-Werror> -Wno-missing-field-initializers
                    "$<$<CXX_COMPILER_ID:GNU>:-Wno-restrict;-Wno-maybe-uninitialized>")
add_compile_definitions(QT_NO_KEYWORDS)

if(KELMORA_SANITIZE)
  add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=all -fno-omit-frame-pointer -g1)
  add_compile_definitions(_GLIBCXX_ASSERTIONS)
  add_link_options(-fsanitize=address,undefined)
endif()

# Looked for once: finding it later, when the tests' packages have come, would compile the whole app again.
if(NOT DEFINED CCACHE)
  find_program(CCACHE ccache)
endif()
if(CCACHE)
  # Checkouts share what they compile. Not one whose path a dependency file escapes: ccache would leave that path there,
  # and a copy would watch this folder's headers, not its own.
  if(NOT PROJECT_SOURCE_DIR MATCHES "[ #$]")
    set(shared CCACHE_BASEDIR=${PROJECT_SOURCE_DIR})
  endif()
  set(CMAKE_CXX_COMPILER_LAUNCHER env ${shared} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1
      CCACHE_INODECACHE=1 CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
endif()

find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()
add_link_options(LINKER:--as-needed)

set(KELMORA_STD_HEADERS <algorithm> <array> <chrono> <cmath> <deque> <functional> <map> <memory> <optional> <set>
    <span> <stdexcept> <string> <string_view> <unordered_map> <variant> <vector>)

# A precompiled header is valid for one optimisation level only.
function(kelmora_shared_pch name optimisation)
  file(CONFIGURE OUTPUT ${name}.cpp CONTENT "")
  add_library(${name} OBJECT ${PROJECT_BINARY_DIR}/${name}.cpp)
  target_compile_options(${name} PRIVATE ${optimisation})
  target_precompile_headers(${name} PRIVATE ${KELMORA_STD_HEADERS} ${ARGN})
  set_target_properties(${name} PROPERTIES KELMORA_OPTIMISATION "${optimisation}")
endfunction()

function(kelmora_use_pch target pch)
  get_target_property(optimisation ${pch} KELMORA_OPTIMISATION)
  target_compile_options(${target} PRIVATE ${optimisation})
  target_precompile_headers(${target} REUSE_FROM ${pch})
endfunction()

kelmora_shared_pch(pch_hot "${KELMORA_OPT_HOT}")
kelmora_shared_pch(pch_screens "${KELMORA_OPT_SCREENS}")
