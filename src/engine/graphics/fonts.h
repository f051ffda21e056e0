#pragma once

// Where letters come from. A text falls back from the plain font to Thai, Korean and other East
// Asian ones, symbols and colour emoji, letter by letter. Without any font, or when asked,
// every letter has a fixed width: layouts are then the same everywhere.
namespace engine {

// Widths that depend on the text alone: half the font size a letter, the full size for wide scripts.
void useFixedLetterWidths(bool on);

// Grows when drawn letters have moved on their pages: what was drawn with them must be drawn anew.
int glyphGeneration();

}  // namespace engine
