/*
 * Plays a newcomer's opening film against a local server and checks that skipping, a missing
 * piece, a reconnect, a death or a teleport still leaves a player who can go on. Begin connects,
 * lets a test alter the movie templates, enters and waits for the first step. Steps a and c are
 * films, which SkipButton ends, and b and d are fights, which KillCast ends on the server.
 * AssertHasControl judges the client after a film, and AssertInTown the end of the whole opening
 * on both sides. The tests of another film group and of the boss entrance begin with StartAt
 * instead.
 */
using Kel.Game;
using Kel.LocalServer;

namespace Kel.Tests;

public sealed class FilmTests : PlayerTest
{
    private static TimeLineManager Films => TimeLineManager.Instance;

    private static string? Step => Films.CurItem?.q_MovieName;

    /// <summary>
    /// Single throws unless exactly one player is on the server, so this cannot be read while
    /// nobody is connected.
    /// </summary>
    private LocalServer.Player OnServer => Server.Players.Single();

    /// <summary>
    /// Built anew from the server's entities on each access, without the dead, so its count falls
    /// as monsters are killed.
    /// </summary>
    private List<LocalServer.Monster> Cast =>
        [.. OnServer.Line!.Entities.OfType<LocalServer.Monster>().Where(monster => !monster.IsDead)];

    [Theory]
    [InlineData(0)]
    [InlineData(7)]
    [InlineData(14.3f)]
    [InlineData(30)]
    public void Skipping_at_any_moment_ends_as_watching_does(float watched)
    {
        Begin();
        // Film a must lead to fight b with four monsters, and film c to fight d with one.
        foreach ((string film, string fight, int monsters) in new[] { ("a", "b", 4), ("c", "d", 1) })
        {
            RunUntil(() => Step == film);
            Assert.False(WindowMain.isShow || Me.CanMoveByJoyStick || Me.HasHeadUI);
            double until = Time.Now + watched;
            // Ends at the chosen moment or when the film ends by itself, whichever comes first.
            // The limit of 40 leaves room for the longest watch of 30.
            RunUntil(() => Time.Now >= until || Step != film, seconds: 40);
            // A film that has run out has already given way to the fight, and a press now would
            // act on that later step.
            if (Step == film) Films.SkipButton();
            Seconds(1.5f);
            EndTalk();

            // The monsters are counted twice, on the server and in the client's own list, since
            // the film moves on by its own view of who is left.
            Assert.Equal((fight, monsters, monsters), (Step, Cast.Count, Films.monsterlist.Count));
            Assert.True(PlaceOnServer.DistanceXZ(TimeLineManager.StagePlace) < 0.5f && Me.Position.DistanceXZ(PlaceOnServer) < 0.5f);
            Assert.True(WindowMain.Instance!.uiBottom!.hac.IsNewPlayer);
            AssertHasControl();
            KillCast();
        }

        AssertInTown();
    }

    [Theory]
    [InlineData("director", "no film 3800x")]
    [InlineData("row", "no step 'x'")]
    public void A_film_that_cannot_go_on_is_skipped_with_one_line(string missing, string line)
    {
        // Row 1 now leads to a step x. In the case "row" no row has that name. In the case
        // "director" row 2 takes it, so the row is found and only the director 3800x is missing.
        Begin(() =>
        {
            MovieTemplateData.GetTemplate(1)!.q_NextMovieName = "x";
            if (missing == "director") MovieTemplateData.GetTemplate(2)!.q_MovieName = "x";
        });
        Films.SkipButton();

        AssertInTown();
        Assert.Single(Logged.Lines, logged => logged.Contains(line));
    }

    [Fact]
    public void A_step_whose_model_is_missing_is_skipped_with_one_line()
    {
        // The director's name is the scene's number followed by the step's name, here 3800 and a.
        Begin(() => Direct("3800a", () => new ActorClip { Model = 999_999 }));
        Seconds(1);

        Assert.Equal("b", Step);
        AssertHasControl();
        Assert.Single(Logged.Lines, logged => logged.Contains("no model 999999"));
    }

    [Fact]
    public void A_custom_trigger_advances_once_and_a_last_step_is_played()
    {
        // Row 1 leads to c instead of b, and c is made the last step. A trigger that advanced
        // twice would already have left c when the step is checked.
        Begin(() =>
        {
            Direct("3800a", () => new CustomTrigger());
            MovieTemplateData.GetTemplate(1)!.q_NextMovieName = "c";
            MovieTemplateData.GetTemplate(3)!.q_NextMovieName = "0";
        });
        Seconds(3);

        Assert.Equal("c", Step);
        Assert.True(Films.PlayStartMovie && !WindowMain.isShow && !Me.HasHeadUI);
        Films.SkipButton();
        AssertInTown();
    }

