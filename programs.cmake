# The programs that stand on the client library.
file(GLOB test_sources CONFIGURE_DEPENDS tests/*_test.cpp)
program(tests tests/main.cpp ${test_sources})
target_link_libraries(tests PRIVATE GTest::gtest GTest::gmock)

# One file's tests alone, quickly: ninja -C build window_test && build/window_test
foreach(file ${test_sources})
  get_filename_component(name ${file} NAME_WE)
  program(${name} EXCLUDE_FROM_ALL tests/main.cpp ${file})
  target_link_libraries(${name} PRIVATE GTest::gtest GTest::gmock)
endforeach()

enable_testing()
# The game has one of everything, so each test gets a process of its own.
include(GoogleTest)
gtest_discover_tests(tests WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 120
  NO_PRETTY_VALUES PROPERTIES TIMEOUT 900)

file(GLOB bench_sources CONFIGURE_DEPENDS tests/bench_*.cpp)
program(bench ${bench_sources})
program(preview tools/preview/main.cpp)
program(battle tools/battle.cpp)
program(fuzz_battles tools/fuzz_battles.cpp)
program(balance tools/balance.cpp)
program(practice src/practice/main.cpp)

file(GLOB drive_sources CONFIGURE_DEPENDS tools/drive/*.cpp)
program(drive ${drive_sources})
program(game src/gamemain/main.cpp)
program(fuzz_messages tests/fuzz_messages.cpp)
