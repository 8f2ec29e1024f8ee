namespace Kel.ContentBuilder.Models;

/// <summary>
/// The nodes that the game looks up. It finds "Up", "Medium" and "Down" by a part of the name, so no
/// bone may contain these words.
/// </summary>
internal static class NodeNames
{
    public const string Skin = "skin", Root = "Bip001", Top = "Up", Middle = "Medium", Feet = "Down", Wings = "wings";

    public static string Biped(string bone) => $"{Root}_{bone}";
}
