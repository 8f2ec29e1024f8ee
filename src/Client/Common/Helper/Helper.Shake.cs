/*
 * Plays a camera shake as a chain of routines that share bInShake: SetShakeByType raises it,
 * SetShake waits and hands the template to the camera, CloseShake takes it away again, and
 * InvokeTime lowers the flag q_intervalTime later.
 */
using System.Collections;

namespace Kel;

public sealed partial class Helper
{
    /// <summary>Shakes the camera, unless the last shake is still running or cooling down.</summary>
    public void SetShakeByType(int type, float delaytime = 0)
    {
        if (bInShake) return;

        bInShake = true;
        MsgManager.Instance.StartRoutine(SetShake(type));
    }

    public IEnumerator SetShake(int type)
    {
        if (ShakeTemplateData.GetTemplate(type) is not { } shake)
        {
            // InvokeTime is not started on this path, so without this the flag would stay up and
            // SetShakeByType would refuse later shakes.
            bInShake = false;
            yield break;
        }

        yield return Yielders.WaitForSeconds(shake.q_shakeDelayTime);

        float seconds = shake.q_shakeDelayTime + shake.shakeItemList.Sum(step => step.q_durationTime);
        MsgManager.Instance.StartRoutine(CloseShake(seconds));
        MsgManager.Instance.StartRoutine(InvokeTime(shake.q_intervalTime + seconds));
        Player.MainPlayer.CMController.SetShakeParam(shake);
    }

    public IEnumerator CloseShake(float time)
    {
        yield return Yielders.WaitForSeconds(time);
        Player.MainPlayer.CMController.ClearShakeParam();
    }
}
