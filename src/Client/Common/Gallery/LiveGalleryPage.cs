using System.Collections;

namespace Kel;

/// <summary>A page of the gallery that the real helpers fill. It starts as much of the client as they need.</summary>
[RunsInPreview]
internal abstract class LiveGalleryPage : Component
{
    public override void OnEnable() => StartRoutine(FillWhenReady());

    protected abstract IEnumerator Fill();

    private IEnumerator FillWhenReady()
    {
        if (!GameApp.Instance.Exists()) GameApp.Launch(static app => app.SkipsResourceCheck = true);
        while (GameApp.Instance.GameState < GameState.Inited) yield return null;

        yield return Fill();
    }
}
