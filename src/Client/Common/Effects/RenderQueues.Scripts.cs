namespace Kel;

/// <inheritdoc/>
public sealed class QvParticleRenderQueue : UIEffect
{
    public void CloseMe() => Object.SetActive(false);
}

/// <summary>Puts the materials of the renderer beside it into one render queue.</summary>
public sealed class RendererQueueEdit : Component
{
    public int RenderQueue = 2200;

    public override void Start() => SetRenderer();

    public void SetRenderer()
    {
        if (Get<ObjectRenderer>() is not { } renderer) Log.Error(Name);
        else Array.ForEach(renderer.Materials, material => material.RenderQueue = RenderQueue);
    }
}

/// <summary>Marks an object whose shaders need no mending.</summary>
public sealed class FixShader : Component;
