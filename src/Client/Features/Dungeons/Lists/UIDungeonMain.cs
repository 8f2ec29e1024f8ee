/*
 * Lists one kind of dungeon at a time and shows the details of one entry in it. Opening the window
 * or touching a tab leads to SwitchTo, which hides the list and asks the server for that kind. The
 * reply refills the InstanceInfoDic of DungeonManager and then raises OnGetInstanceList, which
 * builds one row per group and chooses the entry to show. Ids tie it together: an id is the group
 * times ten plus the difficulty, so rows work with groups and buttons with whole ids.
 * CurrSelectedId and CurrentShowListType hold the state between these steps and are reset on
 * closing.
 */
using com.proto;

namespace Kel;

/// <summary>
/// The list of dungeons: a row for each group, and the details of one difficulty. The server decides what can be done.
/// </summary>
public sealed partial class UIDungeonMain : Window
{
    /// <summary>
    /// The last decimal digit of an id is the difficulty: ids 1230 to 1239 belong to group 123.
    /// </summary>
    private const int IdsPerGroup = 10;
    private static readonly Vector3 DotAt = new(120, 27, 0);

    /// <summary>
    /// Read both ways: a click looks up the list by button name, and SwitchTo looks up the button
    /// by list, so the values must stay distinct.
    /// </summary>
    private static readonly Dictionary<string, DungeonListType> Tabs = new()
    {
        ["Btn_personalList"] = DungeonListType.PERSONAL,
        ["Btn_teamList"] = DungeonListType.TEAM,
        ["Btn_materialList"] = DungeonListType.MATERIAL,
        ["Btn_heroList"] = DungeonListType.HERO,
    };

    /// <summary>The rows that are shown, by group.</summary>
    private readonly Dictionary<int, SceneObject> DungeonListDic = [];
    /// <summary>
    /// The list last asked for. It must go back to NONE on closing, or SwitchTo would take the next
    /// opening for a repeat and send no request.
    /// </summary>
    private DungeonListType CurrentShowListType;
    private InstanceTemplate? CurrentTemplateInfo;
    private SceneObject Main => field ??= Find("UI_Main");
    private GridLayout Rows => field ??= Find<GridLayout>("UI_Main/DungeonList/Grid");

    /// <summary>
    /// 0 while nothing is chosen; OnGetInstanceList then falls back on the id with which the window
    /// was opened.
    /// </summary>
    public int CurrSelectedId { get; private set; }

    private static DungeonManager Store => DungeonManager.Instance;

    private static IDictionary<int, InstanceInfo> InstanceInfoDic => Store.InstanceInfoDic;

    private int CurrListItemId => CurrSelectedId / IdsPerGroup;

    /// <summary>
    /// Null until the server has listed the selected id, and the buttons that need an entry then do
    /// nothing.
    /// </summary>
    private InstanceInfo? Selected => InstanceInfoDic.TryGetValue(CurrSelectedId, out InstanceInfo? info) ? info : null;

    protected override bool HearsWhileOpen => true;

    /// <summary>
    /// A list and an id given together replace the stored defaults; with anything else the window
    /// opens on the list and id stored before.
    /// </summary>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        if (args is [DungeonListType list, int id, ..])
        {
            Store.defaultShowListType = list;
            Store.idWhenMainShow = id;
        }

