namespace Kel.Engine;

/// <param name="Radius">How much room the member takes around its position.</param>
public readonly record struct GroupMember(SceneObject Target, float Weight, float Radius);

/// <summary>Keeps its object at the weighted centre of others, so that a camera can follow them all.</summary>
public sealed class TargetGroup : Component
{
    public GroupMember[] Members { get; set; } = [];

    public override void LateUpdate()
    {
        Vector3 sum = default;
        float weight = 0;
        foreach (GroupMember member in Members)
        {
            if (member.Target.Exists())
            {
                sum += member.Target.Position * member.Weight;
                weight += member.Weight;
            }
        }

        if (weight > 0) Object.Position = sum / weight;
    }
}
