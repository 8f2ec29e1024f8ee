/*
 * Holds the nodes of the realms and, in Init, unpacks their costs, rewards and unlocks into small
 * objects. Single items go through OneItem and lists through PackedText.IntEntries, with Item and
 * Unlock turning the parsed numbers into objects. The parsed fields start as empty objects or
 * lists, so readers need no null check.
 */
namespace Kel;

/// <summary>One node of the realms.</summary>
[ConfigStructAttr]
public sealed class RealmUpTemplate : ITemplate<int>
{
    public int q_id;
    [Holds("Language,...")] public string jjname = "";
    public int q_type;
    public int q_group;
    public int q_step;
    public int q_show;
    [Holds(CellShapes.Costs)] public string jjexp = "";
    public int q_plevel;
    [Holds("Goods:int")] public string jjadvance = "";
    public int instanceID;
    public string jjproperty = "";
    [Holds(CellShapes.Costs)] public string jjreward = "";
    public int daynum;
    [Holds("Goods:int")] public string q_goodsId = "";
    public string goodsdec = "";
    public int q_shenjiangenergy;
    [Holds("Language:Language:int:int,...")] public string q_shenjianlevelgenergy = "";
    public int q_showreward;
    [Holds("int:int:Model,...")] public string jjmodel = "";
    public string q_percent_ability = "";

    public GoolsXmldata advanceData = new();
    public List<GoolsXmldata> rewardList = [];
    public GoolsXmldata GoodsIdData = new();
    public List<HolyLockData> holyLockList = [];
    public List<HolyLockData> jjmodelList = [];

    public int GetKey() => q_id;

    /// <summary>
    /// The results are assigned anew, so objects taken from an earlier call are not updated.
    /// </summary>
    public void Init()
    {
        advanceData = OneItem(jjadvance, "jjadvance数据解析错误");
        rewardList = [.. PackedText.IntEntries(jjreward, 2, "jjreward 数据解析错误").Select(Item)];
        GoodsIdData = OneItem(q_goodsId, "q_goodsId 数据解析错误");
        // The four numbers are two language ids followed by two values.
        holyLockList = [.. PackedText.IntEntries(q_shenjianlevelgenergy, 4, "q_shenjianlevelgenergy数据解析错误").Select(Unlock)];
        // These entries have three numbers, the last being a model, so data1 holds the model and
        // data2 stays 0. The first two are plain numbers here, despite landing in language1 and
        // language2.
        jjmodelList = [.. PackedText.IntEntries(jjmodel, 3, "jjmodel数据解析错误").Select(Unlock)];
    }

    private static GoolsXmldata OneItem(string text, string error)
    {
        // "7:2" becomes id 7 and num 2.
        if (PackedText.LeadingInts(text, ':', 2) is { } fields) return Item(fields);

        // Empty text means that the node has no such item and is not logged; a caller sees id 0
        // and num 0 in either case.
        if (text != "") Log.Error(error);
        return new GoolsXmldata();
    }

    private static GoolsXmldata Item(int[] fields) => new() { id = fields[0], num = fields[1] };

    /// <summary>
    /// Needs at least three numbers; a missing fourth becomes 0.
    /// </summary>
    private static HolyLockData Unlock(int[] fields) =>
        new() { language1 = fields[0], language2 = fields[1], data1 = fields[2], data2 = fields.ElementAtOrDefault(3) };
}

public sealed class RealmUpTemplateData : TemplateDict<int, RealmUpTemplate>;

/// <summary>An item and its count.</summary>
public sealed class GoolsXmldata
{
    public int id;
    public int num;
}

/// <summary>Something that a realm unlocks: two language ids and their values.</summary>
public sealed class HolyLockData
{
    public int language1;
    public int language2;
    public int data1;
    public int data2;
}
