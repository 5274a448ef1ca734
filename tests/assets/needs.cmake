target_link_libraries(test_assets PRIVATE preview data)
if(TARGET draw_art)
  add_dependencies(test_assets draw_art)
endif()
