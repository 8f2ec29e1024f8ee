/*
 * Checks what a role's state does to it: the packed state word, fights, death, buffs, effects,
 * player-versus-player modes and hit points. A state is set through SetServerState or
 * UpdateAbsInfo, or by direct calls such as SetHP and AddBuff, and is then read back from the
 * pose, the permissions and the attached effects. Several tests apply two states at once or repeat
 * one, because the order in which they arrive must not decide the outcome. Effects of other
 * players depend on the quality setting, so the tests on them set it themselves.
 */
using com.proto;
using static Kel.PersonBaseStatus;

namespace Kel.Tests;

public sealed class StateTests : ObjectTest
{
    private const int Stun = 10401;
    private const int HalfMoreExperience = 6010;
    private const int Hero = 1008;
    private const int Dust = 6040;

    [Fact]
    public void The_state_word_sets_the_pose_and_what_is_forbidden()
    {
        RoleObject role = Spawn();
        role.SetServerState(155061);
        // One number carries three parts, which are split into base, behaviour and fight status.
        Assert.Equal((MOVE_PATROL, Nothing, Fight), (role.BaseStatus, role.BehaveStatus, role.FightStatus));
        // A fight does not hinder walking, but it forbids riding.
        Assert.Equal((true, false), (role.CanMove(), role.CanRide()));

        role.SetServerState(StateWord.Of(STATIC_CANT_MOVE, fight: Fight));
        Assert.Equal((STATIC_CANT_MOVE, "fstand", false), (role.BaseStatus, Pose(role), role.CanMove()));
        // Idle in a fight and idle without one share the same base status, so the pose must also
        // follow when only the fight part changes.
        role.SetServerState(StateWord.Of(STATIC_IDLE, fight: Fight));
        role.SetServerState(StateWord.Of(STATIC_IDLE));
        Assert.Equal("stand", Pose(role));
        role.SetServerState(StateWord.Of(STATIC_IDLE, fight: Fight));
        Assert.Equal("fstand", Pose(role));
    }

    [Fact]
    public void A_fight_ends_also_for_who_has_jumped_in_it()
    {
        RoleObject role = Spawn();
        role.SetServerState(StateWord.Of(STATIC_IDLE, fight: Fight));
        role.UpdateAbsInfo(new AbsInfo { status = StateWord.Of(DODGE_START, fight: Fight), position = Home.ToProtoVector3() });
        Seconds(0.8f);
        role.UpdateAbsInfo(new AbsInfo { status = StateWord.Of(DODGE_FALL, fight: Fight), position = Home.ToProtoVector3() });
        Seconds(2);
        // Landing and waiting do not end the fight, because the last record still had it.
        Assert.Equal("fstand", Pose(role));

        // The plain idle record is what ends the fight, and the pose must drop the fighting stance
        // at once.
        role.UpdateAbsInfo(Record(STATIC_IDLE, Home));
        Assert.Equal("stand", Pose(role));
    }

    [Fact]
    public void A_jump_goes_on_when_its_fight_begins_in_the_air()
    {
        RoleObject role = Spawn();
        role.UpdateAbsInfo(Record(DODGE_START, Home, Vector3.UnitZ));
        Seconds(0.4f);
        Vector3 place = role.Position;

        // Repeats the stage already under way, with the old start position and the fight added.
        // Taking it for a new jump would throw the role back to Home.
        role.UpdateAbsInfo(new AbsInfo { status = StateWord.Of(DODGE_START, fight: Fight), position = Home.ToProtoVector3() });
        Assert.Equal((place, Fight), (role.Position, role.FightStatus));
        Seconds(0.2f);
        // More than a metre further in 0.2 seconds: the flight goes on in its old direction.
        Assert.True(role.Position.Z > place.Z + 1);
    }

