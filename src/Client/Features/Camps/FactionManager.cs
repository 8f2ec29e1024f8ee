namespace Kel;

/// <summary>The two camps. A role's own is its <see cref="MapObject.FactionID"/>, 0 for none.</summary>
public sealed partial class FactionManager : Singleton<FactionManager>
{
    public const int Dawn = 1;
    public const int Dusk = 2;

    /// <summary>As the window of the choice last heard.</summary>
    public bool bJoinedFaction;

    public static string GetFactionName(int faction) =>
        (faction switch { Dawn => GuildText.Dawn, Dusk => GuildText.Dusk, _ => GuildText.NoCamp }).Format();
}
