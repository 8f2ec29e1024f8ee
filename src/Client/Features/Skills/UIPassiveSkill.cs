namespace Kel;

/// <summary>The skills that work by themselves.</summary>
public sealed class UIPassiveSkill : SkillPanel
{
    private const float ItemPitch = 150;

    private readonly Dictionary<int, Item_Passive> itemSkillDic = [];

    private GridLayout skill_Grid = null!; // bound in Init
    private Sprite spr_icon = null!;
    private SceneObject tra_item = null!;
    private UIButtonEnabled _upgrade = null!;
    private int curSelectSkill;

    public override bool Init()
    {
        skill_Grid = Find<GridLayout>("Panel_skill/ScrollView_skill/Grid");
        spr_icon = Find<Sprite>("Sprite_icon");
        tra_item = Find("Panel_item");
        _upgrade = Find<UIButtonEnabled>("Button_upgrade");
        return base.Init();
    }

    public override void ShowPanel()
    {
        SetActive(true);
        curSelectSkill = Book.GetDetailedTarget();
        ShowSkillList();
        ShowSkill();
        Book.ResetStartSequence();
    }

    public override void ClearPanel()
    {
        ClearSkillDetail();
        ClearUpgradeCost();
    }

    public void OnSkillLearn(int type)
    {
        if (itemSkillDic.TryGetValue(type, out Item_Passive? cell))
        {
            cell.UpdateStatus();
            cell.PlayLevelUp();
        }

        if (type == curSelectSkill) ShowSkill();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Button_upgrade") Book.OnReqLearnPassiveSkill(curSelectSkill);
        else if (name.Contains(SkillCell.RowName) && obj!.Get<SkillCell>()!.GetSkillID() is not 0 and int type && type != curSelectSkill)
        {
            curSelectSkill = type;
            ShowSkill();
        }
    }

    private void ShowSkillList()
    {
        itemSkillDic.Clear();
        skill_Grid.ShowRows(Book.GetUserPassiveSkill(), (row, type) =>
        {
            row.Object.Name = SkillCell.RowName;
            (itemSkillDic[type] = row.Get<Item_Passive>()!).SetData(type);
            if (curSelectSkill == 0) curSelectSkill = type;
        });
    }

    private void ShowSkill()
    {
        ClearPanel();
        foreach ((int type, Item_Passive cell) in itemSkillDic) cell.CheckMe(type == curSelectSkill);
        if (!itemSkillDic.ContainsKey(curSelectSkill) || Book.GetPassiveCfgByID(curSelectSkill) is not { } cfg)
        {
            Log.Error($"can't find active skill, skillID={curSelectSkill}");
            return;
        }

        int level = Book.GetLearnedPassiveLevel(curSelectSkill);
        SetSkillBase(cfg, level);
        ShowUpgradeCost(cfg, level);
    }

    private void ClearSkillDetail()
    {
        spr_icon.SpriteName = "";
        foreach (string label in (ReadOnlySpan<string>)["Label_name", "Label_lv", "Label_type", "Label_now", "Label_need"]) Find<Label>(label).Text = "";
    }

    private void SetSkillBase(PassiveSkillTemplate cfg, int level)
    {
        spr_icon.SpriteName = cfg.q_skillicon;
        Find<Label>("Label_name").Text = LanguageTemplateData.GetString(cfg.q_skilldescribe);
        Find<Label>("Label_now").Text = LanguageTemplateData.GetString(cfg.q_skilllanguage);
        Find<Label>("Label_lv").Text = level > 0 ? SkillBookText.Level.With(cfg.q_skilllevel) : SkillBookText.NotLearnt.Format();
        SkillBookText need = Me.Level >= cfg.q_uplevel ? SkillBookText.LevelReached : SkillBookText.LevelNotReached;
        Find<Label>("Label_need").Text = SkillBookText.NeedsLevel.With(need.With(cfg.q_uplevel));
    }

    private void ShowUpgradeCost(PassiveSkillTemplate cfg, int level)
    {
        bool isAtTop = level > 0 && level >= cfg.q_max_level;
        _upgrade.isEnabled = !isAtTop && Me.Level >= cfg.q_uplevel;
        _upgrade.Find<Label>("Label").Text = (level > 0 ? SkillBookText.Raise : SkillBookText.Learn).Format();
        Find("Label_max").SetActive(isAtTop);
        if (isAtTop) return;

        foreach ((int i, PayGood part) in PayGood.GetPayGoodNew(cfg.q_needstrial, ',', ':').Index())
        {
            Helper.Instance.SetConsumeItemUI(tra_item, i, part.index, showNum: true, needNum: part.nNumber,
                callBack: cell => cell.LocalPosition = new Vector3(ItemPitch * i, 0, 0));
        }
    }

    private void ClearUpgradeCost() => Helper.Instance.ClearGridChild(tra_item);
}
