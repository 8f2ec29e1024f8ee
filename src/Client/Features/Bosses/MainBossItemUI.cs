using com.proto;

namespace Kel;

/// <summary>One boss of the main screen's list: there, or the time until it is.</summary>
public sealed class MainBossItemUI : UIController
{
    public BossTemplate? curBossData;

    private Label _time = null!; // bound in Init
    private SceneObject _present = null!;

    public BossInfos? curBossInfo => BossClock.RecordOf(curBossData);

    public override bool Init()
    {
        _time = Find<Label>("time");
        _present = Find("state");
        return base.Init();
    }

    public override void _OnClick(string name, SceneObject? obj) => WindowMain.Instance?.uiLeft?.mainBossUI._OnClick(name, obj);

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
        bool isAway = BossClock.Follow(_time, record, SetRefreshTime);
        _time.Object.SetActive(isAway);
        _present.SetActive(record is not null && !isAway);
    }
}
