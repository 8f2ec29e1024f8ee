/*
 * Plays skills, stuns, deaths and revives through key presses and server commands, and compares
 * the client's state with what the server reports. The constructor places the player on the map
 * and records his casts from the server's messages, so the tests wait on confirmed casts and not
 * on key presses. Time passes only where a test runs frames, seconds or RunUntil, which makes the
 * order of commands and waits part of each scenario.
 */
using com.proto;
using kel.core;
using Kel.Game;

namespace Kel.Tests;

/// <summary>The swordsman on the heath's road, against the real server.</summary>
public sealed class CastingTests : PlayerTest
{
    /// <summary>
    /// The first of four consecutive numbers that form the attack chain, Attack to Attack + 3.
    /// </summary>
    private const int Attack = 10001;
    private const int Dash = 10101;
    private const int Whirl = 10201;
    private const int Dodge = 10601;

    /// <summary>
    /// Skill numbers of the player's own casts, in the order in which the server announces them.
    /// Those of other casters are filtered out.
    /// </summary>
    private readonly List<int> _casts = [];

    public CastingTests()
    {
        StartAt(Heath, 192, 26);
        NetManager.On<ResBeginSkillMessage>(
            message => _casts.AddRange(message.skillInfo.Where(cast => cast.CasterID == Me.ID).Select(cast => cast.SkillID)));
    }

    private static bool ShowsDeath => UIManager.Instance.isActiveWindow(UI_ID_ENUM.UIDeath);

    [Fact]
    public void A_key_is_answered_at_once_the_number_comes_with_the_blow_and_holding_goes_through_the_chain()
    {
        AnimalObject owl = Spawn(60102);
        Hold(Key.F);
        RunUntil(() => _casts.Count == 1);
        Assert.True(Me.IsCasting);

        // A second press may cross the answer to the first, also that of another skill.
        MsgManager.Instance.ResCanUserSkillMessage(new ResCanUserSkillMessage { skillID = Attack, type = 1 });
        MsgManager.Instance.ResCanUserSkillMessage(new ResCanUserSkillMessage { skillID = Dash, type = 0 });
        Assert.True(Me.IsCasting);
        Assert.Empty(UINormalTips.Instance!.Shown);

        // The second swing starts in range: the request leaves with the press, and the next frame has the answer.
        LetGo(Key.F);
        Seconds(1);
        long before = owl.HP;
        Hold(Key.F);
        Frames(2);
        Assert.True(Me.IsCasting);

        // The blow falls after 0.3 s, and the server deals it in the last tick before that.
        double swung = Time.Now;
        RunUntil(() => owl.HP < before);
        Assert.InRange(Time.Now - swung, 0.18, 0.32);
        Assert.True(owl.HudHead!.Object.FindBelow("HUDText")!.Get<HUDText>()!.isVisible);

        // The key has been down since the second press, so casts two to five come without another
        // one. The fifth is Attack again because the chain has four steps.
        RunUntil(() => _casts.Count == 5);
        Assert.Equal([Attack, Attack + 1, Attack + 2, Attack + 3, Attack], _casts);
        Assert.Equal(0, Corrections);
    }

    [Fact]
    public void The_first_blow_from_the_saddle_is_seen()
    {
        Robot.Play("unlock 222");
        Server.Execute("mount 10001");
        Spawn(60102);
        UIManager.Instance.CloseFeatureWindows(static _ => true);
        Me.SetMountOn(true, tip: true);
        Seconds(1);
        Assert.True(Me.IsRide);

        Hold(Key.F);
        RunUntil(() => _casts.Count == 1);
        Frames(3);
        // The cast must take the player off the mount and show the first attack action within
        // three frames of the server's announcement.
        Assert.True(Me is { IsRide: false, IsCasting: true } && Me.CurStatusBase!.Shows(ActionID.ATK_1));
    }

    [Fact]
    public void A_key_during_a_swing_waits_for_its_end_and_none_counts_while_one_types()
    {
        Robot.Play("unlock 101");
        Spawn(60102);
        // While text is being entered the keys belong to the text, so the tap on F must yield no
        // cast for a whole second.
        Input.BeginText(default, 20);
        Tap(Key.F);
        Seconds(1);
        Assert.Empty(_casts);

        Input.EndText();
        Tap(Key.F);
        RunUntil(() => Me.IsCasting);
        // Both keys fall into the same swing, yet only one further skill comes out: a single press
        // is kept, and Whirl follows Attack.
        Tap(Key.D2);
        Tap(Key.D3);
        Seconds(2);
        Assert.Equal([Attack, Whirl], _casts);
    }

