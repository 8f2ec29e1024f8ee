/*
 * Prepare replaces any earlier stage object with one that carries the map's plan, unless the map
 * has none or its boss is already recorded as met. From Start on, a timer calls Look until the
 * player is near enough and Begin finds an unhurt boss. Begin then stops the timer and starts the
 * two delayed cues and Film side by side. Film owns the camera and destroys the whole object when
 * it ends.
 */
using System.Collections;

namespace Kel;

/// <summary>
/// Waits in a map's scene until the player nears its boss, and stages the entrance: once for each visit to an instance,
/// and once for each login in the open. The player keeps the controls, and has the view back as soon as a fight begins.
/// </summary>
public sealed class BossEntrance : Component
{
    private const float Reach = 24;
    private const float AtHome = 12;
    private const float LeastRoom = 5;
    private const float SecondsBetweenLooks = 0.25f;
    /// <summary>
    /// Higher than the rig's boss view at 30 and its usual camera at 20, so that it outranks both.
    /// </summary>
    private const int AboveTheRig = 35;
    private const float FieldOfView = 42;
    private const float LookShareOfHeight = 0.55f;

    private static readonly Vector3 Tremble = new(0.04f, 0.12f, 0.04f);

    private BossMoveInfo _plan = null!; // set as it is added

    private Vector3 Home => new(_plan.MonsterPosx, _plan.MonsterPosy, _plan.MonsterPosz);

    public static void Prepare(int map)
    {
        Stage.Find(nameof(BossEntrance))?.DestroyNow();
        List<BossMoveInfo> known = DataManager.Instance.BossMovieData.BossmovieList;
        if (known.Count == 0) known.AddRange(BossMovieTemplateData.Rows.Select(static row => row.ToRecord()));
        if (DataManager.Instance.GetBossMovieInfo(map) is not { } plan
            || TimeLineManager.Instance.BossesMet.Contains(map)) return;

        new SceneObject(nameof(BossEntrance)).Add<BossEntrance>(entrance => entrance._plan = plan);
    }

    public override void Start() => StartTimer(nameof(Look), Look, 0, SecondsBetweenLooks);

    private static bool IsUnhurt(Monster boss) => boss.Exists() && boss.HPPercent >= 1;

    private void Look()
    {
        if (Player.MainPlayer.Position.DistanceXZ(Home) <= Reach && !Attention.IsMainScreenTakenFrom(Urgency.Aside))
            Begin();
    }

    private void Begin()
    {
        Monster? boss = GameObjectManager.Instance.GetrMapObject<Monster>(
            monster => monster.MonsterBase?.q_id == _plan.MonsterIndex && monster.Position.DistanceXZ(Home) <= AtHome);
        // Returning here leaves the timer running, so a boss that appears later still gets its
        // entrance.
        if (boss is null || !IsUnhurt(boss)) return;

        CancelTimer(nameof(Look));
        // Recorded at the start, so a film that breaks off counts too. Inside an instance nothing
        // is recorded, and the next Prepare can stage it again.
        if (!SceneManager.Instance.IsInInstance) TimeLineManager.Instance.BossesMet.Add(_plan.MapID);
        After(_plan.DelayBirthTime, boss, () =>
        {
            boss.bCanPlayBirth = true;
            boss.SetBirthActionTime();
            Show(_plan.BirthEffect, boss);
        });
        After(_plan.EffectDelayTime, boss, () =>
        {
            Show(_plan.ActEffectID, boss);
            if (_plan.SoundName != "") SoundManager.Instance.Play2DSound(_plan.SoundName);
            if (_plan.MonsterSpeakStrID != 0) boss.OnTalk(_plan.MonsterSpeakStrID);
        });
        StartRoutine(Film(boss));
    }

    /// <summary>The player has run into the picture, and would be seen from right behind.</summary>
    private bool IsInTheWay(Player player, Monster boss)
    {
        Vector3 toPlayer = (player.Position - Object.Position).Flat();
        // A dot product over 0.8 means within about 37 degrees of the direction to the boss,
        // height ignored.
        return toPlayer.Length() < LeastRoom
            && Vector3.Dot(toPlayer.Normalized(), (boss.Position - Object.Position).Flat().Normalized()) > 0.8f;
    }

    private static void Show(int effect, Monster boss)
    {
        if (effect != 0) boss.Position.PlayerEffect(effect);
    }

    private void After(float seconds, Monster boss, Action cue) => StartRoutine(Helper.DelayToInvokeDo(() =>
    {
        if (boss.Exists()) cue();
    }, seconds));

    private IEnumerator Film(Monster boss)
    {
        var from = new Vector3(_plan.CameraPosx, _plan.CameraPosy, _plan.CameraPosz);
        Vector3 to = _plan.CameraBMove ? new Vector3(_plan.MovePosx, _plan.MovePosy, _plan.MovePosz) : from;
        var shock = new CameraShake(Tremble, new Vector3(_plan.ShockFrequency), default, default);
        VirtualCamera camera = Object.Add<VirtualCamera>(camera =>
        {
            camera.Priority = AboveTheRig;
            camera.FieldOfView = FieldOfView;
        });
        // Losses are measured against this one value: a player who starts at 100, heals to 120 and
        // drops to 105 doesn't end the film, but 99 does.
        long health = Player.MainPlayer.HP;
        for (float time = 0; time < _plan.DestoryDelyTime && IsUnhurt(boss) && Player.MainPlayer.HP >= health; time += Time.DeltaTime)
        {
            // In the first pass the object hasn't been put at the camera's place yet, so the test
            // would measure from the wrong point.
            if (time > 0 && IsInTheWay(Player.MainPlayer, boss)) break;

            // With a delay of 1 and a duration of 2, time 2 gives a share of 0.5, which is
            // halfway. Without a move both ends are equal and the camera stands still.
            Object.Position =
                Vector3.Lerp(from, to, Maths.SmoothStep(0, 1, Maths.InverseLerp(0, _plan.MoveLastTime, time - _plan.MoveDelayTime)));
            Object.LookAt(boss.Position + Vector3.UnitY * (boss.Height * LookShareOfHeight));
            camera.Shake = _plan.bShock && time >= _plan.ShockDelayTime && time < _plan.ShockDelayTime + _plan.ShockLastTime ? shock : null;
            yield return null;
        }

        Object.Destroy();
    }
}
