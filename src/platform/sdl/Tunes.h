/*
 * Holds the music as text, from which the synthesizer computes the samples. Melodies are named
 * strings that several sections can share, a section combines up to two of them with a bass line,
 * and a piece lists its sections with tempo and volume. Spaces and line breaks within a melody
 * only make the bars readable and take no time.
 */
#pragma once
#include <string_view>
#include <vector>

// The game's music in numbered notation: 1 2 3 5 6 are the notes of the pentatonic scale, ' and , the octaves above and
// below, - holds a note and . is a rest. Each character is one beat, eight beats are a bar, and eight bars are a
// section.
namespace Tunes {

// An empty melody means that the instrument is silent. The two melodies sound together, so they
// must agree beat by beat. The bass has one digit per bar, eight in all, and its spaces are
// skipped.
struct Section {
    std::string_view zitherNotes, fluteNotes;
    std::string_view bassNotes;
    float volume = 1;
};

// The tempo sets the length: 64 beats of 0.16 s make a section of 10.24 s.
struct Piece {
    std::string_view name;
    float beatSeconds;
    bool hasDrums;
    std::vector<Section> sections;  // played in order, then repeated from the first
};

inline constexpr std::string_view Street = R"(
    5-356-1'- 6-535---   3-235-65 3-212---
    5-356-1'- 2'-1'65--- 5-653-2- 1-------)";
inline constexpr std::string_view Swallows = R"(
    ........  ....3'-2'- ........ ....6-5-
    ........  ....3'-2'- ........ ....5-3-)";
inline constexpr std::string_view Roofs = R"(
    6---1'-2'- 3'-----2'1' 2'---1'-6- 5-------
    6---1'-2'- 3'---5'-3'- 2'-1'65-6- 5-------)";
// Pauses in bars 3, 4, 7 and 8, where HisAnswer plays. Changing the rests of one requires changing
// the other.
inline constexpr std::string_view Neighbour = R"(
    1-235-3-  2------- ........ ........
    3-561'-6- 5------- ........ ........)";
inline constexpr std::string_view HisAnswer = R"(
    ........  ........ 5-6-1'-6- 5-------
    ........  ........ 6-5-3-2-  1-------)";
inline constexpr std::string_view Evening = R"(
    1'---6--- 5---3--- 2---3-5-   6-------
    5---3---  2---1--- 2---5,-6,- 1-------)";

inline constexpr std::string_view Mountains = R"(
    6,---1-2- 3-----5- 3---2-1- 2-------
    6,---1-2- 3---6-5- 3-2-1--- 6,-------)";
inline constexpr std::string_view Clouds = R"(
    6---5-6-  1'-------  2'---1'-6- 5-------
    3---5-6-  1'---6-5-  6-5-3-2-   3-------)";
inline constexpr std::string_view River = R"(
    6---1'-6- 5---3---   2-3-5-3-   2-------
    1---2-3-  5---3-2-   1-2-1---   6,-------)";

inline constexpr std::string_view March = R"(
    6,-6,13-21 2-235-3- 6-653-21 2---3---
    6,-6,13-21 2-235-3- 3-321-2- 6,-6,-6,---)";
inline constexpr std::string_view Charge = R"(
    6-1'62'-1'-   6-563-5-  6-1'62'-1'- 3'-------
    3'-2'1'2'-1'- 6-1'65-3- 5-352-3-    6,-------)";
inline constexpr std::string_view Horns = R"(
    6---1'---  2'-------  1'---6---  5-------
    6---1'---  2'---3'--- 2'---1'--- 6-------)";
// Shares its section with Reply in the same way, each playing during the other's rests.
inline constexpr std::string_view Challenge = R"(
    6,-12-16,- 3-------   ........   ........
    6,-12-16,- 3-2-1---   ........   ........)";
inline constexpr std::string_view Reply = R"(
    ........   ........   6-56-5-3   5-------
    ........   ........   5-65-3-5   6-------)";

// The first piece is also the one that plays for an unknown name, so the order matters.
inline const Piece Pieces[] = {
    {"mainCityBGM",
     0.3f,
     false,
     {{Street, "", "1635 1251", 0.9f},
      {"", Roofs, "6325 6325"},
      {Street, Swallows, "1635 1251"},
      {Neighbour, HisAnswer, "1215 3561", 0.9f},
      {Evening, "", "6126 5251", 0.8f}}},
    {"loginBGM",
     0.36f,
     false,
     {{Mountains, "", "6632 6636", 0.9f}, {"", Clouds, "6125 3663"}, {River, "", "6522 1516", 0.9f}}},
    {"battleBGM",
     0.16f,
     true,
     {{March, "", "6262 6236", 0.9f},
      {Charge, "", "6663 3656"},
      {March, "", "6262 6236", 0.9f},
      {"", Horns, "6215 6226", 0.85f},
      {Challenge, Reply, "6335 6356", 0.9f},
      {Charge, "", "6663 3656"}}},
};

}  // namespace Tunes