    [Fact]
    public void The_first_step_of_another_group_can_start()
    {
        StartAt(Town, 128, 60);
        // Row 4 is turned into step 1 of group 2 in the town, and its director is therefore named
        // 600d, not 3800d.
        MovieTemplate other = MovieTemplateData.GetTemplate(4)!;
        other.q_Index = 1;
        other.q_GroupID = 2;
        other.q_SceneID = Town;
        Direct("600d", () => new CamTextTL());

        Films.CheckTimeLineFilmScene(Town);
        Assert.Equal(2, Films.FilmGroupID);
    }

    [Theory]
    [InlineData("a")]
    [InlineData("b")]
    public void A_reconnect_begins_the_film_anew(string during)
    {
        Begin();
        if (during == "b") Films.SkipButton();
        Seconds(2);
        // The client still counts as in the world just after the drop, so only a changed instance
        // id proves that it has come back.
        long ferry = Maps.msgScene.instanceID;
        Server.Execute("drop");
        RunUntil(() => Maps.msgScene.instanceID != ferry && DirectEntry.IsInWorld, seconds: 40);
        Seconds(1);

        // Even a drop during fight b leads back to film a, with no monster left over from before.
        Assert.Equal(("a", 0), (Step, Cast.Count));
        Films.SkipButton();
        Seconds(1.5f);
        Assert.Equal((4, 4), (Cast.Count, Films.monsterlist.Count));
        AssertHasControl();
    }

    [Fact]
    public void A_reconnect_just_after_the_victory_leads_to_the_town()
    {
        Begin();
        foreach (string film in new[] { "a", "c" })
        {
            RunUntil(() => Step == film);
            Films.SkipButton();
            Seconds(1);
            KillCast();
        }

        Server.Execute("drop");
        AssertInTown();
    }

    [Fact]
    public void A_trigger_volume_waits_for_the_last_monster_and_a_role_clip_sets_the_health()
    {
        // The health can become 77 only through this clip, so waiting for that value shows that
        // the clip of step b has run.
        Begin(() => Direct("3800b", () => new CamRoleTL { action = CamActionID.ID_SetPlayerAttribute, PlayerHp = 77 }));
        Films.SkipButton();
        RunUntil(() => Me.HP == 77);

        // A monster is on the list in the first pass, and the volume leaves the step at b. In the
        // second it has been deleted, and a new volume moves the step to c.
        foreach (bool monsterLives in new[] { true, false })
        {
            if (monsterLives) Films.AddMonster2(1);
            else Films.DeleteMonster(1);
            // Placed on the player himself, so that he is inside it without having to walk.
            var volume = new SceneObject("Volume") { Position = Me.Position };
            volume.Add<BoxCollider>(box =>
            {
                box.Size = new Vector3(4);
                box.IsTrigger = true;
            });
            volume.Add<EnterTrigger>();
            Seconds(0.5f);
            Assert.Equal(monsterLives ? "b" : "c", Step);
        }
    }

    [Fact]
    public void The_lent_hero_is_pointed_out_once_he_has_come()
    {
        const int Boss = 380050;
        Begin();
        foreach (string film in new[] { "a", "c" })
        {
            RunUntil(() => Step == film);
            Films.SkipButton();
            Seconds(1.5f);
            EndTalk();
            // The boss that comes after film c has to stay alive for the check of its health.
            if (film == "a") KillCast();
        }

        LocalServer.Monster boss = Cast.Single();
        // Takes two thirds of the health, so 900 would fall to 300.
        Server.Get<Combat>().Hurt(OnServer, boss, boss.Hp * 2 / 3);
        WindowNoviceGuide guide = WindowNoviceGuide.Instance!;
        // Clears whatever guide is open, so that a step seen later can come only from the check of
        // the boss's health.
        guide.GuideOver();
        Films.CheckMonsterHP(Boss, 0.3f);
        Assert.Null(guide.Step);
        RunUntil(() => guide.Step is { OperatingTarget: "Item_Hero_1" });
        Assert.NotNull(HeroTemplateData.GetHeroByGroove(UIHeroBtnList.FirstGroove));
    }

