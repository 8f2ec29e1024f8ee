namespace Kel;

/// <summary>
/// Beside a trigger volume: moves the film on when the player walks in and no film monster lives, once.
/// </summary>
public sealed class EnterTrigger : Component, ITriggerListener
{
    public bool isfirst = true;

    public void OnTriggerEnter(Collider other)
    {
        if (!isfirst || !other.Object.IsWithin(Player.MainPlayer.Object)
            || TimeLineManager.Instance.monsterlist.Count > 0) return;

        isfirst = false;
        TimeLineManager.Instance.FilmTrigger(0, activebyTrigger: true);
    }
}
