namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UIFountionBtnList
{
    private static readonly Vector3 posh = new(0, 583, 0);
    private static readonly Vector3 posl = new(0, -401, 0);

    /// <param name="t">1 lets it slide down from above, any other up from below.</param>
    public void SetTweenPos(int t)
    {
        TweenPosition tweenpos = Get<TweenPosition>()!;
        (tweenpos.From, tweenpos.To) = t == 1 ? (posh, posl) : (posl, posh);
        Object.LocalPosition = tweenpos.From;
    }

    public void HideUIByTweenEnd() => Object.SetActive(!Object.IsActiveSelf());
}
