/*
 * Indexes the point bands of ranked battlegrounds in a static map, which OnFinished fills from the
 * table's rows and Clear empties.
 */
namespace Kel;

/// <summary>A band of points of a ranked battleground.</summary>
[ConfigStructAttr]
public sealed class BattleGroundIntegralTemplate : ITemplate<int>
{
    public int q_id;
    public int q_danGradin;
    public int q_type;
    public int q_level;
    public string mark = "";
    public int q_languageId;
    public int q_minIntegral;
    public int q_maxIntegral;
    public int q_dan;
    [TextId] public int q_txt;

    public int GetKey() => q_id;
}

public sealed class BattleGroundIntegralTemplateData : TemplateDict<int, BattleGroundIntegralTemplate>
{
    /// <summary>Type → grade → level → row.</summary>
    public static readonly Dictionary<int, Dictionary<int, Dictionary<int, BattleGroundIntegralTemplate>>> battleGroundIntegral = [];

    /// <summary>
    /// The middle key is q_dan, not q_danGradin. Rows that share type, q_dan and level overwrite
    /// one another, and the one prepared last stays.
    /// </summary>
    public override void OnFinished() =>
        PrepareRows(row => battleGroundIntegral.GetOrCreate(row.q_type).GetOrCreate(row.q_dan)[row.q_level] = row);

    public override void Clear() => battleGroundIntegral.Clear();
}
