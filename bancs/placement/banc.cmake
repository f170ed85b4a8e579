set_target_properties(banc_placement PROPERTIES LINK_LIBRARIES "placement;demonstration;sqlite3")
