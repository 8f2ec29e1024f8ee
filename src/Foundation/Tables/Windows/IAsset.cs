namespace Kel;

/// <summary>A package as the resource check sees it.</summary>
public interface IAsset
{
    string GetName();

    int GetLevel();
}
