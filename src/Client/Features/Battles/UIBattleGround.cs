/*
 * Lists the kinds of battle open at the player's level and shows the server's record on each. Open
 * builds the list from three template tables and only then asks the server, because the reply is
 * handed out through BattleTypeItemDic, which the list fills. Show refreshes the top and asks
 * again but leaves the list as Open built it. The money event redraws the exploit figure alone.
 */
using com.proto;

namespace Kel;

/// <summary>The list of all kinds of battle that the player's level admits.</summary>
public sealed class UIBattleGround : WindowSingleton<UIBattleGround>
{
    private readonly List<BattleGroundBaseInfoTemplate> BattleGroundBaseInfoList = [];
    private readonly Dictionary<int, BattleTypeItem> BattleTypeItemDic = [];
    private Label lbSeasonDate => field ??= Find<Label>("Top/Lb_seasonDate/Lb_value");
    private Label lbExploit => field ??= Find<Label>("Top/Lb_exploit/Lb_value");
    private ScrollArea ItemSV => field ??= Find<ScrollArea>("BattleList/BattleSV");
    private GridLayout ItemGrid => field ??= Find<GridLayout>("BattleList/BattleSV/BattleGrid");
    private SceneObject BattleTypeItemModel => field ??= Find("BattleList/BattleSV/BattleGrid/BattleTypeItem");
    private SceneObject Empty => field ??= Find("BattleList/Empty");

    /// <summary>Of the listed kinds, as far as the server has answered.</summary>
    public IEnumerable<BattleGround> Records =>
        BattleTypeItemDic.Values.Select(static entry => entry.currentBgMsgInfo).OfType<BattleGround>();

    protected override bool HearsWhileOpen => true;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        SetTopInfo();
        SetBattleTypeList();
        MsgManager.Instance.ReqBattleGroundInfo();
    }

    public override void Show(params object?[] args)
    {
        base.Show(args);
        SetTopInfo();
        MsgManager.Instance.ReqBattleGroundInfo();
    }

    public void SetTopInfo()
    {
        lbSeasonDate.Text = BattleUiText.Season.Format();
        ShowExploit();
    }

    [Hears(nameof(DelegateManager.UpdateMoney))]
    private void ShowExploit() => lbExploit.Text = BattleWidgets.Exploit;

    public void SetBattleTypeList()
    {
        // SetBattleGroundBaseInfo only appends, so without this a second opening would list the
        // same kinds twice.
        BattleGroundBaseInfoList.Clear();
        SetBattleGroundBaseInfo(CrossathleticsTemplateData.Rows);
        SetBattleGroundBaseInfo(HighladderTemplateData.Rows);
        SetBattleGroundBaseInfo(BattlefieldTemplateData.Rows);

        BattleTypeItemDic.Clear();
        ItemGrid.ShowCells(BattleTypeItemModel, BattleGroundBaseInfoList.OrderBy(static row => row.q_sort), (cell, row) =>
        {
            cell.Name = nameof(BattleTypeItem);
            // Keyed by battle type, by which the server's records find their entry. If two rows
            // share a type, the later one by q_sort gets the records.
            BattleTypeItem entry = BattleTypeItemDic[row.q_battletype] = cell.GetOrAdd<BattleTypeItem>();
            entry.SetBaseInfo(row);
        });
        Empty.SetActive(BattleGroundBaseInfoList.Count == 0);
        Empty.Write("Label", BattleUiText.FirstAtLevel.Format(FirstLevel()));
        ItemSV.ResetToStart();
    }

    public void SetBattleGroundBaseInfo<T>(T[] templateData) where T : BattleGroundBaseInfoTemplate
    {
        int level = Player.MainPlayer.Level;
        // Both bounds count: a row from 30 to 40 admits levels 30 and 40 but not 41.
        BattleGroundBaseInfoList.AddRange(templateData.Where(row => row.q_openlevel <= level && level <= row.q_closelevel));
    }

    private static int FirstLevel()
    {
        BattleGroundBaseInfoTemplate[] all = [.. CrossathleticsTemplateData.Rows, .. HighladderTemplateData.Rows, .. BattlefieldTemplateData.Rows];
        // Min throws on an empty sequence, so the three tables together must hold at least one
        // row. SetBattleTypeList calls this on every run, not only when the list is empty.
        return all.Min(static row => row.q_openlevel);
    }

    [MessageHandler]
    public void ResBattleGroundInfoMessage(ResBattleGroundInfoMessage msg)
    {
        // Records of kinds that aren't listed at this level have no entry and are passed over.
        foreach (BattleGround record in msg.bg)
            BattleTypeItemDic.GetValueOrDefault(record.battleGroundType)?.SetMsgInfo(record);

        // The window of the season's rewards reads them here, and may have been opened before they came.
        (UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UIBattleAward) as UIBattleAward)?.CreateAwardList();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_close": Close(); break;
            case "Btn_Store": BattleWidgets.OpenMeritShop(); break;
            case "Btn_SeasonAward": UIManager.Instance.OpenWindow(UI_ID_ENUM.UIBattleAward); break;
        }
    }
}
