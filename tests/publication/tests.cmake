# A calendar is right when programs that others wrote can read it.
pkg_check_modules(ICAL REQUIRED IMPORTED_TARGET libical)
target_link_libraries(test_publication PRIVATE PkgConfig::ICAL)
# Debian installs its modules for its own interpreter.
add_test(NAME publication.icalendar COMMAND /usr/bin/python3 ${CMAKE_CURRENT_LIST_DIR}/icalendar/lire.py)
set_tests_properties(publication.icalendar PROPERTIES SKIP_RETURN_CODE 77)
