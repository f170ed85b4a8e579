pkg_check_modules(ICAL REQUIRED IMPORTED_TARGET libical)
target_link_libraries(banc_calendrier PRIVATE PkgConfig::ICAL)
