#pragma once
#include <string>
#include <vector>

class Row;

// A configuration table: one file under Configs/, loaded once at start and read-only from then on. Rows keep their
// address for the whole run, so any code may hold pointers to them.
class BaseConfigData {
public:
    enum class LoadTime { Start, FirstUse };
    explicit BaseConfigData(const char* fileName, LoadTime time = LoadTime::Start);
    BaseConfigData(const BaseConfigData&) = delete;

    const std::string& FileUrl() const { return fileUrl; }
    // Replaces all rows by those in the text of a file. A malformed text is logged and leaves the table empty.
    void LoadText(std::string text);
    void Unload();  // removes all rows
    // Reads the built-in copy, unless the table is already loaded.
    void LoadDataFromStreamAssets();

    // Every table that is loaded at start, in the order of definition.
    static const std::vector<BaseConfigData*>& All();

protected:
    virtual ~BaseConfigData() = default;

    virtual void OnClearData() = 0;
    virtual void AddNewConfig(const Row& row) = 0;
    virtual void OnLoaded() {}

private:
    std::string fileUrl;
    bool m_isLoaded = false;
};
