namespace Kel;

/// <summary>Puts a pooled model's bones back as they were at first, so that its next user gets it clean.</summary>
public sealed class RecordModelInfo : Component
{
    private readonly List<(SceneObject Node, Vector3 Position, Quaternion Rotation, Vector3 Scale)> trans = [];

    public override void OnCreate() => Record(Object);

    public override void OnDisable()
    {
        foreach ((SceneObject node, Vector3 position, Quaternion rotation, Vector3 scale) in trans)
        {
            if (node.Exists())
            {
                node.LocalPosition = position;
                node.LocalRotation = rotation;
                node.LocalScale = scale;
            }
        }
    }

    private void Record(SceneObject node)
    {
        trans.Add((node, node.LocalPosition, node.LocalRotation, node.LocalScale));
        foreach (SceneObject child in node.Children) Record(child);
    }
}
