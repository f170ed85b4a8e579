set_property(TARGET banc_valeurs PROPERTY LINK_LIBRARIES types)  # no room above the values
