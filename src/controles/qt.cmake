# The windows are a second program: the service neither loads nor needs Qt, and builds without it.
find_package(Qt6 QUIET COMPONENTS Widgets Test)
if(NOT Qt6_FOUND OR FUZZ)
  return()
endif()

salle(controles moteur Qt6::Widgets)
target_compile_definitions(controles PUBLIC QT_NO_KEYWORDS)
salle(fenetres controles serveurhttp)

# The stem of its name is that of the service: both have the same settings and the same folder.
programme(CxServeurHttp.fenetres fenetres)
if(TARGET CxServeurHttp.fenetres)
  add_dependencies(CxServeurHttp.fenetres langue)
  install(TARGETS CxServeurHttp.fenetres RUNTIME DESTINATION . OPTIONAL)  # only ./run --window builds it
endif()
