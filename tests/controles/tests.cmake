target_sources(test_controles PRIVATE ${CMAKE_SOURCE_DIR}/tests/controles/main.cpp)
target_link_libraries(test_controles PRIVATE Qt6::Test)
