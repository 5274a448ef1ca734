target_link_libraries(test_table PRIVATE game servers)
target_include_directories(test_table PRIVATE ${CMAKE_CURRENT_SOURCE_DIR})