    [Fact]
    public void A_death_neither_moves_the_film_on_nor_holds_it_up()
    {
        Begin();
        Films.SkipButton();
        Seconds(1);
        // Has to come before the command, so that the death can take hold.
        OnServer.IsUndying = false;
        Server.Execute("die");
        Seconds(3);
        Assert.Equal("b", Step);

        // Nothing here revives the player; he has to come back without help from the test, and
        // onto the stage.
        RunUntil(() => Me.HP > 0, seconds: 40);
        Seconds(3);
        Assert.Equal("b", Step);
        Assert.True(Me.Position.DistanceXZ(TimeLineManager.StagePlace) < 1);
        AssertHasControl();
        KillCast();
        RunUntil(() => Step == "c");
    }

    [Fact]
    public void Being_taken_away_in_the_middle_gives_the_screen_back()
    {
        Begin();
        Seconds(2);
        Server.Execute("teleport 600");
        // Leaving early counts as the end of the opening: the same three quests must be finished
        // as after playing it through.
        AssertInTown();
        Assert.True(Me.Position.DistanceXZ(PlaceOnServer) < 0.5f);
    }

    [Fact]
    public void A_boss_makes_its_entrance_once_and_gives_the_view_back()
    {
        const int Heath = 601;
        StartAt(Heath, 300, 290);
        Seconds(2);
        Assert.True(CameraDirector.Live == Orbit);

        Server.Execute("teleport 601 306 303");
        RunUntil(() => CameraDirector.Live?.Name == nameof(BossEntrance));
        Seconds(3.5f);
        AssertHasControl();

        Server.Execute("teleport 600");
        WaitForMap(Town);
        // Goes back to the very spot that set off the entrance. AssertHasControl fails if
        // BossEntrance holds the view again instead of Orbit.
        Server.Execute("teleport 601 306 303");
        WaitForMap(Heath);
        Seconds(1.5f);
        AssertHasControl();
    }

    /// <summary>
    /// Makes a director that plays a single clip. It is created before the film's map is entered,
    /// and so must survive the change of scene.
    /// </summary>
    private static void Direct(string film, Func<ClipBehaviour> clip) => new SceneObject(film)
    {
        SurvivesSceneChange = true,
    }.Add<TimelineDirector>().Timeline =
        new Timeline([new TimelineTrack("Test", TrackKind.Script, null, [new TimelineClip(0.5f, 0.2f, clip)])]);

    /// <summary>
    /// Does nothing when no talk is open, so it can be called after any film.
    /// </summary>
    private static void EndTalk() =>
        UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UI_QuestTalk)?._OnClick("touch", null);

    /// <summary>
    /// Everything a film takes must be back: main window, joystick, head display and a camera that
    /// sees the hero. The skip button, the film's animator and its text must be gone.
    /// </summary>
    private static void AssertHasControl()
    {
        Assert.True(WindowMain.isShow && Me.CanMoveByJoyStick && Me.HasHeadUI);
        Assert.True(Camera.Main!.Sees(Me.Object.Layer) && CameraDirector.Live == Orbit);
        Assert.False(UIManager.Instance.isActiveWindow(UI_ID_ENUM.UISkipFilm) || Films.curAnimator.Exists());
        Assert.False(WindowEffectCenter.Instance!.Find("FilmTextPanel").IsShown);
    }

    /// <summary>
    /// The callback runs after connecting but before entering, the last moment at which a changed
    /// template or an added director can still affect the first step.
    /// </summary>
    private void Begin(Action? prepare = null)
    {
        StartConnected();
        prepare?.Invoke();
        Server.Execute("newcomers film");
        DirectEntry.Begin("提灯");
        RunUntil(() => Step is not null && DirectEntry.IsInWorld);
    }

    /// <summary>
    /// Damage equal to the remaining health kills each one. Cast is a list of its own, so monsters
    /// may leave the line while it is walked.
    /// </summary>
    private void KillCast() => Cast.ForEach(monster => Server.Get<Combat>().Hurt(OnServer, monster, monster.Hp));

    private void AssertInTown()
    {
        WaitForMap(Town);
        Seconds(1.5f);
        AssertHasControl();
        // Sorted before the comparison, so the order in which the quests were finished does not
        // matter.
        Assert.Equal([1001001, 1001002, 1001003], OnServer.Character.FinishedQuests.Order());
        Assert.False(WindowMain.Instance!.uiBottom!.hac.IsNewPlayer);
        Assert.True(Step is null && !OnServer.Character.IsInOpening && WindowMain.Instance!.IsSubPanelActive(MainSubPanel.UITopRight));
    }
}
