namespace Kel;

/// <summary>Puts the winner of a duel on its stage: the player, or else the only other one on the field.</summary>
public sealed class DuelWinner : Component
{
    public override void OnEnable()
    {
        bool hasWon = DungeonManager.Instance.InstanceFinish is { successful: true };
        Get<WinnerStage>()!.Await(() => hasWon
            ? Player.MainPlayer
            : GameObjectManager.Instance.GetMapObject<RoleObject>(static role => !role.IsMainRole()));
    }
}
