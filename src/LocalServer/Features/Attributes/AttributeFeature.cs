using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// Why attributes have changed. For all but <see cref="Silent"/> the player is shown the gain and the new power.
/// </summary>
public enum SheetReason
{
    Silent = 0,
    Level = 1,
    Equipment = 2,
    Growth = 3,
    Strengthen = 8,
    Recast = 9,
    Inlay = 10,
    Star = 11,
    Suit = 12,
    Realm = 13,
    Title = 14,
    Cabinet = 18,
}

public sealed partial class Character
{
    /// <summary>As of the last <see cref="AttributeFeature.Recalculate"/>.</summary>
    public long Power { get; internal set; }
}

/// <summary>Sums up what the features add to a character, and tells the clients.</summary>
public sealed class AttributeFeature : Feature
{
    [Ranks(Measure.Power)]
    private static Rank RankOf(Character character) => character.Power;

    /// <summary>
    /// What the character has for good, also while it is away. That of a role on a map is <see cref="Fighter.Sheet"/>.
    /// </summary>
    public Sheet SheetOf(Character character)
    {
        if (character.Original is { } original) return SheetOf(original);

        var sheet = new Sheet();
        sheet.AddBase(Tables["srv_Role"].Find("level", character.Level) ?? throw new InvalidDataException($"{character}: no such level."));
        foreach (Feature feature in Server.Features) feature.AddAttributes(character, sheet);
        return sheet;
    }

    public long PowerOf(Sheet sheet, int job) => PowerWeights.PowerOf(sheet, job, Tables["ForceTemplate"][0]);

    /// <summary>What a table's attributes alone are worth to that character.</summary>
    public int PowerOf(Character character, string attributes)
    {
        var sheet = new Sheet();
        sheet.Add(attributes);
        return (int)PowerOf(sheet, character.Job);
    }

    /// <summary>Call it after any change to what a feature adds. The hit points stay, as far as they fit.</summary>
    public void Recalculate(Character character, SheetReason reason = SheetReason.Growth)
    {
        Role? role = character.Role;
        long maxHp = role?.MaxHp ?? 0;
        int speed = role?.Speed ?? 0;
        Refresh(character);
        if (role is null) return;

        // First, since the client shows the gain against the maximum that it knows.
        SendAbility(role, reason);
        if (role.MaxHp != maxHp) role.Announce((AttributeCode.MaxHp, role.MaxHp), (AttributeCode.Hp, role.Hp));
        if (role.Speed != speed) role.Announce((AttributeCode.Speed, role.Speed));
    }

    /// <summary>Makes a new figure the character's own, as healthy as it was left.</summary>
    public T Embody<T>(T role) where T : Role
    {
        role.Character.Role = role;
        Refresh(role.Character);
        role.Hp = (long)Math.Ceiling(role.MaxHp * role.Character.Health);
        return role;
    }

    /// <summary>Recalculates without a word to anybody.</summary>
    internal void Refresh(Character character)
    {
        Sheet sheet = SheetOf(character);
        character.Power = PowerOf(sheet, character.Job);
        if (character.Role is not { } role) return;

        foreach (Feature feature in Server.Features) feature.AddBoosts(role, sheet);
        role.Sheet = sheet;
    }

    internal static void SendAbility(Role role, SheetReason reason)
    {
        PlayerAbilityAttribute ability = role.Sheet.Describe();
        ability.fight = role.Character.Power;
        ability.hp = role.Hp;
        role.Send(new ResPlayerAttributeMessage { reason = (int)reason, modelId = role.Character.ModelId, ability = ability });
    }

    // The tables may have changed since the last save.
    [On(Order.Early)]
    private void OnStarted(Started _)
    {
        foreach (Character character in Roster.All) GameServer.Guard(character, Refresh);
    }

    [On(Order.Last)]
    private void OnCreated(Created created) => Refresh(created.Character);

    [On(Order.Last)]
    private void OnEntering(Entering entering) => Refresh(entering.Player);

    // The client expects its skills before its strength.
    [On(Order.Last)]
    private void OnEntered(Entered entered) => SendAbility(entered.Player, SheetReason.Silent);

    [ConsoleCommand("camp", "puts a player into camp 1 or 2, or 0 for none")]
    private void SetFaction(Player player, int camp)
    {
        player.Character.Faction = camp is >= 0 and <= 2
            ? camp
            : throw new ConsoleException($"There is no camp {camp}.");
        player.Announce((AttributeCode.Faction, camp));
    }
}
