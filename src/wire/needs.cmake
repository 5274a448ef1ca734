find_package(OpenSSL REQUIRED)
target_link_libraries(wire PRIVATE OpenSSL::Crypto)