    [Fact]
    public void Dash_and_dodge_end_where_the_server_has_the_player_and_a_whirl_needs_nobody()
    {
        Robot.Play("unlock 101", "unlock 237");
        // Narrows the search for enemies. With nobody near, the attack finds no target and returns
        // false, while the whirl starts all the same.
        Me.SetHotKey(HotKetType.AutoFightDis, 1);
        Assert.False(Me.UseSkill(Me.GetLearnedSkill(Attack)));
        Assert.True(Me.UseSkill(Me.GetLearnedSkill(Whirl)));
        Seconds(1.5f);

        AnimalObject owl = Spawn(60102);
        // Mirrors the owl's place through the player's: with the player at 10 and the owl at 13
        // the point is 7, so he turns his back to the owl before he dodges.
        Me.LookAt(2 * Me.Position - owl.Position);
        Vector3 start = Me.Position;
        Assert.True(Me.UseSkill(Me.GetLearnedSkill(Dodge)));
        Frames(3);
        // The logical position is at the end of the dodge almost at once, while the model follows.
        // After three frames it has covered less than half the way.
        Assert.True(
            Me.MainModel!.Position.DistanceXZ(start) < Me.Position.DistanceXZ(start) / 2, "The body takes its time.");
        Seconds(1);
        Assert.InRange(Me.Position.DistanceXZ(start), 6.5f, 7.1f);

        Assert.True(Me.UseSkill(Me.GetLearnedSkill(Dash)));
        Seconds(3);
        Assert.Equal([Whirl, Dodge, Dash], _casts);
        Assert.True(owl.HP < owl.MaxHP);
        // Two distances are checked: the client's position against the server's, and the visible
        // body against the client's position once all movement has ended.
        Assert.True(Me.Position.DistanceXZ(PlaceOnServer) < 0.1f && Me.Position.DistanceXZ(Me.MainModel.Position) < 0.01f);
        Assert.Equal(0, Corrections);
    }

    [Fact]
    public void A_chain_that_goes_by_itself_runs_to_its_end_and_an_item_is_used_on_the_target_of_its_skill()
    {
        // No row of the tables does either yet.
        SkillTemplate[] steps = [.. Enumerable.Range(Attack, 4).Select(id => Me.GetLearnedSkill(id)!)];
        GoodsTemplate potion = Me.PrimerGoods!.GoodsBaseInfo!;
        // The templates are altered in place, so the old values are kept here and put back in the
        // finally block, also when an assertion fails.
        int[] stiffness = [.. steps.Select(step => step.q_stiff)];
        int subType = potion.s_subType;
        string skill = potion.q_skill_id;
        try
        {
            foreach (SkillTemplate step in steps)
            {
                step.q_skillclassify = 2;
                // The stiffness outlasts the cooldown by 100, so a step is ready again before its
                // own swing ends.
                step.q_stiff = step.q_cd + 100;
            }

            potion.s_subType = 213;
            potion.q_skill_id = $"{Attack}_1";
            Server.Execute("hurt 30");
            Spawn(60102);
            Tap(Key.Q);
            Seconds(7);
            // One tap on the item's key must bring all four steps. A fifth entry would mean that
            // the chain had started over.
            Assert.Equal([Attack, Attack + 1, Attack + 2, Attack + 3], _casts);
            Assert.Equal(9, Me.GetGoodsNum(potion.q_id));
        }
        finally
        {
            foreach ((SkillTemplate step, int stiff) in steps.Zip(stiffness))
            {
                step.q_skillclassify = 1;
                step.q_stiff = stiff;
            }

            potion.s_subType = subType;
            potion.q_skill_id = skill;
        }
    }

    [Fact]
    public void A_reconnect_leaves_no_stun_or_grudge_that_has_ended_and_no_side_beyond_its_map()
    {
        LocalServer.Player role = Server.Get<LocalServer.RoleFeature>().Players.Single();
        role.Side = 1;
        // The grudge and the stun are both short enough to run out while the connection is down,
        // so neither may be found after the return.
        GameObjectManager.Instance.SetHatredList(1, id: 99);
        Server.Execute("buff 10401 2");
        Seconds(0.2f);
        Assert.False(Me.CanMove());

        Server.Execute("drop 4");
        Seconds(9);
        WaitForMap(Heath);
        Assert.True(Me.CanMove());
        Assert.False(GameObjectManager.Instance.IsHatredTarget(99));
        Assert.Equal(1, Me.FightGroup);

        // Only the server's value changes here. The client still holds side 1 and must take over 0
        // with the change of map.
        role.Side = 0;
        Server.Execute($"teleport {Town}");
        WaitForMap(Town);
        Seconds(0.5f);
        Assert.Equal(0, Me.FightGroup);
    }

    [Fact]
    public void A_stun_holds_the_player_and_lets_go_again()
    {
        Spawn(60102);
        Server.Execute("buff 10401 1");
        Seconds(0.2f);
        Vector3 place = Me.Position;
        Tap(Key.F);
        // S stays down beyond the end of the stun, so the later change of place shows that walking
        // resumes without a new press.
        Hold(Key.S);
        Seconds(0.5f);
        Assert.Empty(_casts);
        Assert.Equal(place, Me.Position);
        Assert.True(Me.CurStatusBase!.Shows(ActionID.DIZZINESS));

        Seconds(1);
        LetGo(Key.S);
        Assert.NotEqual(place, Me.Position);
        Frames(2);
        Tap(Key.F);
        RunUntil(() => _casts.Count == 1);
    }

