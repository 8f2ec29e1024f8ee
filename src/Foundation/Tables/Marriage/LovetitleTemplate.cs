/*
 * Holds the titles for couples by q_id, with lookup left entirely to the inherited table class.
 */
namespace Kel;

/// <summary>A couple's title.</summary>
[ConfigStructAttr]
public sealed class LovetitleTemplate : ITemplate<int>
{
    public int q_id;
    public int q_title;
    public int q_qinmidu;
    public int q_hunjielevel;

    public int GetKey() => q_id;
}

public sealed class LovetitleTemplateData : TemplateDict<int, LovetitleTemplate>;
