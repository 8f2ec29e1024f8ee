namespace Kel;

/// <summary>A service of which there is one, and whose state belongs to one login.</summary>
public interface ISingleton
{
    /// <summary>Prepares it; true when it is usable.</summary>
    bool Init();

    /// <summary>Drops what it holds for the current login.</summary>
    void Clear();
}
