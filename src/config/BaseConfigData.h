#pragma once
#include <string>
#include <vector>

class Row;

// A table: one file under Configs/, read once at start and only looked up from then on. Its rows stay where they are
// for the whole run, so everyone may keep pointers to them.
class BaseConfigData {
public:
    enum class LoadedAt { Start, FirstUse };
    explicit BaseConfigData(const char* fileName, LoadedAt time = LoadedAt::Start);
    BaseConfigData(const BaseConfigData&) = delete;

    const std::string& FileUrl() const { return fileUrl; }
    // Replaces all rows by those of a file's text. A text that can't be read is logged and leaves the table empty.
    void LoadText(std::string text);
    // Reads the copy that came with the game, unless the table was loaded before.
    void LoadDataFromStreamAssets();

    // Every table of the game that is loaded at start, in the order of their definition.
    static const std::vector<BaseConfigData*>& All();

protected:
    virtual ~BaseConfigData() = default;

    virtual void OnClearData() = 0;
    virtual void AddNewConfig(const Row& row) = 0;
    virtual void OnLoaded() {}

private:
    std::string fileUrl;
    bool m_loaded = false;
};
