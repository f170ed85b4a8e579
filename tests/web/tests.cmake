target_compile_definitions(test_web PRIVATE WWWROOT="${CMAKE_BINARY_DIR}/wwwroot")
