/*
 * Sends a player's strength and attribute changes to clients, and keeps what a client reports of
 * opened functions and finished guides. OnLoadData offers each request to the features and then,
 * on entering, adds the ability message itself. Reports are merged into the lists on the
 * character, which Describe copies into the player's record. Announce reaches the player and its
 * watchers, SendAbility the player alone.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>The codes of <see cref="AttributeChanged"/>.</summary>
public enum AttributeCode
{
    Level = 1,
    OpenedFunctions = 3,
    Speed = 7,
    Hp = 8,
    MaxHp = 10,
    Faction = 22,
    GuideDone = 26,
}

/// <summary>The groups of <see cref="ReqLoadPlayerDataMessage"/>.</summary>
public enum DataGroup
{
    OnEntering = 0,
    WorldLevel = 20,
    Escort = 21,
}

public sealed partial class Character
{
    /// <summary>How far the client has come in showing newly opened features. It grants nothing.</summary>
    public int FunctionOrder { get; set; }

    public List<int> OpenedFunctions { get; set; } = [];
    public List<int> GuidesDone { get; set; } = [];
}

/// <summary>A role's level and strength, and what its client reports of the features and guides that it has shown.</summary>
public sealed class AttributeFeature : Feature
{
    private const int MaxReportedIds = 512;
    /// <summary>
    /// The reason that goes with an ability message: plain on entering, the other after the level
    /// command.
    /// </summary>
    private const int PlainRefresh = 0;
    private const int LevelChange = 1;

    public override void Describe(Player player, PlayerAttribute record)
    {
        record.functionId = player.Character.FunctionOrder;
        record.functionValue.AddRange(player.Character.OpenedFunctions);
        record.noviceGuideValue.AddRange(player.Character.GuidesDone);
        // Both limits are the highest level in srv_Role. Max throws if that table has no rows.
        record.maxLevel = record.playerMaxLevel = Server.Tables["srv_Role"].Max(row => row.Int("level"));
    }

    public override void OnDataWanted(Player player, ReqLoadPlayerDataMessage request)
    {
        if (request.type1 != (int)DataGroup.WorldLevel) return;

        // The cast drops the fraction: bots of level 10 and 15 give 12. Average throws if srv_Bot
        // has no rows.
        player.Send(new ResWorldLevelMessage { worldlevel = (long)Server.Tables["srv_Bot"].Average(bot => bot.Int("level")) });
    }

    /// <summary>Tells the player and all who see it.</summary>
    public static void Announce(Player player, params ReadOnlySpan<(AttributeCode Code, long Value)> changes)
    {
        var message = new ResPersonAttributeChangeMessage { personId = player.Id, isPlayer = true };
        // The same number goes out twice, but changevalue is an int, so a value above
        // 2,147,483,647 is whole only in value1.
        foreach ((AttributeCode code, long value) in changes)
            message.ability.Add(new AttributeChanged { type = (int)code, value1 = value, changevalue = (int)value });
        player.Send(message);
        // A player who stands in no line has no watchers to tell.
        player.Line?.SendToWatchers(player, message);
    }

    [Handles(SessionState.Playing)]
    private void OnLoadData(Player player, ReqLoadPlayerDataMessage request)
    {
        foreach (Feature feature in Server.Features) feature.OnDataWanted(player, request);

        // Last: the client expects its skills before its strength.
        if (request.type1 == (int)DataGroup.OnEntering) SendAbility(player, PlainRefresh);
    }

    [Handles(SessionState.Playing)]
    private void OnReport(Player player, ReqPersonAttributeChangeMessage request)
    {
        Character role = player.Character;
        switch (request.attr)
        {
            // A negative changevalue, like a missing attr, matches no case here and ends in the
            // complaint.
            case { type: (int)AttributeCode.OpenedFunctions, changevalue: >= 0 } report:
                role.FunctionOrder = report.changevalue;
                // Union puts the stored ids first and drops duplicates, so the cap cuts only new
                // ones: with 510 stored and 5 new, 2 are added.
                role.OpenedFunctions = [.. role.OpenedFunctions.Union(report.functionValue).Take(MaxReportedIds)];
                break;
            case { type: (int)AttributeCode.GuideDone } report:
                role.GuidesDone = [.. role.GuidesDone.Union([report.changevalue]).Take(MaxReportedIds)];
                break;
            default:
                player.Session!.Complain(((IMessage)request).Id, "that attribute is not the client's to change");
                break;
        }
    }

    [ConsoleCommand("level", "sets a player's level")]
    private void SetLevel(Player player, int level)
    {
        // An unknown level throws before anything has changed. Strengthen comes first because both
        // messages below read their figures from the player.
        player.Strengthen(RoleRules.Strength(Server.Tables, level) ?? throw new ConsoleException($"There is no level {level}."));
        player.Character.Level = level;
        Announce(player, (AttributeCode.MaxHp, player.MaxHp), (AttributeCode.Hp, player.Hp), (AttributeCode.Level, level));
        SendAbility(player, LevelChange);
    }

    [ConsoleCommand("camp", "puts a player into camp 1 or 2, or 0 for none")]
    private void SetFaction(Player player, int camp)
    {
        // The exception comes before the assignment, so a camp of 3 leaves the old one in place.
        player.Character.Faction = camp is >= 0 and <= 2 ? camp : throw new ConsoleException($"There is no camp {camp}.");
        Announce(player, (AttributeCode.Faction, camp));
    }

    private static void SendAbility(Player player, int reason)
    {
        RoleStrength strength = player.Strength;
        var ability = new PlayerAbilityAttribute { fight = strength.Power, hp = player.Hp, maxHp = player.MaxHp, speed = player.Speed };
        // A role has a single attack and a single defence figure, so each fills all its fields,
        // and minimum and maximum are equal.
        ability.attackMin = ability.attackMax = ability.magicAttackMin = ability.magicAttackMax = strength.Attack;
        ability.defence = ability.magicDefence = strength.Defence;
        player.Send(new ResPlayerAttributeMessage { reason = reason, modelId = player.Character.ModelId, ability = ability });
    }
}
