namespace Kel;

/// <summary>A compose recipe and its place in a menu of up to five levels.</summary>
[ConfigStructAttr]
public sealed class HechengTemplate : ITemplate<int>
{
    private const float RateScale = 10_000;

    public int q_id;
    [Holds(CellShapes.GoodsList)] public string q_goods = "";
    public bool q_display2;
    public int q_label1;
    public int q_label2;
    public int q_label3;
    public int q_label4;
    public int q_label5;
    [TextId] public int q_labeltxt1;
    [TextId] public int q_labeltxt2;
    [TextId] public int q_labeltxt3;
    [TextId] public int q_labeltxt4;
    [TextId] public int q_labeltxt5;
    public string q_label5_icon = "";
    public int q_job;
    public int q_unlock;
    [Holds(CellShapes.GoodsList)] public string q_cost = "";
    public string q_minormaterial = "";
    public bool q_display1;
    [Holds(CellShapes.GoodsList)] public string q_mainmaterial_selected = "";
    public int q_minnum;
    public int q_hole;
    [Holds("int,...")] public string q_choose_type = "";
    public int q_choose_quality;
    public int q_choose_steps;
    public int q_choose_stars;
    public int q_choose_job;
    [Holds("int,int;...")] public string q_probability = "";
    [TextId] public int q_txt1;
    public int q_buttonshow;
    public int q_subTypeAB;

    [Derived] public int[]? subTypeList;
    public Dictionary<int, float>? probabilityDic;

    public int GetKey() => q_id;

    /// <summary>A recipe without a fifth menu level stands under its own id.</summary>
    public int LeafKey => q_label5 != 0 ? q_label5 : q_id;

    /// <summary>The chance of success, 0 to 1, with so many holes filled.</summary>
    public float GetProbability(int holeNum) => probabilityDic?.GetValueOrDefault(holeNum) ?? 0;

    public void Init()
    {
        if (!PackedText.IsNone(q_choose_type)) subTypeList = [.. PackedText.StrictInts(q_choose_type)];
        if (PackedText.IsNone(q_probability)) return;

        probabilityDic = PackedText.Entries(q_probability, ';', ',')
            .ToDictionary(fields => int.Parse(fields[0]), fields => int.Parse(fields[1]) / RateScale);
    }
}

public sealed class HechengTemplateData : TemplateDict<int, HechengTemplate>
{
    /// <summary>The menu: labels 1 to 4, then the leaf key.</summary>
    public static readonly Dictionary<int, Dictionary<int, Dictionary<int, Dictionary<int, Dictionary<int, HechengTemplate>>>>>
        composeDataCache = [];

    /// <summary>Refills the one shared menu, without the recipes for which the condition holds.</summary>
    public static Dictionary<int, Dictionary<int, Dictionary<int, Dictionary<int, Dictionary<int, HechengTemplate>>>>>
        GetFiltrateData(Func<HechengTemplate, bool>? condition)
    {
        // Built anew, since a dictionary puts a returning entry into any gap, which would shuffle the menu.
        composeDataCache.Clear();
        foreach (HechengTemplate row in Rows)
        {
            var second = composeDataCache.GetOrCreate(row.q_label1);
            var third = second.GetOrCreate(row.q_label2);
            var fourth = third.GetOrCreate(row.q_label3);
            Dictionary<int, HechengTemplate> leaves = fourth.GetOrCreate(row.q_label4);
            leaves[row.LeafKey] = row;
            if (condition == null || !condition(row)) continue;

            leaves.Remove(row.LeafKey);
            if (leaves.Count == 0) fourth.Remove(row.q_label4);
            if (fourth.Count == 0) third.Remove(row.q_label3);
            if (third.Count == 0) second.Remove(row.q_label2);
            if (second.Count == 0) composeDataCache.Remove(row.q_label1);
        }

        return composeDataCache;
    }

    public static HechengTemplate? GetTemplateByType4(int type) =>
        Query(row => row.q_label4 == type && row.q_label5 == 0);

    /// <summary>The first recipe whose minor material is this item.</summary>
    public static HechengTemplate? GetTemplateByGoodsID(int goodsID) =>
        goodsID == 0 ? null : Query(row => PackedText.IntOrZero(row.q_minormaterial.Split(',')[0]) == goodsID);

    public override void OnFinished() => GetFiltrateData(null);

    public override void Clear() => composeDataCache.Clear();
}
