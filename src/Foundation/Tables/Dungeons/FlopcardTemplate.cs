/*
 * Holds the pictures of reward cards as plain rows keyed by q_id, beside their q_type.
 */
namespace Kel;

/// <summary>The picture of a reward card.</summary>
[ConfigStructAttr]
public sealed class FlopcardTemplate : ITemplate<int>
{
    public int q_id;
    public int q_type;
    public string q_picture = "";

    public int GetKey() => q_id;
}

public sealed class FlopcardTemplateData : TemplateDict<int, FlopcardTemplate>;
