using com.proto;

namespace Kel.LocalServer;

public enum InspectionText
{
    NoSuchPlayer = 1170030,
}

/// <summary>A look at another character, whether it is played, away or a bot.</summary>
public sealed class InspectionFeature : Feature
{
    /// <summary>Whom each player has last looked at, as long as both are in the game.</summary>
    private readonly Dictionary<Player, Character> _lookedAt = [];

    [Handles(SessionState.Playing)]
    private void OnLook(Player player, ReqSelectPlayerAttributeMessage request)
    {
        if (Roster.Find(request.playerID) is not { } other)
        {
            player.Tell(InspectionText.NoSuchPlayer);
            return;
        }

        _lookedAt.Remove(player);
        if (other.IsOnline) _lookedAt[player] = other;
        player.Send(Details(other, player, other.IsOnline));
    }

    [On]
    private void OnLeaving(Leaving leaving)
    {
        _lookedAt.Remove(leaving.Player);
        foreach ((Player viewer, Character other) in _lookedAt)
        {
            if (other != leaving.Player.Character) continue;

            viewer.Send(Details(other, viewer, online: false));
            _lookedAt.Remove(viewer);
        }
    }

    /// <summary>Only what is for all to see: no items but the worn ones, no settings and no place.</summary>
    private ResSelectPlayerAttributeMessage Details(Character character, Character viewer, bool online)
    {
        Role role = character.Role ?? new Likeness(Server, character) { Sheet = Attributes.SheetOf(character) };
        PlayerAttribute record = role.Describe();
        PlayerAbilityAttribute ability = role.Sheet.Describe();
        record.exp = character.Exp;
        ability.fight = character.Power;

        record.serverid = (uint)character.ServerFor(viewer);
        return new ResSelectPlayerAttributeMessage { online = online, playerAttribute = record, abilityAttribute = ability };
    }

    /// <summary>Stands for a character that is away, on no map.</summary>
    private sealed class Likeness(GameServer server, Character character) : Role(server, character);
}
