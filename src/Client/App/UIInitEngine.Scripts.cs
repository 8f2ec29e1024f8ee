namespace Kel;

/// <summary>A logo at the start, which goes when it has faded.</summary>
public sealed class UIInitEngine : Component
{
    public static UIInitEngine? uiInitEngine { get; private set; }

    public TweenAlpha? tweenAlpha { get; private set; }

    public override void OnCreate()
    {
        uiInitEngine = this;
        tweenAlpha = Find<TweenAlpha>("Logo_00");
        tweenAlpha.Finished += TweenFinished;
    }

    public void TweenFinished() => Object.Destroy();
}
