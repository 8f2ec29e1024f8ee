namespace Kel;

/// <summary>
/// Keeps the renderers on and below its object in one render queue, but for those that have such a
/// component of their own.
/// </summary>
public class UIEffect : Component
{
    public int renderQueue = 3300;

    /// <summary>Has the queue applied once more, as after adding a child.</summary>
    public bool isUpdateRenderQueue;

    public bool isInfluenceChildren = true;

    private int lastRenderQueue;

    public override void Update()
    {
        if (renderQueue == lastRenderQueue && !isUpdateRenderQueue) return;

        lastRenderQueue = renderQueue;
        isUpdateRenderQueue = false;
        if (!isInfluenceChildren) return;

        // On materials of their own: the shared one is that of every effect in the game.
        foreach (ObjectRenderer renderer in Object.GetAllBelow<ObjectRenderer>())
        {
            if (renderer.Object == Object || renderer.Get<UIEffect>() is not { Enabled: true })
            {
                renderer.Material?.RenderQueue = renderQueue;
            }
        }
    }
}
