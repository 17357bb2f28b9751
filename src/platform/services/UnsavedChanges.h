#pragma once
#include <functional>
#include <string>

// The changes of all text stores that wait for the next save. They are saved together or not at all.
namespace UnsavedChanges {

void AddFile(std::string path, std::string bytes);  // saves a whole file together with the changes
// Calls the handler once if the changes so far can't be saved at the first attempt, such as on a full disk. They stay
// in memory, and are tried again every few seconds.
void CallIfNotSaved(std::function<void()> handler);

}  // namespace UnsavedChanges
