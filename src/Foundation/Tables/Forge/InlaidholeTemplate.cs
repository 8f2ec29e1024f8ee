/*
 * Holds the kinds of gem holes, keyed by q_type and not by q_id, so a lookup must pass the type.
 */
namespace Kel;

/// <summary>A kind of gem hole.</summary>
[ConfigStructAttr]
public sealed class InlaidholeTemplate : ITemplate<int>
{
    public int q_id;
    public int q_type;
    public string q_txt = "";
    public string q_holecolor = "";
    public string q_jieshu = "";

    public int GetKey() => q_type;
}

public sealed class InlaidholeTemplateData : TemplateDict<int, InlaidholeTemplate>;
