# The programs that stand on the client library.

# What plays the client in place of a player: tests and build/drive share it.
file(GLOB driver_sources CONFIGURE_DEPENDS tools/drive/*.cpp)
list(FILTER driver_sources EXCLUDE REGEX "/main\\.cpp$")
add_library(driver STATIC ${driver_sources})
target_precompile_headers(driver REUSE_FROM client)
target_include_directories(driver PUBLIC tools)
target_link_libraries(driver PUBLIC client)

file(GLOB test_sources CONFIGURE_DEPENDS tests/*_test.cpp)
program(tests tests/main.cpp ${test_sources})
target_link_libraries(tests PRIVATE driver GTest::gtest GTest::gmock)

# One file's tests alone, quickly: ninja -C build window_test && build/window_test
foreach(file ${test_sources})
  get_filename_component(name ${file} NAME_WE)
  program(${name} EXCLUDE_FROM_ALL tests/main.cpp ${file})
  target_link_libraries(${name} PRIVATE driver GTest::gtest GTest::gmock)
endforeach()

enable_testing()
# The game has one of everything, so each test gets a process of its own.
include(GoogleTest)
gtest_discover_tests(tests WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 120
  NO_PRETTY_VALUES PROPERTIES TIMEOUT 900)

file(GLOB bench_sources CONFIGURE_DEPENDS tests/bench_*.cpp)
program(bench ${bench_sources})
target_link_libraries(bench PRIVATE driver)
program(preview tools/preview/main.cpp)
program(battle tools/battle.cpp)
program(fuzz_battles tools/fuzz_battles.cpp)
program(balance tools/balance.cpp)
program(practice src/practice/main.cpp)

program(drive tools/drive/main.cpp)
target_link_libraries(drive PRIVATE driver)
foreach(language zh_cn en fr)
  add_test(NAME road_${language} COMMAND drive tests/road.drive --language ${language} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
endforeach()
program(game src/gamemain/main.cpp)
program(fuzz_messages tests/fuzz_messages.cpp)
target_link_libraries(fuzz_messages PRIVATE driver)
# A few hundred random battles, around one whose reflected blow once was no number.
add_test(NAME random_battles COMMAND fuzz_battles 300 17800)
