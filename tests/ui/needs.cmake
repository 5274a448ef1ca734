target_link_libraries(test_ui PRIVATE widgets)
