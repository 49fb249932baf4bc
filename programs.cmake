# The programs that stand on the client library.

# The units are cut so that even under the sanitizers none takes more than a gigabyte to compile.
set(CMAKE_UNITY_BUILD_MODE GROUP)

# What plays the client in place of a player: tests and build/drive share it.
file(GLOB driver_sources CONFIGURE_DEPENDS tools/drive/*.cpp)
list(FILTER driver_sources EXCLUDE REGEX "/main\\.cpp$")
compile_together(driver "${driver_sources}" player_file)
add_library(driver STATIC ${driver_sources})
set_target_properties(driver PROPERTIES UNITY_BUILD ON)
target_precompile_headers(driver REUSE_FROM client)
target_include_directories(driver PUBLIC tools)
target_link_libraries(driver PUBLIC client)

program(game src/gamemain/main.cpp)
program(drive tools/drive/main.cpp)
target_link_libraries(drive PRIVATE driver)
program(preview tools/preview/main.cpp)
program(battle tools/battle.cpp)
program(fuzz_battles tools/fuzz_battles.cpp)
file(GLOB balance_sources CONFIGURE_DEPENDS tools/balance/*.cpp)
compile_together(balance "${balance_sources}" placements)
program(balance ${balance_sources})
program(practice src/practice/main.cpp)

# What follows tests and measures.
if(NOT GTest_FOUND)
  return()
endif()

# Tests are read once and run for moments: unoptimised, they compile in a third of the time.
add_library(test_main OBJECT tests/support/main.cpp)
target_precompile_headers(test_main PRIVATE ${common_headers} <filesystem> <gmock/gmock.h>)
# GCC 14 takes what a look-up returns for a part of its key.
target_compile_options(test_main PUBLIC -O0 -Wno-subobject-linkage -Wno-dangling-reference)
target_include_directories(test_main PUBLIC tests/support)
target_link_libraries(test_main PUBLIC driver GTest::gtest GTest::gmock)
function(test_program name)
  add_executable(${name} ${ARGN})
  target_precompile_headers(${name} REUSE_FROM test_main)
  target_link_libraries(${name} PRIVATE test_main)
  as_program(${name})
endfunction()

file(GLOB_RECURSE test_sources CONFIGURE_DEPENDS tests/*_test.cpp)
# The benchmark goes on the tour of all windows too.
file(GLOB tour_sources CONFIGURE_DEPENDS tests/tour/*_test.cpp)
compile_together(tour "${tour_sources}" tour_goals_test tour_login_test tour_social_test)
add_library(tour OBJECT ${tour_sources})
set_target_properties(tour PROPERTIES UNITY_BUILD ON)
target_precompile_headers(tour REUSE_FROM test_main)
target_link_libraries(tour PRIVATE test_main)
set(other_sources ${test_sources})
list(REMOVE_ITEM other_sources ${tour_sources})
# By their names, whatever their folder: those of the server's rules, which read the most, spread over many units.
list(SORT other_sources COMPARE FILE_BASENAME)
compile_together(tests "${other_sources}" battle_damage_test campaign_test combat_field_test contest_rules_test
  data_sense_test events_test frame_test goals_model_test growth_rules_test guild_rules_test hero_windows_test login_test
  mirage_test node_test practice_rules_test practice_world_test rich_text_test shop_test social_test text_test
  ui_animation_test units_shu_test units_wu_test)
test_program(tests ${other_sources} $<TARGET_OBJECTS:tour>)
set_target_properties(tests PROPERTIES UNITY_BUILD ON)

# One file's tests alone, quickly: ninja -C build window_test && build/window_test
foreach(file ${test_sources})
  get_filename_component(name ${file} NAME_WE)
  test_program(${name} EXCLUDE_FROM_ALL ${file})
endforeach()

enable_testing()
# The game has one of everything, so each test gets a process of its own. Under the sanitizers, where a start costs
# more than most tests do, up to ten of a suite share one.
if(SANITIZE)
  file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/suites.cmake @ONLY CONTENT [[
execute_process(COMMAND "@CMAKE_BINARY_DIR@/tests" --gtest_list_tests OUTPUT_VARIABLE listed)
string(REGEX MATCHALL "\n *[^ \n]+" names "\n${listed}")
foreach(name ${names})
  string(STRIP "${name}" name)
  if(name MATCHES "\\.$")
    set(suite "${name}")
    set(count 0)
  else()
    math(EXPR part "${count} / 10 + 1")
    math(EXPR count "${count} + 1")
    list(APPEND parts "${suite}${part}")
    string(APPEND "tests_${suite}${part}" "${suite}${name}:")
  endif()
endforeach()
list(REMOVE_DUPLICATES parts)
foreach(part ${parts})
  add_test("${part}" "@CMAKE_BINARY_DIR@/tests" "--gtest_filter=${tests_${part}}")
  string(REGEX MATCHALL ":" members "${tests_${part}}")
  list(LENGTH members cost)
  set_tests_properties("${part}" PROPERTIES WORKING_DIRECTORY "@CMAKE_SOURCE_DIR@" TIMEOUT 900 COST ${cost}
    ENVIRONMENT BY_DAY=1)
endforeach()
]])
  set_property(DIRECTORY APPEND PROPERTY TEST_INCLUDE_FILES ${CMAKE_BINARY_DIR}/suites.cmake)
else()
  add_test(NAME made_data COMMAND python3 tools/data/all.py --check WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
  add_test(NAME includes COMMAND ${CMAKE_SOURCE_DIR}/tools/check_includes.py)
  include(GoogleTest)
  gtest_discover_tests(tests WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 120
    NO_PRETTY_VALUES PROPERTIES TIMEOUT 900)
endif()

file(GLOB bench_sources CONFIGURE_DEPENDS tests/bench/*.cpp)
compile_together(bench "${bench_sources}" bench_idle bench_start)
# It counts allocations with functions of its own, which the others there must not see.
set_source_files_properties(tests/bench/bench_battle.cpp PROPERTIES SKIP_UNITY_BUILD_INCLUSION ON)
program(bench ${bench_sources} $<TARGET_OBJECTS:tour>)
# Tests are compiled without optimisation. Of an inline function the first copy counts: it must be the game's.
target_link_options(bench PRIVATE -Wl,--whole-archive $<TARGET_FILE:client> -Wl,--no-whole-archive)
target_link_libraries(bench PRIVATE driver GTest::gtest GTest::gmock)
target_include_directories(bench PRIVATE tests/support)
program(roam_tour tests/roam_tour.cpp $<TARGET_OBJECTS:tour>)
target_link_libraries(roam_tour PRIVATE driver GTest::gtest GTest::gmock)
target_include_directories(roam_tour PRIVATE tests/support)
foreach(language zh_cn en fr)
  add_test(NAME road_${language} COMMAND drive tests/road.drive --language ${language} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
  set_tests_properties(road_${language} PROPERTIES COST 10)  # the longest begin first
endforeach()
# The same over a slow line, while others chat.
add_test(NAME road_slow COMMAND drive tests/road.drive --line 800 WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
set_tests_properties(road_slow PROPERTIES COST 10)
program(fuzz_messages tests/fuzz_messages.cpp)
target_link_libraries(fuzz_messages PRIVATE driver)
target_include_directories(fuzz_messages PRIVATE tests/support)
# A few hundred random battles, around one whose reflected blow once was no number.
add_test(NAME random_battles COMMAND fuzz_battles 300 17800)
