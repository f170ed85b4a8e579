target_link_libraries(test_serveur PRIVATE demonstration)
target_compile_definitions(test_serveur PRIVATE SERVEUR="$<TARGET_FILE:CxServeur>")
add_dependencies(test_serveur CxServeur)
# Documents that change while the program is killed. Sanitizers make calls of their own in between.
if(NOT CMAKE_CXX_FLAGS MATCHES "fsanitize")
  add_executable(documents_coupes serveur/documents_coupes/main.cpp)
  target_link_libraries(documents_coupes PRIVATE serveur)
  add_test(NAME serveur.documents_coupes
    COMMAND ${CMAKE_CURRENT_LIST_DIR}/documents_coupes/lancer $<TARGET_FILE:documents_coupes>)
  set_tests_properties(serveur.documents_coupes PROPERTIES SKIP_RETURN_CODE 77)
endif()
