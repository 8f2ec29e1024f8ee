/*
 * Holds one star step of an artifact type. Rows are found by q_id, not by the pair of q_type and
 * q_star.
 */
namespace Kel;

/// <summary>One star of an artifact type.</summary>
[ConfigStructAttr]
public sealed class ArtifactStarTemplate : ITemplate<int>
{
    public int q_id;
    public int q_type;
    public int q_star;
    public int q_nextStar;
    public int q_costNum;
    public float q_attributePer;

    public int GetKey() => q_id;
}

public sealed class ArtifactStarTemplateData : TemplateDict<int, ArtifactStarTemplate>;
