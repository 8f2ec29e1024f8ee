/*
 * Answers an idle or run request by cross-fading to one fixed action and returning true.
 */
namespace Kel;

/// <summary>The mount itself, which only animates.</summary>
public sealed class StatusMountRun : StatusBase
{
    public override bool IsEnable() => true;

    /// <summary>
    /// Runs Rest in place of the base class's Clear.
    /// </summary>
    public override void Clear() => Rest();

    public override bool PlayIdle()
    {
        CrossFade(ActionID.IDLE);
        return true;
    }

    public override bool PlayRun()
    {
        CrossFade(ActionID.RUN);
        return true;
    }
}
