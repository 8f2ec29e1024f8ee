namespace Kel;

/// <summary>The standing order to pick up the player's drops.</summary>
public sealed class TaskPickUp : TaskBase
{
    public override bool Resident => true;
}
