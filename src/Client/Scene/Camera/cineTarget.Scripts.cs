namespace Kel;

/// <summary>Beside a film's camera: aims it at the player's double once that has been put into the film.</summary>
public sealed class cineTarget : Component
{
    private const string RootBone = "Bip001";

    public bool IsMainPlayer;
    public bool isFollow;

    public override void OnCreate() => DelegateManager.OnStartMovieFindTarget += FindTarget;

    public override void OnDestroy() => DelegateManager.OnStartMovieFindTarget -= FindTarget;

    public void FindTarget()
    {
        SceneObject? actor = TimeLineManager.Instance.curAnimator;
        if (!IsMainPlayer || !actor.Exists() || Get<VirtualCamera>() is not { } camera) return;

        camera.LookAt = actor.Find(RootBone);
        if (isFollow) camera.Follow = camera.LookAt;
    }
}
