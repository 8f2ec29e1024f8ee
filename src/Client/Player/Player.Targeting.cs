namespace Kel;

// Whom the player attacks. The search goes round the enemies, nearest first.
public sealed partial class Player
{
    /// <summary>The targets that the current round has picked already.</summary>
    private readonly HashSet<long> selectedTarget = [];

    /// <summary>Who has hurt the player last.</summary>
    internal AnimalObject? StruckBy { get; set; }

    /// <param name="next">Passes over the selected object, and goes on with the round.</param>
    /// <param name="filter">True for those to leave out.</param>
    public AnimalObject? AutoSelectObject(bool next = false, Func<AnimalObject, bool>? filter = null)
    {
        if (!next)
        {
            selectedTarget.Clear();
            if (UIManager.Instance.SelectObject is AnimalObject selected && selected.CanBeSelect(this)) return selected;
        }
        else if (UIManager.Instance.SelectObject is { } current)
        {
            selectedTarget.Add(current.ID);
        }

        AnimalObject? found = FindTarget(filter);
        if (found is not null) UIManager.Instance.SetSelectObject(found);
        return found;
    }

    /// <summary>
    /// The nearest enemy that this round has not picked yet; one that can't be hurt only if there is no other.
    /// </summary>
    public AnimalObject? FindTarget(Func<AnimalObject, bool>? filter = null)
    {
        AnimalObject? found = FindUnpicked(filter);
        if (found is null && selectedTarget.Count > 0)
        {
            selectedTarget.Clear();
            found = FindUnpicked(filter);
        }

        if (found is not null) selectedTarget.Add(found.ID);
        return found;
    }

    // The server would refuse every cast, and an automatic fight would never get past such a passer-by.
    private bool IsBlameless(AnimalObject other) => PkStateType == PkStateType.GOOD_EVIL && other is RoleObject
        && other.Attribute.pkName != MsgManager.RedName && !GameObjectManager.Instance.IsHatredTarget(other.ID);

    private AnimalObject? FindUnpicked(Func<AnimalObject, bool>? filter)
    {
        bool isWorld = HuntingRange == HuntingRange.WholeMap || SceneManager.Instance.IsInInstance;
        (AnimalObject? Enemy, float Distance) nearest = (null, float.MaxValue);
        (AnimalObject? Enemy, float Distance) farthest = (null, -1);
        foreach (MapObject other in GameObjectManager.Instance.Objects)
        {
            if (other is not AnimalObject { IsDestroyed: false } enemy || selectedTarget.Contains(enemy.ID)) continue;
            if (!enemy.CanBeSelect(this) || !IsEnemy(enemy) || IsBlameless(enemy) || filter?.Invoke(enemy) == true)
                continue;

            float distance = Position.DistanceXZ(enemy.Position);
            if (!isWorld && distance > UIManager.SELECTDIS) continue;

            if (distance > farthest.Distance) farthest = (enemy, distance);
            if (distance < nearest.Distance && enemy.CanBeHurt()) nearest = (enemy, distance);
        }

        return nearest.Enemy ?? farthest.Enemy;
    }
}
