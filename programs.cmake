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
# The suites share one program; its tests are dealt out over the cores.
foreach(shard RANGE 7)
  add_test(NAME tests_${shard} COMMAND tests --gtest_brief=1 WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
  set_tests_properties(tests_${shard} PROPERTIES ENVIRONMENT "GTEST_TOTAL_SHARDS=8;GTEST_SHARD_INDEX=${shard}" TIMEOUT 900)
endforeach()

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
