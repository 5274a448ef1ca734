# The simulator is tested as the program that it is.
add_dependencies(test_rules rules_sim)
