#pragma once

#include <string>
#include <vector>

namespace content {

class Workshop;

// One kind of content each; a new kind is a file with such a function and a line in the list of
// makeContent().
void makeDataTables(Workshop& workshop);
void makeXmlTables(Workshop& workshop);
void makeAvatarTables(Workshop& workshop);
void makeStrings(Workshop& workshop);
void makeWordList(Workshop& workshop);
void makeTrees(Workshop& workshop);
void makeBundledFiles(Workshop& workshop);
void makeRuns(Workshop& workshop);
void makePictures(Workshop& workshop);
void makeEmoji(Workshop& workshop);
void makeFigures(Workshop& workshop);
void makePlaces(Workshop& workshop);
void makeShaders(Workshop& workshop);
void makeSounds(Workshop& workshop);
void makeFilms(Workshop& workshop);
void makeServerInfo(Workshop& workshop);
void makeLooks(Workshop& workshop);
void makeBundles(Workshop& workshop);
void offerThumbnails(Workshop& workshop);
// Makes nothing: it looks whether the texts, sprites, pictures and templates that sources name are among what the
// others have made.
void checkReferences(Workshop& workshop);
// Whether avatars can use all seats of the scenes.
void checkSeats(Workshop& workshop);

// Makes everything from the sources in one folder and answers what is wrong with them. Thumbnails are taken of what is
// made here: before that nobody misses one, and films, which may show some, aren't made, nor are archives of bundles.
enum class Thumbnails { Taken, ToBeTaken };
std::vector<std::string> makeContent(const std::string& source, const std::string& target,
                                     Thumbnails thumbnails = Thumbnails::Taken);

// What is wrong between the made tables: rows that name rows, models or texts that don't exist.
// Loads them into the client's own stores, so it is for tools and tests.
std::vector<std::string> checkLinks(const std::string& target);
// The same for the tables, stages and templates of the shooting game; a part of it.
std::vector<std::string> checkShooting(const std::string& target);
// And for what the blocks of the voxel games show and sound like.
std::vector<std::string> checkBlocks(const std::string& target);

}  // namespace content
