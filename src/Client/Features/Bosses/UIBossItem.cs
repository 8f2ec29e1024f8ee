/*
 * Shows one cell of the boss page's list: icon, name with level, follow mark and time. SetData
 * must come first, as the other methods read curBossData; the page then calls UpdateUI on changes
 * and UpDateName when the selection moves.
 */
using com.proto;

namespace Kel;

/// <summary>One boss in the list of the boss page.</summary>
public sealed partial class UIBossItem : UIController
{
    public BossTemplate? curBossData;

    private Label NameLabel => field ??= Find<Label>("BtnLabel");
    private Label TimeLabel => field ??= Find<Label>("time");

    /// <summary>Looked up anew, since an update replaces it.</summary>
    public BossInfos? curBossInfo => BossClock.RecordOf(curBossData);

    public override void _OnClick(string name, SceneObject? obj) => UIBossActive.Instance?._OnClick(name, obj);

    public void SetData(BossTemplate row)
    {
        TryInit();
        curBossData = row;
        Find<Sprite>("head/Icon").SpriteName = row.MonsterData?.q_HeadIcon ?? "";
        UpDateName(selected: false);
        UpdateUI();
    }

    public void UpdateUI()
    {
        Find("state").SetActive(curBossInfo?.isFocus == UIBossActive.Followed);
        SetRefreshTime();
    }

    public void UpDateName(bool selected)
    {
        if (curBossData?.MonsterData is not { } monster) return;

        string name = LanguageTemplateData.GetString(monster.q_showname);
        // Above MaxLevel only the surplus is shown, after the peak prefix: if MaxLevel were 300,
        // level 320 would read as peak 20.
        int beyond = monster.q_level - MapObject.MaxLevel;
        string level = beyond > 0 ? $"{BossText.Peak.Format()}{beyond}" : $"{monster.q_level}";
        // The selected name loses its own colour codes; the level keeps its fixed one.
        NameLabel.Text = $"{(selected ? Helper.Instance.RemoveStrColor(name) : name)}[3B1d0C]({level}{BossText.LevelSuffix.Format()})[-]";
    }

    public void SetRefreshTime() =>
        TimeLabel.Object.SetActive(BossClock.Follow(TimeLabel, curBossInfo, SetRefreshTime));
}
