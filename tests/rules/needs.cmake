# A test runs the simulator as a program.
add_dependencies(test_rules rules_sim)
