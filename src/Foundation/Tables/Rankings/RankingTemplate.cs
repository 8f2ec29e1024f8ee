/*
 * Holds the rank lists by q_id, with their captions stored as text ids to be looked up; the data
 * class adds no queries of its own.
 */
namespace Kel;

/// <summary>A rank list.</summary>
[ConfigStructAttr]
public sealed class RankingTemplate : ITemplate<int>
{
    public int q_id;
    [TextId] public int q_typeslanguage;
    public int q_ranktypes;
    [TextId] public int q_ranklanguage;
    public string q_rankcontent = "";
    public int q_ranknumber;
    public int q_tips;
    public int q_rankpaging;

    public int GetKey() => q_id;
}

public sealed class RankingTemplateData : TemplateDict<int, RankingTemplate>;
