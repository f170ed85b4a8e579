target_link_libraries(banc_liaison PRIVATE capnp-rpc capnp kj-async kj)
