target_sources(banc_affluence PRIVATE publication/visiteur.cpp publication/programme_mesure.cpp)
