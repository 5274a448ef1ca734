target_link_libraries(test_spare PRIVATE game servers)
