namespace Kel.LocalServer;

/// <summary>
/// For trying content out: a role that has gathered nothing, but is as strong as the plan expects at its level.
/// </summary>
public sealed class ParFeature : Feature
{
    private readonly HashSet<long> _atPar = [];

    public override void AddAttributes(Character character, Sheet sheet)
    {
        if (_atPar.Contains(character.Id)) Damage.RaiseToExpected(sheet, character.Level);
    }

    [ConsoleCommand("par", "gives a player the strength that is expected at its level, until the server stops")]
    private void Raise(Player player)
    {
        _atPar.Add(player.Id);
        Attributes.Recalculate(player);
        Combat.Heal(player, player.MaxHp);
    }
}
