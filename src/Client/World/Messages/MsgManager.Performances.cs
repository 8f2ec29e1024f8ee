/*
 * Plays a server-ordered performance on one map object; each cue is tested on its own, so one
 * message can start several.
 */
using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    private const float PerformanceFade = 0.05f;

    /// <summary>The server has a monster speak, call, move or glow.</summary>
    [MessageHandler]
    public void ResMonsterPlayMessage(ResMonsterPlayMessage msg)
    {
        // An object that is not built misses the performance, since nothing here is queued.
        if (Registry.FindMapObject<MapObject>(msg.id) is not { } actor) return;

        if (msg.dialogID > 0) actor.UpdateHeadUI("", Hud_Type.HEAD_DIALOG, msg.dialogID);
        if (msg.soundID != "") actor.Play2DSound(msg.soundID);
        if (msg.animationID > 0) actor.PlayCrossSelf((ActionID)msg.animationID, PerformanceFade);
        if (msg.effectID >= 1)
            actor.PlayManagerEffect(msg.effectID, only: true, null, BindPoints.Feet, forcedPlay: false);
    }
}
