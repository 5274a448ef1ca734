target_link_libraries(test_lobby PRIVATE game servers)
target_include_directories(test_lobby PRIVATE ${CMAKE_CURRENT_SOURCE_DIR})
