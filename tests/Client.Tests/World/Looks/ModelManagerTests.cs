/*
 * Sends model, effect and sound requests through ModelManager and checks what arrives, when, and
 * in what state. The constructor starts the client for each test. A test then makes its requests,
 * whose results come back through callbacks, and steps the client with RunUntil or Seconds until
 * they are due. NewEffect wraps this pattern for the tests that need an effect in hand before they
 * play it.
 */
namespace Kel.Tests;

public sealed class ModelManagerTests : ClientTest
{
    public ModelManagerTests() => StartClient();

    private static ModelManager Models => ModelManager.Instance;

    [Fact]
    public void Each_request_gets_its_own_instance_later_attached_and_still_inactive()
    {
        var parent = new SceneObject("Parent") { Layer = Layers.Player };
        List<SceneObject> arrived = [];
        List<string> events = [];
        for (int i = 0; i < 2; i++)
            Models.CreateModel(110, Take, parent, false, pool => events.Add($"pool {pool.DestroyOnChangeScene}"));
        RunUntil(() => arrived.Count == 2);

        // Each request reports its pool just ahead of its own model, and Take still finds the
        // instance inactive. It is active by the time RunUntil returns, so activation follows the
        // callback.
        Assert.Equal(["pool True", "m_110 False", "pool True", "m_110 False"], events);
        Assert.NotSame(arrived[0], arrived[1]);
        Assert.All(arrived, model => Assert.True(model is { ActiveSelf: true, Layer: Layers.Player } && model.Parent == parent));

        // Not even a pool that is ready answers inside the call.
        Models.CreateModel(110, Take);
        Assert.Equal(2, arrived.Count);

        void Take(SceneObject model)
        {
            arrived.Add(model);
            events.Add($"{model.Name} {model.ActiveSelf}");
        }
    }

    [Fact]
    public void An_instance_that_is_given_back_at_once_stays_parked()
    {
        SceneObject? refused = null;
        // The reference is stored before BackPool runs, so the test can still look at the
        // instance. The callback gives it back before the point where an accepted model is
        // activated, and that step must then be left out.
        Models.CreateModel("m_110", model => (refused = model).BackPool());
        RunUntil(() => refused is not null);
        Assert.False(refused!.ActiveSelf);
    }

