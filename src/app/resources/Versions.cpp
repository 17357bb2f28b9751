/*
 * Parses the text lists of resource groups and files, and checks names and contents against the
 * rules for them. Both Read functions split the text into lines, take the version line apart and
 * turn the other lines into entries. A malformed line rejects the whole list, while an entry with
 * a refused name is logged and left out, so a list can hold fewer entries than its text.
 */
#include "app/resources/Versions.h"

#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "platform/base/Text.h"
#include "platform/services/Digests.h"

namespace {

constexpr std::string_view VersionPrefix = "Ver:";
constexpr std::string_view FileCountPrefix = "|FileCount:";

// Empty lines are dropped, so "\r\n" counts as one line break. The views point into the given
// text, which must outlive them.
std::vector<std::string_view> SplitLines(std::string_view text) {
    std::vector<std::string_view> lines;
    text = Text::WithoutByteOrderMark(text);
    while (!text.empty()) {
        const size_t end = std::min(text.find_first_of("\r\n"), text.size());
        if (end > 0) lines.push_back(text.substr(0, end));
        // A last line without a line break has end equal to the size; the limit keeps
        // remove_prefix from going past the end.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return lines;
}

}  // namespace

bool IsSafeName(std::string_view name) {
    // Refusing backslash and colon rules out Windows separators and drive letters such as "C:".
    // The loop below then refuses "Configs/../x", while "Configs/x.json" passes.
    if (name.empty() || name.front() == '/' || name.find_first_of("\\:") != std::string_view::npos) return false;
    for (const std::string& part : Text::Split(name, "/")) {
        if (part.empty() || part == "." || part == "..") return false;
    }
    return true;
}

std::string ResInfo::FileName() const {
    // Without a slash, rfind returns npos, and npos + 1 wraps to 0, which gives the whole name.
    return name.substr(name.rfind('/') + 1);
}

bool ResInfo::Matches(std::string_view bytes) const {
    // cmp_equal compares the unsigned size with the int by value, so a negative size never
    // matches. The hash is computed only if the sizes agree.
    return std::cmp_equal(bytes.size(), size) && Digests::Sha1Base64(bytes) == hash;
}

std::optional<VersionList> VersionList::Read(std::string_view text) {
    VersionList list;
    for (std::string_view line : SplitLines(text)) {
        if (line.starts_with(VersionPrefix)) {
            const auto ver = ParseInt(line.substr(VersionPrefix.size()));
            if (!ver) return {};
            list.ver = *ver;
            continue;
        }
        const std::vector<std::string> fields = Text::Split(line, "|");
        // Too few fields end up as nullopt, just like a count that isn't a number.
        const auto count = fields.size() < 3 ? std::nullopt : ParseInt(fields[2]);
        if (!count) return {};
        if (!IsSafeName(fields[0])) {
            Log::Error("refused the resource group " + fields[0]);
            continue;
        }
        list.groups.Set(fields[0], {fields[0], fields[1], *count});
    }
    return list;
}

std::optional<GroupList> GroupList::Read(std::string_view text, bool isCached) {
    GroupList list;
    for (std::string_view line : SplitLines(text)) {
        if (line.starts_with(VersionPrefix)) {
            const size_t countPosition = line.find(FileCountPrefix);
            if (countPosition == std::string_view::npos) return {};
            // In "Ver:7|FileCount:12", the count's prefix is found at 5, so one character after
            // "Ver:" is the version, and the count starts at 16.
            const auto ver = ParseInt(line.substr(VersionPrefix.size(), countPosition - VersionPrefix.size()));
            const auto count = ParseInt(line.substr(countPosition + FileCountPrefix.size()));
            if (!ver || !count) return {};
            list.ver = *ver;
            list.filecount = *count;
            continue;
        }
        // The server may use "@" instead of "|" as separator.
        const std::vector<std::string> fields =
            Text::Split(isCached ? std::string(line) : Text::Replace(line, "@", "|"), "|");
        if (fields.size() < (isCached ? 4u : 3u)) return {};
        const auto length = ParseInt(fields[2]);
        // Only cached lines carry flags; a line from the server has three fields and gets 0.
        const auto flags = isCached ? ParseInt(fields[3]) : std::optional(0);
        if (!length || *length < 0 || !flags || *flags < 0) return {};
        if (!IsSafeName(fields[0])) {
            Log::Error("refused the resource file " + fields[0]);
            continue;
        }
        list.files.push_back({fields[0], fields[1], *length, *flags});
    }
    return list;
}
