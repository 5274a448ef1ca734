find_package(nlohmann_json REQUIRED)
target_link_libraries(test_art PRIVATE nlohmann_json::nlohmann_json)
add_dependencies(test_art make_art)
