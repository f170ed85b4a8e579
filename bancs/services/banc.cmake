set_target_properties(banc_services PROPERTIES LINK_LIBRARIES "services;demonstration;sqlite3")
