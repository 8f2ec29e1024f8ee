/*
 * Fills one cell of the main screen's boss list from a template row and shows either the time
 * until the boss is back or the mark that it is there. SetData stores the row that the other
 * methods read, then UpdateUI writes name and level and SetRefreshTime settles the rest. Taps go
 * on to the list's own controller.
 */
using com.proto;

namespace Kel;

/// <summary>One boss of the main screen's list: there, or the time until it is.</summary>
public sealed class MainBossItemUI : UIController
{
    public BossTemplate? curBossData;

    private Label TimeLabel => field ??= Find<Label>("time");
    private SceneObject Present => field ??= Find("state");

    public BossInfos? curBossInfo => BossClock.RecordOf(curBossData);

    public override void _OnClick(string name, SceneObject? obj) =>
        WindowMain.Instance?.uiLeft?.mainBossUI._OnClick(name, obj);

    public void SetData(BossTemplate row)
    {
        TryInit();
        curBossData = row;
        UpdateUI();
    }

    public void UpdateUI()
    {
        MonsterTemplate? monster = curBossData?.MonsterData;
        Find<Label>("name").Text = monster is null ? "" : LanguageTemplateData.GetString(monster.q_showname);
        Find<Label>("level").Text = monster is null ? "" : BossText.ListLevel.Format(monster.q_level);
        SetRefreshTime();
    }

    public void SetCheck(bool check) => Find("check").SetActive(check);

    public void SetRefreshTime()
    {
        BossInfos? record = curBossInfo;
        bool isAway = BossClock.Follow(TimeLabel, record, SetRefreshTime);
        TimeLabel.Object.SetActive(isAway);
        // Without a record the mark stays off whatever Follow returned, so a boss of unknown
        // standing isn't shown as present.
        Present.SetActive(record is not null && !isAway);
    }
}
