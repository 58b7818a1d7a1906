# The spoken clips are too many to keep in git, so the build makes them. In the build tree the programs find them in
# generated/; once installed they lie among the other resources.
find_program(KELMORA_PYTHON python3 REQUIRED)
find_program(KELMORA_ESPEAK espeak-ng REQUIRED)

set(scripts ${PROJECT_SOURCE_DIR}/tools/sounds)
add_custom_command(
  OUTPUT generated/voices.stamp
  COMMAND ${CMAKE_COMMAND} -E rm -rf generated/sounds
  COMMAND ${KELMORA_PYTHON} -B ${scripts}/speak.py generated/sounds
  COMMAND ${CMAKE_COMMAND} -E touch generated/voices.stamp
  DEPENDS ${scripts}/speak.py ${scripts}/words.py ${scripts}/synth.py ${KELMORA_ESPEAK}
  COMMENT "Speaking the voices"
  VERBATIM)
add_custom_target(voices DEPENDS generated/voices.stamp)

install(DIRECTORY ${PROJECT_BINARY_DIR}/generated/sounds DESTINATION ${KELMORA_INSTALL_RES})
