namespace Kel.ContentBuilder.Sounds;

/// <summary>Quick noise that is the same in every build.</summary>
internal sealed class Hiss(uint seed)
{
    private uint _state = seed * 2654435769 + 1;

    /// <summary>From 0 to 1.</summary>
    public float Next()
    {
        _state ^= _state << 13;
        _state ^= _state >> 17;
        _state ^= _state << 5;
        return (_state >> 8) / (float)(1 << 24);
    }

    public float Between(float least, float most) => least + (most - least) * Next();

    /// <summary>Between two positive numbers, with as many in each octave.</summary>
    public float OnScale(float least, float most) => least * MathF.Pow(most / least, Next());
}
