target_link_libraries(test_offers PRIVATE game servers)
