set_property(TARGET banc_moteur PROPERTY LINK_LIBRARIES sqlite3 demonstration)  # no room above the tables