    [Fact]
    public void A_dead_player_falls_once_stays_and_gets_up_again()
    {
        RoleObject role = Spawn();
        role.AddBuff(Buff(1, Stun));
        role.SetHP(0);
        role.OnDeath(0);
        Seconds(1);
        float fallen = role.Animator!.NormalizedTime;
        // The death is reported a third time, now with a target. It must neither replay the fall
        // nor move the body.
        role.UpdateAbsInfo(Record(STATIC_DIE, Home, Home + Vector3.UnitX));
        Assert.Equal(fallen, role.Animator.NormalizedTime);
        Seconds(5);
        AssertAt(Home, role);
        // The body remains visible after six seconds, can no longer be hurt and has lost the stun
        // it was given.
        Assert.Equal(("death", true, false, 0), (Pose(role), role.Object.IsShown, role.CanBeHurt(), role.Buffs.Count));

        role.Relive(50, 0);
        // Running again proves that neither the death nor the earlier stun still holds the role.
        role.RunTo(Home + Vector3.UnitX);
        Seconds(1);
        AssertAt(Home + Vector3.UnitX, role);
        Assert.True(role.CanBeHurt() && role.HudHead!.Object.IsShown);
    }

    [Theory]
    [InlineData(Mule, 0)]
    [InlineData(0, Hero)]
    public void The_dead_stay_down_when_mount_or_hero_form_are_taken_from_them(int mount, int hero)
    {
        RoleObject role = Spawn(person =>
        {
            person.horseID = mount;
            person.battleHeroId = hero;
        });
        Seconds(0.5f);
        role.SetHP(0);
        role.UpdateAbsInfo(Record(STATIC_DIE, Home));
        Assert.Equal("death", Pose(role));

        // Both are taken away in either case, though only one was there. Removing mount or hero
        // changes the shown model, which must not bring back a standing pose.
        role.SetMountID(0);
        role.SetHeroID(0);
        Seconds(3);
        Assert.Equal(("death", false), (Pose(role), role.IsAlive));
    }

    /// <summary>
    /// Whatever the base status, the stun has to win once the model is there to show it.
    /// </summary>
    [Theory]
    [InlineData(STATIC_IDLE)]
    [InlineData(STATIC_BORN)]
    [InlineData(STATIC_CANT_MOVE)]
    [InlineData(MOVE_PATROL)]
    public void Who_is_stunned_before_the_model_arrives_reels(PersonBaseStatus status)
    {
        RoleObject role = Announce(Record(status, Home));
        role.AddBuff(Buff(1, Stun));
        Seconds(2);
        Assert.Equal("xuanyun", Pose(role));
    }

    [Fact]
    public void Buffs_hold_it_add_up_and_take_their_aura_along()
    {
        // The aura of another player is shown only at a high enough quality.
        LocalSetting.SysSetting.QualityLevel = (byte)QualityLevel.Fantastic;
        RoleObject role = Spawn();
        role.RunTo(Home + Vector3.UnitX * 9);
        role.AddBuff(Buff(1, Stun));
        // The same buff id again replaces the first and does not count twice, which is why a
        // single removal of id 1 frees the role below.
        role.AddBuff(Buff(1, Stun));
        role.AddBuff(Buff(2, HalfMoreExperience));
        // Another id of the same kind does count: two halves add up to the rate of 1.
        role.AddBuff(Buff(3, HalfMoreExperience));
        role.AddBuff(Buff(4, Stun));
        // Buff 4 is a second stun. Its removal must leave the hold and the aura of buff 1 in
        // place.
        role.RemoveBuff(4);
        Seconds(0.5f);
        AssertAt(Home, role);
        Assert.Equal((false, 1f), (role.CanMove(), role.ExpRate()));
        // Two stuns were added, but only one aura hangs on the role.
        Assert.Equal(1, Assert.Single(role.Object.GetAllBelow<Effect>()).ID);

        role.RemoveBuff(1);
        Assert.True(role.CanMove());
        Assert.Empty(role.Object.GetAllBelow<Effect>());
    }

