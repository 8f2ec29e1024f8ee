/*
 * Shows or hides the blob under a model and keeps a static register of projectors, emptied by
 * ClearAllShadowProjector or when FrameLoop.Resetting fires.
 */
namespace Kel;

/// <summary>The blob shadows under models.</summary>
[Undrawn(BlobName)]
public static class ShadowManager
{
    public static readonly Dictionary<long, SceneObject> AllShadowProjectorDic = [];

    private const string BlobName = "shadow";

    static ShadowManager() => FrameLoop.Resetting += AllShadowProjectorDic.Clear;

    public static void ClearAllShadowProjector()
    {
        foreach (SceneObject projector in AllShadowProjectorDic.Values) projector.Destroy();
        // Destroying leaves the entries in place, so they are dropped here lest the dictionary
        // keep dead objects.
        AllShadowProjectorDic.Clear();
    }

    /// <param name="forceSet">Also in a build that projects its shadows.</param>
    public static void SetLowShadow(SceneObject? target, bool show, bool forceSet = false)
    {
        if (!target.Exists() || !(forceSet || GameApp.Instance.IsUseLowShadow)) return;

        // A model without a body point, lower transform or blob child is silently left as it is.
        target.GetBelow<BodyPoint>(includeInactive: true)?.DownTransform?.Find(BlobName)?.SetActive(show);
    }
}
