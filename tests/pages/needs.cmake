target_link_libraries(test_pages PRIVATE game servers)