        SwitchTo(Store.defaultShowListType);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        Store.CurrentSweepId = 0;
        CurrentTemplateInfo = null;
        CurrSelectedId = 0;
        CurrentShowListType = DungeonListType.NONE;
        base.Close(showLastWindow, hideBySelf);
    }

    public override void Clear()
    {
        CurrentTemplateInfo = null;
        CurrSelectedId = 0;
        CurrentShowListType = DungeonListType.NONE;
    }

    /// <summary>
    /// Tabs are tried first, then rows, whose names FillRow sets; all other names go to OnButton.
    /// </summary>
    public override void _OnClick(string name, SceneObject? obj)
    {
        if (Tabs.TryGetValue(name, out DungeonListType list))
        {
            // Nothing is asked for the tab that is shown, so nothing would be selected again.
            if (list == CurrentShowListType) return;

            // With both ids at 0, OnGetInstanceList finds no match in the new list and shows its
            // first entry.
            CurrentTemplateInfo = null;
            CurrSelectedId = 0;
            Store.idWhenMainShow = 0;
            SwitchTo(list);
        }
        else if (name.StartsWith("Item", StringComparison.Ordinal) && obj?.Get<UICommonItem>() is { } row)
        {
            // A row stands for a whole group, so the easy entry is shown if the server has listed
            // it, and the difficult one otherwise.
            int easy = IdOf(row.Index, DungeonDifficulty.EASY);
            ShowDetails(InstanceInfoDic.ContainsKey(easy) ? easy : IdOf(row.Index, DungeonDifficulty.DIFFICULT));
        }
        else
        {
            OnButton(name);
        }
    }

    /// <summary>
    /// Undoes the division by IdsPerGroup, which holds only while a difficulty is below ten: group
    /// 123 with difficulty value 1 gives 1231.
    /// </summary>
    private static int IdOf(int group, DungeonDifficulty difficulty) => group * IdsPerGroup + (int)difficulty;

    private static string PictureOf(InstanceInfo info) => $"pic_520_{info.modelID / IdsPerGroup}";

    private static DungeonUiText TitleOf(DungeonListType list) => list switch
    {
        DungeonListType.MATERIAL => DungeonUiText.MaterialTab,
        DungeonListType.HERO => DungeonUiText.HeroTab,
        _ => DungeonUiText.AnyTab,
    };

    /// <summary>
    /// Empty once the level is reached. Levels above MaxLevel are counted from it, so a need of
    /// MaxLevel + 5 is shown as 5.
    /// </summary>
    private static string LevelNeeded(int level) => Player.MainPlayer.Level >= level ? ""
        : level > MapObject.MaxLevel ? DungeonUiText.OpensAtPeak.Format(level - MapObject.MaxLevel)
        : DungeonUiText.OpensAtLevel.Format(level);

    private void OnButton(string name)
    {
        switch (name)
        {
            case "Btn_close":
                Close();
                break;
            case "Btn_return":
                Close();
                WindowMain.Instance?.SetSubPanelActive(true, MainSubPanel.UIFountionBtnList);
                break;
            case "Difficulty_1": ShowDetails(IdOf(CurrListItemId, DungeonDifficulty.EASY)); break;
            case "Difficulty_2": ShowDetails(IdOf(CurrListItemId, DungeonDifficulty.DIFFICULT)); break;
            case "Btn_Solo" when Selected is not null:
                MsgManager.Instance.ReqEnterInstanceMessage(CurrSelectedId, (int)DungeonFightType.Alone);
                Close();
                break;
            case "Btn_Team" when Selected is { } info: FindTeam(info); break;
            case "Btn_BuyTimes" when Selected is { } info: EntryPurchase.Offer(info, DungeonUiText.BuyEntryQuestion.Format()); break;
            case "Btn_Sweep" when Ticket is { } ticket:
                PaidStep.Take(this, $"{ticket.goodsId},{ticket.goodsNum}", OfferSweep);
                break;
            case "Btn_Buy": DungeonUiText.NotOpenYet.Toast(); break;
        }
    }

    /// <summary>
    /// Sets the list before touching the toggle, and leaves the main panel hidden until
    /// OnGetInstanceList finds entries for it.
    /// </summary>
    private void SwitchTo(DungeonListType list)
    {
        if (list == CurrentShowListType) return;

        CurrentShowListType = list;
        Find("BtnList").SetActive(true);
        Main.SetActive(false);
        // A list without a button yields a default pair whose key is null; the titles are then
        // left alone, but the request is still sent.
        if (Tabs.FirstOrDefault(tab => tab.Value == list).Key is { } button)
        {
            string title = TitleOf(list).Format();
            Find<Toggle>($"BtnList/{button}").Value = true;
            Find($"{Details}/DifficultyList").SetActive(list is DungeonListType.PERSONAL or DungeonListType.TEAM);
            Find<Sprite>("Sp_Title").SpriteName = "fuben";
            Find<Label>($"{Details}/BaseInfo/Lb_title").Text = title + DungeonUiText.Details.Format();
            Find<Label>("UI_Main/DragRange/Lb_title").Text = title;
            Find<Label>("UI_Main/DragRange/Lb_title/Label").Text = DungeonUiText.Drops.Format();
        }

        Find<Sprite>("Sp_Title").FitToPicture();
        MsgManager.Instance.ReqInstanceListByTypeMessage((int)list);
    }

    [Hears(nameof(DelegateManager.OnGetInstanceList))]
    private void OnGetInstanceList()
    {
        // The store is filtered by tab because a reply to any list request raises this event.
        // Sorting by id puts the lowest difficulty of a group first, and DistinctBy keeps that
        // one: 1231, 1232 and 1241 give rows for 1231 and 1241.
        InstanceInfo[] listed = [.. InstanceInfoDic.Values
            .Where(info => info.tab == (int)CurrentShowListType)
            .OrderBy(info => info.modelID)];
        Main.SetActive(listed.Length > 0);
        // Emptied before ShowCells, since FillRow enters the new rows.
        DungeonListDic.Clear();
        Rows.ShowCells(
            Find("UI_Main/DungeonList/ItemModel"), listed.DistinctBy(info => info.modelID / IdsPerGroup), FillRow);
        Find<ScrollArea>("UI_Main/DungeonList").ResetToStart();

        // The player's own choice goes before the id given at opening, so a refresh does not jump
        // away from it. An id that is not listed gives way to the first entry.
        int wanted = CurrSelectedId != 0 ? CurrSelectedId : Store.idWhenMainShow;
        if (listed.Length > 0)
            ShowDetails(Array.Exists(listed, info => info.modelID == wanted) ? wanted : listed[0].modelID);
    }

    /// <summary>
    /// Needed levels and locks depend on the player's level, so the rows are rebuilt from the
    /// stored entries without a new request.
    /// </summary>
    [On]
    private void OnLevelChanged(LevelChanged _) => OnGetInstanceList();

    private void FillRow(SceneObject cell, InstanceInfo info)
    {
        int group = info.modelID / IdsPerGroup;
        bool hasLevel = Player.MainPlayer.Level >= info.level;
        UICommonItem row = cell.GetOrAdd<UICommonItem>();
        // The prefix routes a click on the row in _OnClick, which then takes the group from the
        // row component.
        cell.Name = $"Item_{group}";
        row.index_ = group;
        DungeonListDic[group] = cell;
        row.Find<Picture>("Scenery").PictureName = PictureOf(info);
        row.Find<Label>("Lb_name").Text = info.name;
        row.Find<Label>("Lb_needLevel").Text = LevelNeeded(info.level);
        // The lock goes only when the server has unlocked the entry and the player has the level;
        // either alone is not enough.
        row.Find("lock").SetActive(!(info.unlock && hasLevel));
        row.Find("double").SetActive(info.isDouble > 1);
        row.Find<Label>("double/Lb_double").Text = DungeonUiText.ListedTimes.Format(Helper.GetChineseNum(info.isDouble, showDual: true));
        // Passed as a function, so readiness is looked up by id when the dot is checked and is not
        // fixed at the time of filling.
        cell.ShowDotWhile(() => DungeonManager.Entry(info.modelID).IsReady, DotAt);
    }
}
