target_sources(test_fenetres PRIVATE ${CMAKE_SOURCE_DIR}/tests/controles/main.cpp)
target_link_libraries(test_fenetres PRIVATE Qt6::Test serveur demonstration)
target_compile_definitions(test_fenetres PRIVATE PROGRAMME="$<TARGET_FILE:CxServeurHttp>" SERVEUR="$<TARGET_FILE:CxServeur>")
add_dependencies(test_fenetres CxServeurHttp CxServeurHttp.fenetres CxServeur)
