#pragma once
#include <functional>
#include <string>
#include <vector>

#include "app/GameFactory.h"

// Reuses the rows of a list: Reset() takes all rows back, GetAtTransform() returns them one after the other.
//
//     rows.Reset([](MailItemView* row) { row->Hide(); });
//     for (const MailInfo& mail : mails) rows.GetAtTransform(table->gameObject)->Show(mail);
template <class T>
class TemplatePool {
public:
    explicit TemplatePool(std::string path) : _templatePath(std::move(path)) {}  // "Prefabs/UI/MailItem", for example

    // Returns an unused row or creates one; null if the template doesn't exist.
    T* GetAtTransform(GameObject* parentTrans) {
        if (_curUseCnt == _templateList.size()) {
            _templateList.push_back(GameFactory::CreateFromTemplate<T>(_templatePath));
        }
        T* instance = _templateList[_curUseCnt++];
        if (instance) instance->gameObject->SetParent(parentTrans);
        return instance;
    }
    void Reset(const std::function<void(T*)>& onReset = {}) {
        _curUseCnt = 0;
        if (!onReset) return;
        for (T* instance : _templateList) {
            if (instance) onReset(instance);
        }
    }
    void Clear() {
        _templateList.clear();
        _curUseCnt = 0;
    }

private:
    std::vector<T*> _templateList;
    std::string _templatePath;
    size_t _curUseCnt = 0;
};
