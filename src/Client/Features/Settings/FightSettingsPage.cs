/*
 * Binds the toggles and sliders of the fight page to hotkeys of the main player. A change runs
 * through the base's Change, which writes the hotkey, calls Keep and redraws; Keep just raises a
 * flag, and Send later passes the hotkeys on, from Update or OnDisable. The medicine rows go
 * another way: a tap opens the goods table, and the choice comes back as an event.
 */
namespace Kel;

/// <summary>How the role fights by itself. These settings are hotkeys of the role, which the server keeps.</summary>
public sealed class FightSettingsPage : SettingsPage
{
    /// <summary>
    /// Bits of one hotkey, so each must stay a separate power of two: green with blue is 1 | 2 = 3.
    /// </summary>
    private const int Green = 1, Blue = 2, Purple = 4, Orange = 8;

    /// <summary>
    /// The row that the goods table was opened for; OnMedicineChosen needs it, as the event carries
    /// only the goods.
    /// </summary>
    private HotKetType _medicineInChoice = HotKetType.DefautGoodID;
    private bool _isUnsent;

    private static Player Me => Player.MainPlayer;

    private static bool TakesMedicine => Me.GetHotkey(HotKetType.Fightautomed) != 0;

    public override bool Init()
    {
        BindFlag("Medicine/Switch", HotKetType.Fightautomed);
        BindHealth("First/Health", HotKetType.AutoRecoverHp);
        BindHealth("Second/Health", HotKetType.Fightautomed2);
        BindFlag("Buy/Switch", HotKetType.AutoBuyDrug);
        BindFlag("Revive/Switch", HotKetType.FightautoDiscover);
        BindFlag("Hero/Switch", HotKetType.AutoFightHero);
        BindFlag("Quests/Switch", HotKetType.AutoOnHook);
        BindRange("Range/Spot", HuntingRange.AroundStart);
        BindRange("Range/Nearby", HuntingRange.Nearby);
        BindRange("Range/Map", HuntingRange.WholeMap);
        BindResolve("Resolve/Blue", Blue);
        BindResolve("Resolve/Purple", Purple);
        BindResolve("Resolve/Orange", Orange);
        return base.Init();
    }

    public override void OnDisable() => Send();

    public override void Draw()
    {
        base.Draw();
        DrawMedicine("First", HotKetType.DefautGoodID);
        DrawMedicine("Second", HotKetType.Fightautomed2good);
        Find<Label>("Quests/Hint").Text = SettingsText.QuestsWhenIdle.With(Helper.Instance.GlobalConfigIntValue("autotasklevel"));
    }

    public override void Update()
    {
        // A dragged slider is reported once, when it is let go.
        if (!Touch.IsDown) Send();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // Both cells are named Cell, so the clicked object tells the rows apart.
        if (name == "Cell") ChooseMedicine(first: obj == Find("First/Cell"));
    }

    internal void ChooseMedicine(bool first)
    {
        _medicineInChoice = first ? HotKetType.DefautGoodID : HotKetType.Fightautomed2good;
        Me.SetAutoMedGoods(Me.GetHotkey(_medicineInChoice));
        Global.Instance.uigoodstableparent = Find(first ? "First" : "Second");
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UIGoodsTable);
    }

    /// <summary>
    /// Replaces the base's save to the device: these values go out with Send, not into
    /// LocalSetting.
    /// </summary>
    protected override void Keep() => _isUnsent = true;

    private void Send()
    {
        // Offline the flag stays up, so Update tries again in later frames until there is a
        // connection.
        if (!_isUnsent || !NetManager.IsConnect) return;

        _isUnsent = false;
        if (UISystemSetting.HasRole) Me.SendHotKeys();
    }

    [Hears(nameof(DelegateManager.CheckTableGoods))]
    private void OnMedicineChosen(Goods goods) => Change(() => Me.SetHotKey(_medicineInChoice, goods.goodindex));

    private void DrawMedicine(string row, HotKetType key)
    {
        SceneObject cell = Find($"{row}/Cell");
        GoodsTemplate? goods = GoodsTemplateData.FindTemplate(Me.GetHotkey(key));
        if (goods is not null) ItemCellLook.Draw(cell, goods, $"{Me.GetGoodsNum(goods.q_id)}");
        // Runs after the cell is drawn, so it has the last word on which parts show: Empty without
        // a medicine, the others with one.
        foreach (SceneObject part in cell.Children) part.SetActive(part.Name == "Empty" ? goods is null : goods is not null);
        Find<Label>($"{row}/Name").Text = goods?.DisplayName ?? SettingsText.NoMedicine.Format();
    }

    private void BindFlag(string path, HotKetType key) =>
        BindToggle(path, () => Me.GetHotkey(key) != 0, on => Me.SetHotKey(key, on ? 1 : 0));

    /// <summary>
    /// The range gives 101 steps, so a slider at 0.35 writes 35.
    /// </summary>
    private void BindHealth(string path, HotKetType key) =>
        BindSlider(path, (0, 100), () => Me.GetHotkey(key), percent => Me.SetHotKey(key, percent), () => TakesMedicine);

    /// <summary>Green has no switch of its own: it goes with whichever colour is ticked, and stays when none is.</summary>
    private void BindResolve(string path, int colour) =>
        BindToggle(path, () => (Me.GetHotkey(HotKetType.AutoResolveType) & colour) != 0, on =>
        {
            // Takes out green and this colour before deciding. From 3 (green and blue), ticking
            // purple leaves 2, adds 4 and then green: 7. Unticking blue from 3 leaves 0, so green
            // goes too.
            int others = Me.GetHotkey(HotKetType.AutoResolveType) & ~(Green | colour);
            int ticked = on ? others | colour : others;
            Me.SetHotKey(HotKetType.AutoResolveType, ticked == 0 ? 0 : ticked | Green);
        });

    /// <summary>One of the three. Several ticks at once, which the role's record may hold, would say nothing.</summary>
    private void BindRange(string path, HuntingRange range) =>
        BindToggle(path, () => Me.HuntingRange == range, _ => Me.SetHotKey(HotKetType.AutoFightDis, (int)range));
}
