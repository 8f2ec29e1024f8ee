namespace Kel;

/// <summary>A hero's growth at one count of stars.</summary>
[ConfigStructAttr]
public sealed class HeroValueTemplate : ITemplate<int>
{
    public int q_mainid;
    [Holds("Hero")] public int q_id;
    public int q_star;
    public string q_basecoefficient = "";
    public string q_upcoefficient = "";
    public int q_qualitychange;
    [Holds(CellShapes.Costs)] public string q_addstar = "";
    public string q_specialatt = "";
    public int q_levelatt;
    public int q_soultime;
    public int q_soulcd;

    public List<HeroValueAddstar> AddStarList = [];

    public int GetKey() => q_mainid;

    public void Init()
    {
        if (AddStarList.Count > 0) return;

        foreach (int[] entry in PackedText.IntEntries(q_addstar, 2, "数据解析错误"))
            AddStarList.Add(new HeroValueAddstar { id = entry[0], num = entry[1] });
    }
}

public sealed class HeroValueTemplateData : TemplateDict<int, HeroValueTemplate>
{
    public static HeroValueTemplate? GetTemplate(int Id, int star)
    {
        // PERF: the dots of the heroes ask for it many times a second.
        foreach (HeroValueTemplate row in Rows)
        {
            if (row.q_id == Id && row.q_star == star) return row;
        }

        return null;
    }
}

/// <summary>An item and its count.</summary>
public sealed class HeroValueAddstar
{
    public int id;
    public int num;
}
