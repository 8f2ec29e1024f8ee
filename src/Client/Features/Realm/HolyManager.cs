namespace Kel;

/// <summary>The realm that the player has reached.</summary>
public sealed partial class HolyManager : Singleton<HolyManager>
{
    private const int FirstRealmColor = 300;
    private const int FirstOutlineColor = 400;
    private const int NodesPerRealm = 30;

    /// <summary>The realm has just risen, and no function has been unlocked for that yet.</summary>
    public bool bRealmLevelUp;

    /// <param name="b">With the stage inside the realm.</param>
    public static string GetRealmName(int reamlID, bool b, bool bColor, bool bBrackets)
    {
        if (RealmUpTemplateData.GetTemplate(reamlID) is not { } realm) return "";

        string name = string.Concat(PackedText.LenientInts(realm.jjname).Take(b ? 2 : 1).Select(LanguageTemplateData.GetString));
        if (bBrackets) name = $"[{name}]";
        return bColor ? $"[{ColorTemplateData.GetHexColorById(FirstRealmColor + reamlID / NodesPerRealm)}]{name}[-]" : name;
    }

    public static Color GetRealmEffectColor(int reamlID) => ColorTemplateData.GetColorById(FirstOutlineColor + reamlID / NodesPerRealm);
}
