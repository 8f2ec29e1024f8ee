/*
 * Holds the hero levels, keyed by q_level, so a level is looked up directly. The columns q_gold
 * and q_goodslimit stay unparsed text.
 */
namespace Kel;

/// <summary>The experience and costs of a hero level.</summary>
[ConfigStructAttr]
public sealed class HeroLevelTemplate : ITemplate<int>
{
    public int q_level;
    public int q_Experience;
    public int q_jingjielimit;
    public string q_goodslimit = "";
    [Holds(CellShapes.GoodsList)] public string q_gold = "";

    public int GetKey() => q_level;
}

public sealed class HeroLevelTemplateData : TemplateDict<int, HeroLevelTemplate>;
