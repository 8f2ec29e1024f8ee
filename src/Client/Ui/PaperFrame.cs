namespace Kel;

/// <summary>On the frames of windows and dialogs, so that notices can keep off them.</summary>
public sealed class PaperFrame : Component
{
    private static readonly List<PaperFrame> Active = [];

    public static bool IsAnyShown => Active.Exists(static frame => frame.Object.IsShown);

    public override void OnEnable() => Active.Add(this);

    public override void OnDisable() => Active.Remove(this);
}
