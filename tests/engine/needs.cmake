# Only SDL's include folders: the definitions of its target would not fit the precompiled headers.
target_include_directories(test_engine SYSTEM PRIVATE ${SDL_INCLUDE_DIRS})
