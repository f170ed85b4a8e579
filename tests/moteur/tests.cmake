# A save in which every system call fails once. Sanitizers make calls of their own in between.
if(NOT CMAKE_CXX_FLAGS MATCHES "fsanitize")
  add_executable(pannes_moteur moteur/pannes/main.cpp)
  target_link_libraries(pannes_moteur PRIVATE moteur)
  add_test(NAME moteur.pannes COMMAND ${CMAKE_CURRENT_LIST_DIR}/pannes/lancer $<TARGET_FILE:pannes_moteur>)
  set_tests_properties(moteur.pannes PROPERTIES SKIP_RETURN_CODE 77)
endif()
