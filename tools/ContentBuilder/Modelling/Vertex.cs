namespace Kel.ContentBuilder.Modelling;

/// <summary>One vertex of a mesh that is being built.</summary>
public record struct Vertex(Vector3 Position, Vector3 Normal, Vector2 Uv, Finish Finish, BoneWeights Bones)
{
    /// <summary>How much of the sky the vertex sees: 1 in the open, near 0 in a crevice.</summary>
    public float Openness { get; set; } = 1;

    public readonly Vertex WithColor(uint color) => this with { Finish = Finish with { Color = color } };

    public readonly Vertex WithGlow(float glow) => this with { Finish = Finish with { Glow = glow } };
}

/// <summary>What a surface is made of. All shares run from 0 to 1.</summary>
/// <param name="Color">0xRRGGBB, multiplied with the texture.</param>
/// <param name="Gloss">Above 0.7 the surface is metal.</param>
/// <param name="Glow">Light of its own; above 0.5 it has no outline.</param>
/// <param name="Skin">1 for skin (warm shadow edge), 0.5 for hair (ring of light).</param>
/// <param name="Sway">How far the wind moves it.</param>
public readonly record struct Finish(uint Color, float Gloss = 0, float Glow = 0, float Skin = 0, float Sway = 0);
