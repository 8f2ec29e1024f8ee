/*
 * Checks the timers and hints that WindowEffectCenter lays over the screen. The constructor starts
 * a client and opens the overlay anew for each test, as xUnit creates one instance per test. A
 * test sets a timer, lets time pass with Seconds and then reads labels and visibility by path.
 * Many waits run slightly over a whole second, so that a reading falls after a tick and not on it.
 */
namespace Kel.Tests;

public sealed class OverlayTests : ClientTest
{
    private readonly WindowEffectCenter _overlay;

    public OverlayTests()
    {
        StartClient();
        _overlay = Open<WindowEffectCenter>(UI_ID_ENUM.UIEffect);
    }

    [Fact]
    public void A_battle_is_counted_in_and_jumping_returns_even_behind_a_closed_overlay()
    {
        List<bool> jumps = [];
        DelegateManager.SetJumpButtonState = jumps.Add;
        DungeonManager.Instance.CurrentType = DungeonType.TianTiJJC;
        // The number shown is the whole seconds left: 3.4 reads 3, then 2.35 reads 2 and 1.3 reads
        // 1. After the third wait 0.25 is left, and the start sign is up.
        _overlay.SetBattleStartTime(GameApp.ServerTime + 3400);
        foreach (string number in new[] { "3", "2", "1" })
        {
            Assert.Equal(number, TextOf(_overlay, "BattleStartCD/L_UI_jingjiefuben/Number"));
            Assert.True(Shows("mask"));
            Seconds(1.05f);
        }

        Assert.True(Shows("BattleStartCD/L_UI_jingjiefuben/Start") && !Shows("mask"));
        // Closed before the time has run out, yet the jump button must still be given back, and
        // just once.
        _overlay.Close();
        Seconds(1.1f);
        Assert.Equal([false, true], jumps);
    }

    [Fact]
    public void A_newer_countdown_replaces_the_older_one()
    {
        _overlay.SetBattleBeatHintEnabel(true);
        _overlay.SetBattleResurgenceRemainTime(1);
        _overlay.SetBattleResurgenceRemainTime(3);
        _overlay.ShowExitDungeonTime(GameApp.ServerTime + 500);
        _overlay.ShowExitDungeonTime(GameApp.ServerTime + 61_500);
        // After 1.1 seconds the second timers have 1.9 and 60.4 seconds left, shown as 2 and
        // 00:01:00. Had the older ones lived on, they would have run out by now.
        Seconds(1.1f);
        Assert.Equal("2秒后复活", TextOf(_overlay, "BeatHint/Lb_Text"));
        Assert.StartsWith("00:01:00", TextOf(_overlay, "exitTime/time"));

        // Zero takes the exit time away at once, while the revival timer runs out during the wait.
        _overlay.ShowExitDungeonTime(0);
        Seconds(2);
        Assert.False(Shows("BeatHint") || Shows("exitTime"));
    }

    [Theory]
    [InlineData(999, 0)]
    [InlineData(1500, 2)]
    public void A_maintenance_is_shown_until_a_second_after_its_time(int milliseconds, int shownSeconds)
    {
        _overlay.SetServerMaintainNotice("维护", milliseconds);
        for (int second = 0; second <= 2; second++)
        {
            // Read at about 0, 1 and 2 seconds. 999 milliseconds hold no whole second and show
            // nothing; 1500 show at the first two readings only.
            Assert.Equal(second < shownSeconds, Shows("ServerMaintainNotice"));
            Seconds(1.05f);
        }
    }

    [Fact]
    public void A_short_buff_hint_is_harmless_and_does_not_end_the_next()
    {
        _overlay.ShowEffectHint(new BuffTemplate { q_bufftxt = "buff_stun", q_effect_time = 400 });
        Assert.Equal(0, _overlay.Find<Sprite>("EffectHintPanel/bg_mask").FillAmount);
        _overlay.ShowEffectHint(new BuffTemplate { q_bufftxt = "buff_stun", q_effect_time = 2500 });
        Seconds(1);
        // The 2500 milliseconds count as two whole seconds, so half is left after one. Counted in
        // full, 0.6 would be left, which is outside the tolerance.
        Assert.Equal(0.5f, _overlay.Find<Sprite>("EffectHintPanel/bg_mask").FillAmount, 0.05f);
        Seconds(1.1f);
        Assert.False(Shows("EffectHintPanel"));
    }

    [Fact]
    public void A_quest_effect_is_made_once_and_returns_after_that_of_a_level()
    {
        _overlay.ShowQuestEffect(QuestEffectType.finish);
        _overlay.ShowQuestEffect(QuestEffectType.finish);
        Seconds(0.5f);
        _overlay.tipUpdateLevelUp();
        RunUntil(() => !Shows("Quest"));
        RunUntil(() => Shows("Quest"));
        Seconds(70);

        _overlay.ShowQuestEffect(QuestEffectType.finish);
        Seconds(0.3f);
        // Single proves that three calls made one effect object, and the emitter check that the
        // last call set it playing again.
        Assert.False(ParticleEmitter.AllStopped(Assert.Single(_overlay.Find("Quest").Children, child => child.Name == "E_UI_Renwu_end")));
    }

    private bool Shows(string path) => _overlay.Find(path).IsShown;
}
