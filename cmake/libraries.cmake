# Everything the game takes from the shelf, with the flags each package asks for.
find_package(PkgConfig REQUIRED)
pkg_check_modules(SHELF REQUIRED IMPORTED_TARGET
  sdl2 epoxy egl freetype2 openal sndfile sqlite3 libcurl nlohmann_json pugixml zlib openssl glm imgui stb tinygltf)
add_library(korvanta_libraries INTERFACE)
target_link_libraries(korvanta_libraries INTERFACE PkgConfig::SHELF microhttpd)
target_compile_definitions(korvanta_libraries INTERFACE GLM_FORCE_XYZW_ONLY)