    [Fact]
    public void A_missing_model_arrives_as_the_stand_in_every_time_and_other_missing_assets_not_at_all()
    {
        Logged.Allow("_nowhere", "nosuchcell", "NoSuchCell");
        List<SceneObject> arrived = [];
        int others = 0;
        // The second round asks for names whose load has already failed once. The count of arrived
        // models runs on, so it is 2 after the first round and 4 after the second, while others
        // stays at 0.
        for (int round = 1; round <= 2; round++)
        {
            Models.CreateModel("m_nowhere", arrived.Add);
            Models.CreateModel("m_nowhere", arrived.Add);
            Models.CreatePrefab("NoSuchCell", _ => others++);
            Models.CreateEffect("fx_nowhere", null, _ => others++);
            Models.CreateEffect("", null, _ => others++);
            Models.LoadSound("snd_nowhere", _ => others++);
            Seconds(1);
            Assert.Equal((2 * round, 0), (arrived.Count, others));
        }

        Assert.All(arrived, model => Assert.Same(Texture.Missing, model.GetBelow<ModelRenderer>()!.SharedMaterial!.MainTexture));
        // One line for each CreatePrefab call, so a repeated failure is logged again.
        Assert.Equal(2, Logged.Lines.Count(line => line == "模型NoSuchCell未创建出来"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_request_outlives_its_pool_and_its_parent(bool hasSuccessor)
    {
        var parent = new SceneObject("Parent");
        List<SceneObject> arrived = [];
        Models.CreateModel("m_110", arrived.Add, parent);
        // Both are destroyed while the request is still pending, since no frame has run since the
        // call. The model must arrive all the same, complete with its skeleton.
        PoolManager.Instance.DestroyPool("m_110");
        parent.DestroyNow();
        // The same name is asked for again after the pool is gone, so an old and a new request are
        // open together. Neither may swallow the other, hence two arrivals.
        if (hasSuccessor) Models.CreateModel("m_110", arrived.Add);
        RunUntil(() => arrived.Count == (hasSuccessor ? 2 : 1));
        Assert.All(arrived, static model => Assert.NotNull(model.Find("Bip001")));
    }

    [Fact]
    public void The_fast_quality_leaves_out_ornaments_unless_told_otherwise()
    {
        LocalSetting.SysSetting.QualityLevel = (byte)QualityLevel.Fast;
        List<string> arrived = [];
        Models.CreateUIEffect("fx_2057", null, null, effect => arrived.Add(effect.Name));
        Models.PlayerResidentEffect(2000, null, effect => arrived.Add(effect.Name));
        Models.PlayerResidentEffect(2004, null, effect => arrived.Add(effect.Name), ignoreQualitySetting: true);
        Seconds(1);
        // Put back ahead of the assertions, so that a failing one does not leave the fast quality
        // set.
        LocalSetting.SysSetting.QualityLevel = (byte)QualityLevel.Default;

        Assert.Equal(["fx_2004"], arrived);
        // A resident effect's pool outlasts a change of scene, unlike the model pools in the first
        // test, which report True here.
        Assert.False(PoolManager.Instance.GetPool("fx_2004")!.DestroyOnChangeScene);
    }

    [Fact]
    public void An_effect_waits_plays_and_gives_its_body_back()
    {
        Effect effect = NewEffect();
        SceneObject body = effect.MainModel!;
        int ends = 0;
        // Times are in milliseconds and the delay comes on top of the last time. A play at 0 s
        // shows its body from 0.5 s and would end at 2.5 s; the second play at 2.0 s moves the end
        // to 4.5 s. The checks fall at 0.4 s (hidden), 4.3 s (shown) and 4.7 s (ended).
        effect.DelayTime = 500;
        effect.Loop = true;
        effect.EndCallback = () => ends++;
        effect.SetLastTime(2000);
        effect.PlayEffect();
        Seconds(0.4f);
        Assert.False(body.ActiveSelf);

        // Played again, it must not end at the first play's time.
        Seconds(1.6f);
        effect.PlayEffect();
        Seconds(2.3f);
        Assert.True(body.IsShown);

        Seconds(0.4f);
        // The effect has already ended by itself, so this call must not raise EndCallback a second
        // time.
        effect.Destroy();
        Assert.Equal((1, true), (ends, effect.IsDestroyed));
        // The next effect gets the very same body, which shows that it went back to its pool.
        Assert.Same(body, NewEffect().MainModel);
    }

    [Fact]
    public void A_fast_missile_ends_at_its_goal_instead_of_flying_past()
    {
        Effect missile = NewEffect();
        Vector3 landed = default;
        missile.SkillEffectType = SkillEffectType.Ballistic;
        missile.Speed = 90;
        missile.EndPos = new Vector3(10, 5, 0);
        missile.Loop = true;
        // The position is taken in the callback, because the effect is already destroyed when
        // RunUntil returns.
        missile.EndCallback = () => landed = missile.Position;
        missile.PlayEffect();
        RunUntil(() => missile.IsDestroyed, seconds: 0.5f);
        // The goal's height of 5 is not taken over: the missile ends above or below the goal at
        // its own height of 0.
        Assert.True(landed.IsNear(new Vector3(10, 0, 0)), $"{landed}");
    }

    /// <summary>
    /// Asks for effect 2004 and steps the client until the callback has delivered it, so the result
    /// is not null. The caller still has to set it up and call PlayEffect.
    /// </summary>
    private static Effect NewEffect()
    {
        Effect? effect = null;
        Models.CreateEffect(2004, null, arrived => effect = arrived);
        RunUntil(() => effect is not null);
        return effect!;
    }
}
