target_compile_definitions(test_serveurhttp PRIVATE PROGRAMME="$<TARGET_FILE:CxServeurHttp>" ECOLE="$<TARGET_FILE:ecole>")
add_dependencies(test_serveurhttp CxServeurHttp langue ecole)
