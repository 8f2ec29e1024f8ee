/*
 * Hosts the treasure hunt. Open notes the wanted kind and asks the server which kinds are open;
 * the answer builds one button for each and selects one. Select then shows either the draw page or
 * the time-limited award and closes the other. The buttons and datas share one order, so a
 * button's place serves as the index into the list, and both must be replaced together.
 */
using com.proto;

namespace Kel;

/// <summary>
/// The treasure hunt: a button for each kind that is open, and beside them its draws or the time-limited award.
/// </summary>
public sealed class UIDiscoveringTreasures : WindowSingleton<UIDiscoveringTreasures>
{
    public const int AwardKind = 3;
    private const int FirstKind = 1;
    private const string ButtonPrefix = "DiscoverTreaBtn";

    private static readonly Vector3 CurrencyPlace = new(0, 306, 0);

    /// <summary>
    /// The kind to select when the next list arrives. Clicks on the buttons don't change it.
    /// </summary>
    private int defaltType = FirstKind;

    /// <summary>In the order of the buttons.</summary>
    private List<XunbaoDatas> datas = [];

    private GridLayout Buttons => field ??= Find<GridLayout>("switchBtnGrid/Grid");
    private UITimeLimitAward Award => field ??= Find<UITimeLimitAward>("TimeLimitAward");
    private UIDiscoverResult Result => field ??= Find<UIDiscoverResult>("DiscoverResult");

    public UIDiscovering discovering => field ??= Find<UIDiscovering>("Discovering");

    protected override bool HearsWhileOpen => true;

    /// <param name="args">The kind to begin with.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        defaltType = args is [int kind, ..] ? kind : FirstKind;
        Ask(HuntOperation.Kinds);
        this.ShowCurrencies(UI_ID_ENUM.UI_DiscoveringTreasures, CurrencyPlace);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        // The result panel is closed along with the window, so it isn't still open at the next
        // visit.
        Result.Close();
        UIManager.Instance.HideCurrencyUI();
        base.Close(showLastWindow, hideBySelf);
    }

    /// <summary>
    /// While the result is shown it gets the keys, so they don't press buttons of the window behind
    /// it.
    /// </summary>
    public override bool OnKey(Key key) => HitArea.ClickByKey(Result.Object.IsShown ? Result.Object : Object, key);

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_Close") Close();
        else if (name.StartsWith(ButtonPrefix, StringComparison.Ordinal) && obj.Row()?.Index is { } place)
            Select(place);
    }

    /// <summary>
    /// Param depends on the request: a kind for the records, an option's id for a draw, and 0 for
    /// the list of kinds.
    /// </summary>
    internal static void Ask(HuntOperation request, int param = 0) =>
        new ReqXunbaoMessage { type = (int)request, param = param }.Send();

    /// <summary>The draw options of a kind. The first speaks for it.</summary>
    internal static List<XunbaoTemplate> RowsOf(int kind) =>
        [.. XunbaoTemplateData.XunbaoDataCache.GetValueOrDefault(kind)?.Values.AsEnumerable() ?? []];

    [MessageHandler]
    private void OnResXunbaoList(ResXunbaoListMessage msg)
    {
        datas = msg.datas;
        Buttons.ShowRows(datas, static (button, kind) =>
        {
            // A kind without options in the table still gets its button, with an empty label.
            string name = RowsOf(kind.type) is [var first, ..] ? LanguageTemplateData.GetString(first.q_language) : "";
            button.Object.Name = $"{ButtonPrefix}{kind.type}";
            button.Object.Write("Label", name);
            button.Object.Write("On/Label", name);
        });
        // FindIndex gives -1 when the wanted kind isn't open, and Max turns that into the first
        // button. An empty list selects nothing.
        if (datas.Count > 0) Select(Math.Max(0, datas.FindIndex(kind => kind.type == defaltType)));
    }

    /// <summary>The server sends it at midnight too, when a new week may have begun.</summary>
    [MessageHandler]
    private void OnResShowIcon(ResShowIconMessage _)
    {
        if (!Award.Object.IsShown) return;

        // The new list selects a button again, so the award is made the wanted kind first;
        // otherwise the player could be thrown back to the kind the window opened with.
        defaltType = AwardKind;
        Ask(HuntOperation.Kinds);
    }

    private void Select(int place)
    {
        Helper.Instance.SetToggle(Buttons.Object.Children[place].Get<Toggle>(), parent: Buttons.Object);
        // The award has a page of its own and takes the whole entry, while the draw page needs
        // only the kind and looks up its rows.
        if (datas[place].type == AwardKind)
        {
            discovering.Close();
            Award.Open(datas[place]);
        }
        else
        {
            discovering.Open(datas[place].type);
            Award.Close();
        }
    }
}
