namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UIBottomRight
{
    private const float ProbeHeight = 50;
    private const float ProbeLength = 200;
    private const float ProbeStep = 0.1f;

    /// <param name="heroModelId">0 for the player's own shape.</param>
    public void OnUserTransforHero(int heroModelId)
    {
        if (heroModelId == 0) ShowRoleLocks(withEffect: false, sparesAll: false);
        else ShowHeroLocks(heroModelId);
    }

    public void DisabaleSkill(bool disable) => AllowSkills(false);

    public void EnableSkill() => AllowSkills(true);

    /// <summary>A walkable point at most that far ahead of the object; its own place when there is none.</summary>
    public static Vector3 GetValidPointInDistance(SceneObject from, float distance)
    {
        for (; distance > 0; distance -= ProbeStep)
        {
            var down = new Ray(from.Position + from.Forward * distance + Vector3.UnitY * ProbeHeight, -Vector3.UnitY);
            if (Physics.Raycast(down, out RayHit ground, ProbeLength, Layers.Mask(Layers.Walk))) return ground.Point;
        }

        return from.Position;
    }

    private void AllowSkills(bool allow)
    {
        Global.Instance.enableskillbutton = allow;
        foreach (Item_Skill cell in skillItems) cell.Tint = allow ? Color.White : Color.Grey;
    }
}
