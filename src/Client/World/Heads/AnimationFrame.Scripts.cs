/*
 * Plays an array of textures at FPS a second. Begin, which Start calls when AutoPlay is set,
 * rewinds and shows the first; Update then moves index on until End, or round again with Loop.
 * ShowFrame ignores an index outside the array, so an empty one shows nothing.
 */
namespace Kel;

/// <summary>Shows textures one after another on the picture of its object.</summary>
public sealed class AnimationFrame : Component
{
    public int FPS = 20;
    public bool Loop;
    public bool AutoPlay;
    public Texture[] textures = [];
    public Picture? uit;

    private bool start;
    private int index;
    private float time;
    private OnEndDelegate? onEndEvent;

    public delegate void OnEndDelegate();

    public override void Start()
    {
        if (AutoPlay) Begin();
    }

    public void Begin()
    {
        uit ??= Get<Picture>();
        Enabled = true;
        start = true;
        index = 0;
        time = 0;
        ShowFrame();
    }

    public void End()
    {
        Enabled = false;
        start = false;
        index = textures.Length - 1;
        time = 0;
        // Comes last, so that a handler may call Begin and the new run stands.
        onEndEvent?.Invoke();
    }

    public void SetEndEvent(OnEndDelegate? endEvent) => onEndEvent = endEvent;

    /// <summary>Drops the textures; the component stays.</summary>
    public override void Destroy()
    {
        textures = [];
        start = false;
    }

    public override void Update()
    {
        if (!start) return;

        time += Time.DeltaTime;
        if (time < 1f / FPS) return;

        // The surplus is dropped, so one Update moves on by one texture at most. At 20 FPS the
        // step is 0.05 s; with updates 0.03 s apart it takes 0.06 s.
        time = 0;
        index++;
        if (index >= textures.Length && Loop) index = 0;
        else if (index >= textures.Length) End();
        ShowFrame();
    }

    private void ShowFrame()
    {
        if (index >= 0 && index < textures.Length) uit?.Image = textures[index];
    }
}