    [Fact]
    public void A_fight_around_the_player_leaves_out_further_blows_but_no_aura()
    {
        LocalSetting.SysSetting.QualityLevel = (byte)QualityLevel.Fantastic;
        Player.MainPlayer.Position = Home;
        RoleObject role = Spawn();
        // Takes four skills whose first effect is of type 0. Three of them fill the scene and the
        // fourth is the one to be left out.
        SkillTemplate[] skills = [.. SkillTemplateData.Rows.Where(static row => row.skillEffects is [{ Effect_type: 0 }, ..]).Take(4)];
        foreach (SkillTemplate skill in skills[1..]) Strike(skill);
        RunUntil(() => Effect.Active.Count == 3);

        Strike(skills[0]);
        role.AddBuff(Buff(1, Stun));
        // Waiting for the aura gives the fourth blow time to appear as well, so its absence
        // afterwards means something.
        RunUntil(() => role.Object.GetAllBelow<Effect>().Any(static effect => effect.ID == 1));
        Assert.DoesNotContain(Effect.Active, effect => effect.SkillID == skills[0].q_skillID);

        void Strike(SkillTemplate skill) => role.PlayManagerSkillEffect(skill, skill.skillEffects[0], null, default);
    }

    [Fact]
    public void Effects_of_others_need_the_best_quality_and_an_only_one_never_stacks()
    {
        RoleObject role = Spawn();
        LocalSetting.SysSetting.QualityLevel = (byte)QualityLevel.Default;
        Assert.False(role.PlayManagerEffect(Dust));
        // Forced play gets past the quality setting that refused the same effect a line earlier.
        Assert.True(
            role.PlayManagerEffect(Dust, true, effect => effect.EffectPointType = EffectPointType.BodyPointFollow, forcedPlay: true));
        RunUntil(() => role.GetEffectCount(Dust) == 1);

        LocalSetting.SysSetting.QualityLevel = (byte)QualityLevel.Fantastic;
        // One such effect is already running, so a request for an only one is refused, while the
        // plain request below may stack.
        Assert.False(role.PlayManagerEffect(Dust, only: true));
        Assert.True(role.PlayManagerEffect(Dust));
    }

    [Theory]
    [InlineData(PkStateType.PEACE, false, false, false)]
    [InlineData(PkStateType.ALL, true, true, true)]
    [InlineData(PkStateType.TEAM, true, false, false)]
    [InlineData(PkStateType.TEAM, false, true, true)]
    [InlineData(PkStateType.CAMP, true, false, false)]
    [InlineData(PkStateType.CAMP, false, true, true)]
    [InlineData(PkStateType.GUILD_MODE, true, false, false)]
    [InlineData(PkStateType.GUILD_MODE, false, true, true)]
    public void The_own_mode_decides_which_players_are_fair_game(PkStateType mode, bool isAlly, bool selectable, bool enemy)
    {
        Player me = Player.MainPlayer;
        me.ID = 1;
        me.PkStateType = mode;
        // Join sets team, faction and guild to the same side, so a row differs only in the mode,
        // which picks the bond that counts.
        Join(me, 1);
        RoleObject other = Announce();
        Join(other, isAlly ? 1 : 2);
        // In peace even a stranger is no target, and in the mode for all even an ally is one. The
        // other modes spare those of the same side.
        Assert.Equal((selectable, enemy), (other.CanBeSelect(me), me.IsEnemy(other)));

        static void Join(RoleObject role, int side)
        {
            (role.Attribute.teamId, role.Attribute.faction) = (side, side);
            role.SetUnionBaseInfo(new GuildBaseInfo { guildid = side });
        }
    }

    /// <summary>
    /// A maximum of 0 counts as full health, with a bar of 1 and no division by zero, whereas 0 of
    /// 100 is empty. Three billion is more than an int can hold, so the last row fails if the value
    /// is narrowed on the way.
    /// </summary>
    [Theory]
    [InlineData(0, 0, int.MaxValue, 1)]
    [InlineData(0, 100, 0, 0)]
    [InlineData(3_000_000_000, 6_000_000_000, 3_000_000_000, 0.5f)]
    public void Hit_points_and_their_bar(long hp, long maxHp, long kept, float bar)
    {
        RoleObject role = Announce(null, person =>
        {
            person.hp = hp;
            person.maxHp = maxHp;
        });
        Assert.Equal((kept, bar), (role.HP, role.curHpBarValue));
    }

    /// <summary>
    /// The id tells one buff on a role from another, while the kind chooses what it does, so two
    /// ids may share a kind.
    /// </summary>
    private static BasicBuff Buff(long id, int kind) =>
        BasicBuff.From(new BuffAttribute { buffId = id, modelId = kind, bufflv = 1 });
}
