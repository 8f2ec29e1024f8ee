/*
 * Lets the player put learnt skills on four slots. A click on a slot makes it the current one, and
 * a click on a skill asks the server, through Book, to place it there; a skill that sits on
 * another open slot changes places with the current one. The click itself leaves the slot icons
 * alone, and OnUserHotKeyChange draws a new assignment. Book holds the key map and the skill
 * cells, while this panel keeps the slots, the current key and the skills on open slots, which
 * ShowSkillList gathers and Assign reads.
 */
namespace Kel;

/// <summary>Puts skills on the four buttons.</summary>
public sealed class UIHotkey : SkillPanel
{
    private const string SlotName = "Item_HotKey";

    /// <summary>
    /// By key, in the order in which Init adds them, so that the first slot is the default choice.
    /// </summary>
    private readonly OrderedDictionary<int, SceneObject> hotkeyDic = [];

    /// <summary>The skills on the slots that are open.</summary>
    private List<int> hotskillid = [];

    private SceneObject obj_skill => field ??= Find("Panel_skill/Sprite_skill");
    private GridLayout tra_skill => field ??= Find<GridLayout>("Panel_skill/ScrollView_skill/table");
    private Label label_describe => field ??= Find<Label>("Panel_hotkey/label_describe");
    private Label label_skillName => field ??= Find<Label>("Panel_bg/hot_Bg/label_skillName");
    private int curHotkey;

    public override bool Init()
    {
        // Each slot is found by its numbered name and then renamed to SlotName like the rest. From
        // then on a click finds its key by comparing objects, as _OnClick does.
        for (int key = (int)HotKetType.Skill_1; key <= (int)HotKetType.Skill_4; key++)
        {
            (hotkeyDic[key] = Find($"Panel_hotkey/Sprite_hotkey_{key}")).Name = SlotName;
        }

        return base.Init();
    }

    public override void ShowPanel()
    {
        ClearPanel();
        SetActive(true);
        // Has to follow ClearPanel, which sets the current key to 0.
        curHotkey = Book.GetDetailedTarget();
        CheckHotKeyState();
        // Settles the current key when none was asked for, so it must come before the list, which
        // marks that slot and its skill.
        ShowHotKey();
        ShowSkillList();
        Book.ResetStartSequence();
    }

    public override void ClearPanel()
    {
        foreach (SceneObject slot in hotkeyDic.Values)
        {
            IconOf(slot).SpriteName = slot.Part<Label>("Label").Text = "";
            slot.Find("Sprite_lock")!.SetActive(true);
        }

        curHotkey = 0;
    }

    public override void ShowUnlocked()
    {
        CheckHotKeyState();
        ShowSkillList();
    }

