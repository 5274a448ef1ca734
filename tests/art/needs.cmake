add_dependencies(test_art make_art)