    [Fact]
    public void A_peaceful_player_strikes_back_at_an_attacker_and_the_just_pass_the_blameless_by()
    {
        Server.Execute($"teleport {Heath} 192 60");
        Seconds(2);
        using LocalServer.HeadlessClient rogue = Watcher();
        // Waits until the other player is known and has a body, so that FindTarget passes him over
        // because of the mode and not because he is absent.
        RunUntil(() => GameObjectManager.Instance.GetRoleObject(rogue.RoleId) is { MainModel: not null });
        RoleObject other = GameObjectManager.Instance.GetRoleObject(rogue.RoleId)!;
        foreach (PkStateType mode in new[] { PkStateType.GOOD_EVIL, PkStateType.PEACE })
        {
            MsgManager.Instance.SendPKModel((int)mode);
            RunUntil(() => Me.PkStateType == mode);
            Assert.False(Me.FindTarget() is RoleObject);
        }

        // The player is still in PEACE, the last mode of the loop. Being hit is what makes the
        // rogue a target for the held key.
        rogue.Send(new ReqChangePKStateMessage { pkState = (int)PkStateType.ALL });
        rogue.Send(new ReqUseSkillMessage { SkillID = Attack, targetId = Me.ID });
        RunUntil(() => Me.HP < Me.MaxHP);
        Frames(2);
        Hold(Key.F);
        RunUntil(() => other.HP == 0, seconds: 20);
        Assert.Equal(Me.ID, rogue.Take<ResPersonDieMessage>().Single().dieInfo[0].killer);
    }

    [Fact]
    public void A_refused_cast_leaves_the_dead_lying_and_a_refused_revive_leaves_the_window_open()
    {
        Server.Execute("die");
        RunUntil(() => ShowsDeath);
        // Sends the request directly, past UseSkill, so that the server's refusal reaches a player
        // who is already dead.
        new ReqUseSkillMessage { SkillID = Whirl }.Send();
        Me.SetAutoFight(AutoState.Off);
        Window death = UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UIDeath)!;
        // The same button succeeds further down, after ten of item 1101001 have been given. Here
        // the revive is refused and the window must stay.
        death._OnClick("", death.Find("BtnPanel/Sprite_btnList/Button3"));
        Seconds(2);
        Assert.True(ShowsDeath && Me.IsInBehaviourType(BehaviourType.Dead));

        Click(death, "BtnPanel/Sprite_btnList/Button1");
        RunUntil(() => !ShowsDeath);
        Assert.True(Me.HP == Me.MaxHP && Me.CanMove() && Me.CanUseSkill());

        // Just as many bound gems as it costs are enough to rise on the spot.
        Server.Execute("give 1101001 10");
        Server.Execute("die");
        RunUntil(() => ShowsDeath);
        Click(death, "BtnPanel/Sprite_btnList/Button3");
        RunUntil(() => !ShowsDeath);
    }

    [Fact]
    public void The_automatic_revive_spends_an_item_after_two_seconds()
    {
        Me.SetHotKey(HotKetType.FightautoDiscover, 1);
        Server.Execute("give 1260001 1");
        Server.Execute("die");
        // 1.9 seconds and, below, 2.2 seconds enclose the delay of two. The item count of 0 then
        // shows that the revive was paid for with the item.
        Seconds(1.9f);
        Assert.True(ShowsDeath && !UIManager.Instance.KeysReachWorld);

        Seconds(0.3f);
        Assert.True(!ShowsDeath && Me.IsAlive && Me.GetGoodsNum(1260001) == 0);
    }

    [Theory]
    [InlineData("die", "teleport 600")]
    [InlineData("teleport 600", "die")]
    [InlineData("die", "drop")]
    public void A_death_that_crosses_a_change_of_map_or_a_reconnect_leaves_nothing_behind(string first, string second)
    {
        Server.Execute(first);
        // Two frames are too few for the first command to play out, so the second one arrives in
        // the middle of it.
        Frames(2);
        Server.Execute(second);
        Seconds(5);
        RunUntil(() => DirectEntry.IsInWorld && Me.IsAlive && !ShowsDeath, seconds: 35);
        Seconds(1.5f);

        Vector3 place = Me.Position;
        Hold(Key.W);
        Seconds(0.5f);
        Assert.True(Me.Position.DistanceXZ(place) > 1 && Me.CanUseSkill());
    }

    /// <summary>
    /// Runs one frame with the key down and one after its release, so that both changes are seen
    /// and two taps in a row stay separate.
    /// </summary>
    private static void Tap(Key key)
    {
        Hold(key);
        Frames();
        LetGo(key);
        Frames();
    }

    /// <summary>
    /// Lets the server create the monster and waits 1.5 seconds for it to reach the client. The
    /// nearest one of that row is returned, so an older one standing closer would be taken instead.
    /// </summary>
    private AnimalObject Spawn(int row)
    {
        Server.Execute($"spawn {row}");
        Seconds(1.5f);
        return GameObjectManager.Instance.GetNearMapObject<MonsterObject>(monster => monster.Attribute.modelId == row)!;
    }
}
