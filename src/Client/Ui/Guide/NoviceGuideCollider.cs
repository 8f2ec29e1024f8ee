namespace Kel;

/// <summary>The place that a guide step sends the player to: a box as wide and deep as <see cref="Size"/>.</summary>
public sealed class NoviceGuideCollider : Component
{
    public Vector3 Size;

    public override void Update()
    {
        Vector3 away = Vector3.Abs(Player.MainPlayer.Position - Object.Position);
        if (away.X <= Size.X / 2 && away.Z <= Size.Z / 2) DelegateManager.OnNoviceGuideCollider?.Invoke();
    }
}
