pkg_check_modules(HTTPLIB REQUIRED IMPORTED_TARGET cpp-httplib)
target_link_libraries(test_hostapp PRIVATE data PkgConfig::HTTPLIB Threads::Threads)