    public void OnUserHotKeyChange(int key, int skillId)
    {
        if (hotkeyDic.TryGetValue(key, out SceneObject? slot)) ShowIcon(IconOf(slot), skillId);
        if (key == curHotkey) ShowSkillList();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name.Contains(SkillCell.RowName)) Assign(obj!.Get<SkillCell>()!.GetSkillID());
        else if (name.Contains(SlotName)) Choose(hotkeyDic.First(slot => slot.Value == obj).Key);
    }

    private static Sprite IconOf(SceneObject slot) => slot.Part<Sprite>("Sprite_icon");

    private static bool IsOpen(int key) => Player.IsButtonUnlocked((HotKetType)key);

    private static void ShowIcon(Sprite icon, int skillId)
    {
        // An id without a first row leaves the icon as it is.
        if (SkillTemplateData.GetTemplate(skillId, 1) is { } row) icon.SpriteName = row.IconName;
    }

    private void CheckHotKeyState()
    {
        foreach ((int key, SceneObject slot) in hotkeyDic)
        {
            slot.Find("Sprite_lock")!.SetActive(!IsOpen(key));
            IconOf(slot).Object.SetActive(IsOpen(key));
            // Only a closed slot looks up the level at which it opens; without an entry its label
            // stays blank.
            FunctionLimitTemplate? limit = IsOpen(key)
                ? null
                : FunctionLimitTemplateData.FindTemplate(Player.FunctionOf((HotKetType)key));

            slot.Write("Label", limit is null ? "" : SkillBookText.SlotOpensAt.Format(limit.UseLevel));
        }
    }

    private void ShowHotKey()
    {
        ShowIcon(Find<Sprite>("Sprite_hotkey/Sprite"), Book.GetSkillIdByKet((int)HotKetType.SkillNorml));
        foreach ((int key, SceneObject slot) in hotkeyDic)
        {
            ShowIcon(IconOf(slot), Book.GetSkillIdByKet(key));
            if (curHotkey == 0) curHotkey = key;
        }
    }

    private void ShowSkillList()
    {
        foreach ((int key, SceneObject slot) in hotkeyDic) slot.Find("Sprite_check")!.SetActive(key == curHotkey);
        foreach ((int place, int id) in Book.GetSkillListByKey().Index())
        {
            // The cells lie in Book and are used again. One is cloned only when the skill has
            // none, or when its cell no longer exists.
            if (!Book.skillDic.GetValueOrDefault(id).Exists())
            {
                SceneObject made = obj_skill.Clone(tra_skill.Object);
                made.Name = SkillCell.RowName;
                made.SetActive(true);
                Book.skillDic[id] = made.Get<Item_HotkeySkill>()!;
                // A first text for a newly made list; the current slot's skill replaces it below
                // if it has a cell and is learnt.
                if (place == 0) ShowDescribe(id);
            }

            Book.skillDic[id].SetData(id);
        }

        tra_skill.Arrange();
        Find<ScrollArea>("Panel_skill/ScrollView_skill").ResetToStart();
        // Keys without a slot on this page, and slots still closed, are left out. Assign relies on
        // this list to tell a swap from a plain placing.
        hotskillid = [.. Book.HotKeys.Where(pair => hotkeyDic.ContainsKey(pair.Key) && IsOpen(pair.Key)).Select(static pair => pair.Value)];

        int current = Book.GetSkillIdByKet(curHotkey);
        foreach ((int id, Item_HotkeySkill cell) in Book.skillDic)
        {
            cell.CheckMe(id == current);
            // Overrides the mark from SetData, which counts all keys, and so has to come after it.
            cell.SetEquip(hotskillid.Contains(id));
        }

        if (Book.skillDic.ContainsKey(current)) ShowDescribe(current);
    }

    private void ShowDescribe(int skillId)
    {
        // A skill that isn't learnt leaves the former text standing.
        if (Me.GetLearnedSkill(skillId) is not { } skill) return;

        label_describe.Text = SkillBookTexts.Describe(skill);
        label_skillName.Text = LanguageTemplateData.GetString(skill.SkillName__);
    }

    private void Choose(int key)
    {
        // The test for a closed slot comes first, so it is made even when that slot is already the
        // current one.
        if (!DataManager.Instance._FunctionCanUse(Player.FunctionOf((HotKetType)key), haveTip: true)
            || key == curHotkey) return;

        curHotkey = key;
        ShowSkillList();
        ShowDescribe(Book.GetSkillIdByKet(key));
    }

    private void Assign(int skillId)
    {
        ShowDescribe(skillId);
        int current = Book.GetSkillIdByKet(curHotkey);
        if (skillId == current) return;

        // A swap takes two requests. If the current slot 1 holds A and slot 2 holds B, a click on
        // B sends A to slot 2 here, and the last line of the method sends B to slot 1.
        if (hotskillid.Contains(skillId))
        {
            // A current slot without an entry has nothing to give in exchange, so no request is
            // sent.
            if (!Book.HotKeys.ContainsKey(curHotkey)) return;

            foreach ((int key, int held) in Book.HotKeys)
            {
                if (held == skillId && hotkeyDic.ContainsKey(key)) Book.OnReqPlayerHotkeyMessage(key, current);
            }
        }
        else if (Me.GetLearnedSkill(skillId) is null)
        {
            SkillBookText.LearnItFirst.Toast();
            return;
        }

        Book.OnReqPlayerHotkeyMessage(curHotkey, skillId);
    }
}
