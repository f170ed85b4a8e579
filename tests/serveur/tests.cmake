target_link_libraries(test_serveur PRIVATE demonstration)
target_compile_definitions(test_serveur PRIVATE SERVEUR="$<TARGET_FILE:CxServeur>")
add_dependencies(test_serveur CxServeur)
