pkg_check_modules(HTTPLIB REQUIRED IMPORTED_TARGET cpp-httplib)
target_link_libraries(servers PUBLIC PkgConfig::HTTPLIB Threads::Threads)
