namespace Kel;

// Buttons of activities that are added at run time, in rows of four from the right.
public sealed partial class UITopRight
{
    public readonly List<SceneObject> listActive = [];

    public static Vector3 GetActivePosition(int pos) => new(-215 - (82 * (pos % 4)), -18 - (85 * (pos / 4)), 0);

    /// <summary>The first one stays where it is.</summary>
    public void ResetTopRightPos() => PlaceActivities(from: 1);

    private void PlaceActivities(int from)
    {
        for (int i = from; i < listActive.Count; i++) listActive[i].LocalPosition = GetActivePosition(i);
    }
}
