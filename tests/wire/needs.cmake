add_executable(fuzz_wire ${dir}/fuzz/fuzz_wire.cpp)
target_link_libraries(fuzz_wire PRIVATE wire)
add_test(NAME fuzz_wire COMMAND fuzz_wire ${dir}/fuzz/corpus.txt 30)
set_tests_properties(fuzz_wire PROPERTIES COST 30)  # started first, as it takes longest
