namespace Kel;

/// <summary>
/// Gives its track a model to act with, for as long as the timeline plays. Without that model the step is skipped.
/// </summary>
public sealed class ActorClip : ClipBehaviour
{
    public int Model;
    public Vector3 At;
    public float Yaw;
    public float Scale = 1;

    private SceneObject? _actor;

    public override void OnClipStart()
    {
        if (!ModelTemplateData.HasTemplate(Model) || Assets.PackageWith(ModelTemplateData.GetModelName(Model)) is null)
        {
            Log.Warning($"There is no model {Model}; the film's step is skipped");
            TimeLineManager.Instance.SkipButton();
            return;
        }

        SceneObject actor = _actor = new SceneObject($"Actor{Model}")
        {
            Position = At,
            Rotation = Rotations.Yaw(Yaw),
            LocalScale = new Vector3(Scale),
        };
        Target = actor;
        Assets.LoadAsync<SceneObject>(ModelTemplateData.GetModelName(Model), template =>
        {
            if (actor.Exists()) template?.Clone(actor).SetLayerRecursively(Layers.Movie);
        });
    }

    public override void OnGraphStop()
    {
        if (_actor.Exists()) _actor.Destroy();
    }
}

/// <summary>
/// Carries its track's object evenly from one place in the world to another, or only puts it somewhere.
/// </summary>
public sealed class TravelClip : ClipBehaviour
{
    public Vector3 From;
    public Vector3? To;

    /// <summary>Unless given, it faces where it goes.</summary>
    public float? Yaw;

    /// <summary>The height of a leap, in metres.</summary>
    public float Arc;

    public override void OnClipFrame(float share)
    {
        if (Target is not { } actor) return;

        Vector3 way = (To ?? From) - From;
        actor.Position = From + way * share + Vector3.UnitY * (4 * Arc * share * (1 - share));
        actor.Rotation = Rotations.Yaw(Yaw ?? Rotations.YawOf(way));
    }
}
