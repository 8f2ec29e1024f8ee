using System.Collections;

namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public partial class MapObject
{
    /// <summary>The point that far beyond the target, as seen from here.</summary>
    public Vector3 HitBack(MapObject target, float move)
    {
        const float LeastMove = 0.1f;
        return (target.Position + (target.Position - Position).Normalized() * (move == 0 ? LeastMove : move)).OnGround();
    }

    /// <summary>Like <see cref="SetMapObjectData"/>, but a player or monster takes its place only once it can move.</summary>
    public IEnumerator SetData(Snapshot data)
    {
        OnBorn(false);
        if (data.person is { } person) SetAttribute(person);
        while (curStatusBase is null && Type is ObType.Player or ObType.Monster) yield return null;

        if (data.absInfo is { } place) UpdateAbsInfo(place);
    }
}
