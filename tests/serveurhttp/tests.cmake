target_compile_definitions(test_serveurhttp PRIVATE PROGRAMME="$<TARGET_FILE:CxServeurHttp>")
add_dependencies(test_serveurhttp CxServeurHttp langue)
