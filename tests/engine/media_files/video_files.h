#pragma once

#include <string>
#include <vector>

// An Ogg Theora file of 32 x 16 pixels and ten pictures a second, each of one brightness (0 to 255).
std::string theoraFile(const std::vector<int>& brightness);

// Both in one file, as a film with sound has them.
std::string joinedFile(const std::string& video, const std::string& sound, int soundRate);
