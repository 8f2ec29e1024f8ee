/*
 * Indexes the unlock table once its rows are loaded, so that callers can go from a place in the
 * announcements or from a trigger kind straight to function ids. OnFinished fills both static
 * indexes and Clear empties them. The text and model lookups work on a single row instead, picking
 * the part of its column that belongs to the player's occupation.
 */
namespace Kel;

/// <summary>When a function of the game unlocks, and how that is announced.</summary>
[ConfigStructAttr]
public sealed class FunctionLimitTemplate : ITemplate<int>
{
    public int functionID;
    public int Type;
    public int UseLevel;
    public int NeedQuestGroup;
    public int NeedQuestID;
    [TextId] public int TipID;
    [TextId] public int TipID1;
    public int Order;
    public string IconName = "";
    public string BtnName = "";
    public string UIPath = "";
    public int RealmLv;
    [TextId] public int FunTipID;
    [Holds("Language or int:Language;...")] public string DetalTipID = "";
    public int Order2;
    public int ShowType;
    public int FunUI;
    [TextId] public int FunTipID_top;
    public int Zhuanquantexiao;
    public int taskID;
    public int opentype;
    [Holds("Model or int:Model;...")] public string showmodelid = "";

    public int GetKey() => functionID;
}

public sealed class FunctionLimitTemplateData : TemplateDict<int, FunctionLimitTemplate>
{
    /// <summary>
    /// The order in which kinds enter FunctionList; a kind left out here gets no entry there.
    /// </summary>
    private static readonly NewFunType[] TriggerOrder =
    [
        NewFunType.LEVEL, NewFunType.ANDQUEST, NewFunType.ANDQUESTMAIN, NewFunType.FINISHQUEST, NewFunType.FINISHQUESTMAIN,
        NewFunType.REALM, NewFunType.USEGOODS, NewFunType.VIP, NewFunType.KillMonster,
    ];

    /// <summary>Place in the order of announcements → function id.</summary>
    public static readonly Dictionary<int, int> OrderIDList = [];

    /// <summary>Trigger kind → the functions that it unlocks visibly.</summary>
    public static readonly Dictionary<int, List<int>> FunctionList = [];

    public static bool HasOrder(int order) => OrderIDList.ContainsKey(order);

    /// <summary>
    /// Gives 0 for a place that no row holds; HasOrder tells the two apart.
    /// </summary>
    public static int GetFunction(int order) => OrderIDList.GetValueOrDefault(order);

    /// <summary>Null when the row lists only other occupations.</summary>
    public static string? GetFuncName(FunctionLimitTemplate fu, int playerjob) =>
        ForOccupation(fu.DetalTipID, playerjob) is { } text ? LanguageTemplateData.GetString(int.Parse(text)) : null;

    public static int GetModelID(FunctionLimitTemplate fu, int playerjob) =>
        int.Parse(ForOccupation(fu.showmodelid, playerjob) ?? "0");

    public override void OnFinished()
    {
        foreach (FunctionLimitTemplate row in Rows.Where(row => row.Order != 0))
        {
            // The first row keeps the place; a later one with the same Order is logged and left
            // out.
            if (!OrderIDList.TryAdd(row.Order, row.functionID)) Log.Error($"顺序orderid {row.Order} 重复");
        }

        foreach (NewFunType kind in TriggerOrder)
        {
            // A kind without visible functions gets no key rather than an empty list, so readers
            // must expect a missing key.
            List<int> functions = [.. QueryAll(row => row.ShowType > 0 && row.Type == (int)kind).Select(row => row.functionID)];
            if (functions.Count > 0) FunctionList.TryAdd((int)kind, functions);
        }
    }

    public override void Clear()
    {
        OrderIDList.Clear();
        FunctionList.Clear();
    }

    /// <summary>
    /// A column without a colon holds for every job. With "1:100;2:200", job 2 gets "200".
    /// </summary>
    private static string? ForOccupation(string column, int job) =>
        column.Contains(':') ? PackedText.ValueFor(column, ';', ':', job) : column;
}
