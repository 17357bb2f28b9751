#include <gmock/gmock.h>

#include "Game.h"
#include "app/ui/RewardView.h"
#include "app/ui/TipOption.h"
#include "app/ui/TipPool.h"
#include "app/ui/UIManager.h"

class WindowTest : public Game {};

TEST_F(WindowTest, First) {
    StartEmpty();
    SimpleTip::ShowTip("你好");
    SimpleTip::ShowTip("主公，充值已经成功了！首充礼包已发送至主公邮箱");
    Seconds(0.5f);
    SavePicture("toasts");
    UIManager::GetTipOption()->Show("是否确定退出游戏?", {}, {}, TipOption::KeepPlace);
    Seconds(0.5f);
    SavePicture("TipOption");
    TipOption::Instance()->ShowSingleConfirmBtn("当前网络不可用，请确认网络连接后重启游戏,然后再看一看是不是还是不行", {}, TipOption::KeepPlace);
    Seconds(0.5f);
    SavePicture("TipOption1");
    MessageBox::ShowMessage("警告", "根据监管部门要求，必须进行实名认证才能进行游戏", true, {});
    Seconds(0.5f);
    SavePicture("MessageBox");
}
