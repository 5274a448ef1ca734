# Not the library's target: its definitions would not fit the precompiled headers.
target_include_directories(test_engine SYSTEM PRIVATE ${SDL_INCLUDE_DIRS})
