# The web engine is a plug-in, loaded when the first page is opened. Without it pages open in the system browser.
set(plugin_folder ${CMAKE_INSTALL_LIBDIR}/kelmora)
file(RELATIVE_PATH bin_to_plugins "${CMAKE_INSTALL_FULL_BINDIR}" "${CMAKE_INSTALL_FULL_LIBDIR}/kelmora")
set_source_files_properties(src/platform/device/desktop/DesktopWebView.cpp PROPERTIES COMPILE_DEFINITIONS
                            "KELMORA_INSTALLED_PLUGINS=\"${bin_to_plugins}\"")

find_package(Qt6 QUIET OPTIONAL_COMPONENTS WebEngineWidgets)
if(TARGET kelmora AND TARGET Qt6::WebEngineWidgets)
  add_library(kelmora_webengine MODULE src/platform/webengine/Plugin.cpp)
  target_include_directories(kelmora_webengine PRIVATE src)
  target_link_libraries(kelmora_webengine PRIVATE Qt6::WebEngineWidgets)
  add_dependencies(kelmora kelmora_webengine)
  install(TARGETS kelmora_webengine DESTINATION ${plugin_folder})
endif()
