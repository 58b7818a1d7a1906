# The desktop entry puts the app in the system's menu and has the system hand it every kelmora: link. It names the
# program by its full path, which is known only while installing (cmake --install --prefix).
install(FILES res/icon.png DESTINATION ${CMAKE_INSTALL_DATADIR}/icons/hicolor/512x512/apps RENAME kelmora.png)

string(CONFIGURE [[
  get_filename_component(prefix "${CMAKE_INSTALL_PREFIX}" ABSOLUTE)
  get_filename_component(program "@CMAKE_INSTALL_BINDIR@/kelmora" ABSOLUTE BASE_DIR "${prefix}")
  get_filename_component(entries "@CMAKE_INSTALL_DATADIR@/applications" ABSOLUTE BASE_DIR "${prefix}")
  # Only where it must be: xdg-open cannot start a quoted program by itself.
  if(program MATCHES "[ '&;()#~]")
    set(program "\"${program}\"")
  endif()
  configure_file("@CMAKE_CURRENT_LIST_DIR@/kelmora.desktop.in" "@PROJECT_BINARY_DIR@/kelmora.desktop" @ONLY)
  file(INSTALL "@PROJECT_BINARY_DIR@/kelmora.desktop" DESTINATION "${entries}")
  # A package leaves the index of link handlers to the system that installs it.
  if(NOT DEFINED ENV{DESTDIR})
    execute_process(COMMAND update-desktop-database -q "${entries}")
  endif()]] write_entry @ONLY)
install(CODE "${write_entry}")
