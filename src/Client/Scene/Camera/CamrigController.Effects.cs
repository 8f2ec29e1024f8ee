using System.Collections;

namespace Kel;

// What takes the camera out of the ordinary for a moment: the hero's zoom, shakes, the view of a boss.
public partial class CamrigController
{
    private const float PulseDegrees = 15;
    private const float PulseSeconds = 0.4f;
    private const int BossViewPriority = 30;
    private const int RestingPriority = 10;

    private Motion? _pulse;
    private Routine? _shaking;
    private Routine? _circling;

    public void TweenFieldOfView()
    {
        _pulse?.Kill();
        followRole.FieldOfView = fieldView - PulseDegrees;
        _pulse = Motions.Value(() => followRole.FieldOfView, angle => followRole.FieldOfView = angle, fieldView, PulseSeconds)
            .Eased(Ease.OutCubic).BoundTo(followRole);
    }

    /// <summary>Plays the row's steps one after another, in place of any running shake.</summary>
    public void SetShakeParam(ShakeTemplate shake)
    {
        ClearShakeParam();
        _shaking = StartRoutine(Shake(shake));
    }

    public void ClearShakeParam()
    {
        _shaking?.Stop();
        followRole.Shake = null;
    }

    /// <summary>Cuts to a view of the boss, which begins at its front and circles it as the row says.</summary>
    public void SetBossCameraView(SceneObject bossTrans, int camID)
    {
        if (Camera.Main is null) return;
        if (BossCamTemplateData.FindTemplate(camID) is not { } view)
        {
            Log.Error($"BossCam配置找不到，ID::{camID}");
            return;
        }

        virtualCamera.Follow = virtualCamera.LookAt = bossTrans;
        _circling?.Stop();
        _circling = StartRoutine(Circle(view, Rotations.YawOf(bossTrans.Forward) + view.q_m_headingBias));
        virtualCamera.LookOffset = view.TrackedObjectOffset;
        virtualCamera.Priority = BossViewPriority;
        Player.MainPlayer.CanTouchMove = true;
    }

    public void RemoveBossCameraView()
    {
        _circling?.Stop();
        virtualCamera.Priority = RestingPriority;
        Player.MainPlayer.CanTouchMove = true;
    }

    // The view stays with the player, whoever talks or appears.
    public void ClearMonsterPos() { }

    public void SetNPcPos(Vector3 position) { }

    public void RemoveNPcPos() { }

    // The row's axis value is a stick held over: the view gathers speed up to that share of its top speed.
    private IEnumerator Circle(BossCamTemplate view, float heading)
    {
        for (float speed = 0; ; heading += speed * Time.DeltaTime)
        {
            virtualCamera.FollowOffset = Rotations.Yaw(heading).Turn(new Vector3(0, view.q_heightOffset, view.q_radius));
            yield return null;
            speed = Maths.Lerp(speed, view.q_maxSpeed * Math.Clamp(view.q_axisValue, -1, 1), Maths.Damp(view.q_acelTime, Time.DeltaTime));
        }
    }

    private IEnumerator Shake(ShakeTemplate shake)
    {
        foreach (ShakeItemData step in shake.shakeItemList)
        {
            followRole.Shake = new CameraShake(step.AmplitudePos, step.FrequencyPos, step.AmplitudeRotate, step.FrequencyRotate);
            yield return Wait.Seconds(step.q_durationTime);
        }

        followRole.Shake = null;
    }
}
