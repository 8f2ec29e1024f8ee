namespace Kel;

/// <summary>A tab that lists skills, and shows the chosen one with what its next level takes.</summary>
public abstract class SkillListPanel<TCell> : SkillPanel where TCell : SkillCell
{
    protected static readonly Vector3 ButtonDot = new(70, 24, 0);

    protected readonly Dictionary<int, TCell> itemSkillDic = [];

    protected CostRow tra_item => field ??= Find<CostRow>("Panel_item");
    protected SceneObject btn_upgrade => field ??= Find("Button_upgrade");
    protected int curSelectSkill;

    public override void ShowPanel()
    {
        SetActive(true);
        curSelectSkill = Book.GetDetailedTarget();
        itemSkillDic.Clear();
        ShowSkillList();
        if (curSelectSkill == 0) curSelectSkill = itemSkillDic.Keys.FirstOrDefault();
        ShowSkill();
        Book.ResetStartSequence();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        int id = name.Contains(SkillCell.RowName) ? obj!.Get<SkillCell>()!.GetSkillID() : 0;
        if (id == 0 || id == curSelectSkill) return;

        curSelectSkill = id;
        ShowSkill();
    }

    /// <summary>Enters a cell for each skill in <see cref="itemSkillDic"/>.</summary>
    protected abstract void ShowSkillList();

    /// <returns>False when the table lacks the chosen skill.</returns>
    protected abstract bool ShowChosen();

    protected void ShowSkill()
    {
        ClearPanel();
        foreach ((int id, TCell cell) in itemSkillDic) cell.CheckMe(id == curSelectSkill);
        if (!itemSkillDic.ContainsKey(curSelectSkill) || !ShowChosen())
            Log.Error($"can't find active skill, skillID={curSelectSkill}");
    }
}
