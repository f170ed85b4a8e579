# A calendar is right when programs that others wrote can read it.
pkg_check_modules(ICAL REQUIRED IMPORTED_TARGET libical)
target_link_libraries(test_publication PRIVATE PkgConfig::ICAL)
add_test(NAME publication.icaljs COMMAND ${CMAKE_CURRENT_LIST_DIR}/icaljs/lancer ${CMAKE_BINARY_DIR}/icaljs)
set_tests_properties(publication.icaljs PROPERTIES SKIP_RETURN_CODE 77)
