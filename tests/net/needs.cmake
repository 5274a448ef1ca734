target_link_libraries(test_net PRIVATE servers)
