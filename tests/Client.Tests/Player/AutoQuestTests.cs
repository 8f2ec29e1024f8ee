/*
 * Sends the player after quests automatically and checks what the client does on the way. A test
 * places the player with StartAt, then starts a quest either through Pursue, which builds one that
 * only the client knows, or through the server's quest command and QuestManager. From then on,
 * RunUntil lets client and local server run until the AutoStory task has left the player's task
 * container or some state in between is reached. Between these waits the tests edit the server's
 * own objects, so the order of edits and waits decides what each test proves.
 */
using com.proto;
using kel.core;
using Kel.LocalServer;

namespace Kel.Tests;

public sealed class AutoQuestTests : PlayerTest
{
    private const int Gnat = 60101;
    private const int Owl = 60102;
    private const int Hermit = 60160;
    private const int Herbs = 1001007;

    private static AITaskContainer Tasks => Me.AiTaskContainer;

    /// <summary>
    /// The ! hides a lookup that can come back null, so read this only after a quest has been
    /// started.
    /// </summary>
    private static TaskStory Story => Tasks.GetTask<TaskStory>(AITaskType.AutoStory)!;

    /// <summary>
    /// Null while nothing is selected, which the test of the missing NPC relies on.
    /// </summary>
    private static int? SelectedModel => UIManager.Instance.SelectObject?.Attribute.modelId;

    /// <summary>
    /// The target map is fixed to Heath, so a test that starts in Town gets a journey across maps.
    /// </summary>
    private static Quest Pursue(int target, float x, float z)
    {
        var quest = new Quest
        {
            modelID = 2999001,
            targetID = target,
            targetMapID = Heath,
            destination = new Vector3(x, 0, z),
            mQuestState = EQuestState.Doing,
        };
        QuestManager.Instance.SetCurQestAndAutoAI(quest);
        return quest;
    }

    [Fact]
    public void A_talk_on_another_map_takes_one_transfer_and_ends_at_the_npc()
    {
        StartAt(Town, 128, 70);
        int entries = 0;
        // Registered after StartAt has waited for its map, so only entries made by the journey
        // itself count.
        NetManager.On<ResEnterMapMessage>(_ => entries++);
        Pursue(Hermit, 204, 172);

        RunUntil(() => !Tasks.ContainsAiTask(AITaskType.AutoStory), seconds: 60);
        Assert.Equal((1, Hermit, false, 0), (entries, SelectedModel, Me.IsOnHook, Corrections));
        // The lower bound matters too: the player stops beside the NPC, not on top of it.
        Assert.InRange(Me.Position.DistanceXZ(new Vector3(204, 0, 172)), 0.5f, 2);
    }

    [Fact]
    public void A_hunt_passes_over_nearer_monsters_goes_on_through_updates_and_ends_with_the_quest()
    {
        StartAt(Heath, 192, 100);
        Server.Execute("level 20");
        Server.Execute($"spawn {Owl} 6");
        Server.Execute($"spawn {Gnat}");
        Seconds(1);
        Me.SetAutoFight(AutoState.Fight);
        Quest quest = Pursue(Gnat, 170, 58);
        // Starting the quest has to switch off the automatic fight that was turned on just before.
        Assert.False(Me.IsAutoFight);

        RunUntil(() => Story.CurAIType == AIType.UseSkill && Me.IsCasting, seconds: 10);
        // An update in the middle of a cast must not restart the story, so its step is compared
        // without a frame in between.
        Tasks.OnQuestUpdate(quest);
        Assert.Equal(AIType.UseSkill, Story.CurAIType);
        // The selected Gnat must stand more than 12 units from the start, so one picked close to
        // the starting point does not count. The quest's destination is about 47 units away.
        RunUntil(
            () => SelectedModel == Gnat && UIManager.Instance.SelectObject!.Position.DistanceXZ(new Vector3(192, 0, 100)) > 12,
            seconds: 30);

        quest.FinishTaskRecord();
        RunUntil(() => !Tasks.ContainsAiTask(AITaskType.AutoStory), seconds: 20);
    }

    [Fact]
    public void Whoever_arrives_before_the_npc_is_announced_waits_for_it()
    {
        StartAt(Heath, 204, 160);
        // Single throws unless exactly one Hermit stands on the first line of the map.
        Kel.LocalServer.Monster hermit = Server.Get<WorldFeature>().FindMap(Heath)!.Lines[0].Entities
            .OfType<Kel.LocalServer.Monster>().Single(npc => npc.ModelId == Hermit);
        MapLine line = hermit.Line!;
        // The NPC leaves the server's line before the quest begins, and the second that follows
        // lets the client hear of it.
        line.Remove(hermit);
        Seconds(1);
        Pursue(Hermit, 204, 170);
        Assert.True(Me.IsOnHook);
        Seconds(4);
        // The walk of 10 units is over by now: nothing is selected, and the player no longer
        // counts as being on the way.
        Assert.Equal((null, false), (SelectedModel, Me.IsOnHook));

        line.Add(hermit);
        RunUntil(() => !Tasks.ContainsAiTask(AITaskType.AutoStory), seconds: 5);
        Assert.Equal(Hermit, SelectedModel);
    }

    [Theory]
    [InlineData("mute")] // the connection has died, and nobody has noticed
    [InlineData("drop 4")]
    public void Whoever_arrives_during_an_outage_asks_the_npc_again_afterwards(string trouble)
    {
        StartAt(Town, 121, 118);
        Server.Execute("level 30");
        Server.Execute("quest 1001027");
        Seconds(3);
        QuestManager.Instance.Pursue(QuestManager.Instance.GetQuestByModelID(1001027)!);
        Assert.True(Tasks.ContainsAiTask(AITaskType.AutoStory));

        Server.Execute(trouble);
        // The task ends on arrival, even though the server cannot answer at that moment.
        RunUntil(() => !Tasks.ContainsAiTask(AITaskType.AutoStory), seconds: 10);
        Seconds(1);
        // A mute connection still looks open, so it is dropped here to make the client connect
        // again. The other case has already lost its connection.
        if (trouble == "mute") Server.Execute("drop");
        RunUntil(IsTalking, seconds: 20);

        // So is an answer to the NPC that nobody has heard.
        Seconds(2);
        // The connection goes first and the click follows, so the answer is given during the
        // outage.
        Server.Execute("drop 3");
        Seconds(0.5f);
        UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UI_QuestTalk)!._OnClick("touch", null);
        // The click closes the window without waiting for the server. It has to open again once
        // the connection is back.
        Assert.False(IsTalking());
        RunUntil(IsTalking, seconds: 20);

        static bool IsTalking() => UIManager.Instance.isActiveWindow(UI_ID_ENUM.UI_QuestTalk);
    }

    [Fact]
    public void A_catch_fights_until_something_can_be_caught_and_then_offers_it()
    {
        StartAt(Heath, 192, 100);
        Server.Execute($"spawn {Gnat}");
        Seconds(1);
        Quest quest = Pursue(Gnat, 192, 100);
        // Pursue has already started the quest without this objective, so everything is stopped
        // and the same quest started again with the record in place.
        var objective = new TaskCondition { type = (int)StoryType.Quest_CatchMonster, wayKey = Gnat };
        quest.questRecord = new QuestRecord([objective], objective);
        Tasks.StopAllAI();
        QuestManager.Instance.SetCurQestAndAutoAI(quest);
        RunUntil(() => Story.CurAIType == AIType.UseSkill, seconds: 10);
        Assert.Equal(Gnat, Story.GetAIBase<AIUseSkill>(AIType.UseSkill)!.ModelID);

        // One entry in this list turns the story from fighting to offering the catch, and the task
        // is gone by the time the window is open.
        Global.Instance.CatchTargetId.Add(7);
        RunUntil(() => UIManager.Instance.isActiveWindow(UI_ID_ENUM.UIQuestDealShow), seconds: 10);
        Assert.False(Tasks.ContainsAiTask(AITaskType.AutoStory));
    }

    /// <summary>
    /// Returns the server's own record of the quest, so a test that waits for its State to become
    /// Done knows that the server has counted the gathering.
    /// </summary>
    private HeldQuest StartAmongHerbs()
    {
        StartAt(Heath, 206, 34);
        Server.Execute("level 20");
        Server.Execute($"quest {Herbs}");
        HeldQuest held = Server.Players[0].Character.Quests.Find(static quest => quest.Id == Herbs)!;
        held.State = QuestState.Doing;
        Server.Execute("objective 4 1270002");
        return held;
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_is_struck_while_gathering_fights_back_by_himself_or_stands_free_at_once(bool isAutomatic)
    {
        HeldQuest held = StartAmongHerbs();
        LocalServer.Player me = Server.Players[0];
        Seconds(1);
        // The same gathering begins either as part of an automatic quest or by a click on the
        // nearest plant. Only the first may lead to fighting back unasked.
        if (isAutomatic) QuestManager.Instance.Pursue(QuestManager.Instance.GetQuestByModelID(Herbs)!);
        else GameObjectManager.Instance.GetNearMapObject<Gather>()!.OnClick();
        RunUntil(static () => Me.IsInBehaviourType(BehaviourType.Gather), seconds: 20);

        Server.Execute($"spawn {Gnat} 3");
        // The distance limit leaves out Gnats that stand elsewhere on the map and would not come
        // to the fight.
        Kel.LocalServer.Monster[] gnats =
            [.. me.Line!.Entities.OfType<Kel.LocalServer.Monster>().Where(gnat => gnat.ModelId == Gnat && gnat.Position.FlatDistanceTo(me.Position) < 12)];
        // A little hatred on the server is enough to set them on the player.
        foreach (Kel.LocalServer.Monster gnat in gnats) gnat.Hatred[me] = 1;
        RunUntil(static () => !Me.IsInBehaviourType(BehaviourType.Gather), seconds: 10);
        if (isAutomatic)
        {
            // The quest must be taken up again after the fight, since it can only be done by more
            // gathering.
            RunUntil(() => held.State == QuestState.Done, seconds: 60);
            Assert.All(gnats, static gnat => Assert.True(gnat.IsDead));
        }
        else
        {
            // Checked without a further wait: as soon as gathering breaks off, the bar is gone and
            // the player can move.
            Assert.Equal((false, true), (UIMyProgressBar.Instance!.IsLoading, Me.CanMove()));
        }
    }

    [Theory]
    [InlineData(PkMode.All, false)] // who only fights nearby
    [InlineData(PkMode.Peace, true)] // who has struck him, but is spared
    public void Whoever_gathers_leaves_a_passer_by_alone(PkMode mode, bool hasStruck)
    {
        HeldQuest held = StartAmongHerbs();
        LocalServer.Player me = Server.Players[0];
        Server.Execute("bots");
        new ReqChangePKStateMessage { pkState = (int)mode }.Send();
        Seconds(1);

        Bot passerBy = me.Line!.Entities.OfType<Bot>().MinBy(bot => bot.Position.FlatDistanceTo(me.Position))!;
        Server.Execute($"spawn {Gnat}");
        Kel.LocalServer.Monster gnat = me.Line.Entities.OfType<Kel.LocalServer.Monster>()
            .Where(static monster => monster.ModelId == Gnat).MinBy(monster => monster.Position.FlatDistanceTo(me.Position))!;
        // The Gnat is set on the bot, so there is a fight close by in which the player has no
        // part.
        gnat.Hatred[passerBy] = 1;
        QuestManager.Instance.Pursue(QuestManager.Instance.GetQuestByModelID(Herbs)!);
        // The condition also acts. At each check it renews the blow and both engagements, so that
        // they cannot lapse while the player gathers.
        RunUntil(
            () =>
            {
                if (hasStruck) Me.StruckBy = GameObjectManager.Instance.FindMapObject<AnimalObject>(passerBy.Id);
                Server.Get<Combat>().Engage(me);
                Server.Get<Combat>().Engage(passerBy);
                // A cast ends the wait as well, so an unwanted attack fails at the assertion below
                // instead of using up the 60 seconds.
                return held.State == QuestState.Done || Me.IsCasting;
            },
            seconds: 60);
        Assert.Equal(QuestState.Done, held.State);
    }

    [Fact]
    public void A_mirror_instance_holds_everything_until_the_target_is_there()
    {
        StartAt(Heath, 192, 100);
        Seconds(0.5f);
        // Only the client's map type is changed, and before the quest starts, because the target
        // is missing from the outset.
        Maps.CurMapType = (int)MapType.MirrorInstance;
        Pursue(380001, 192, 110);
        Seconds(1);
        // Everything is paused, and the player has not set out although the target's place is only
        // 10 units away.
        Assert.Equal((true, false, false), (Tasks.Pause, Me.IsUnderWay, Me.IsOnHook));

        Server.Execute("spawn 380001");
        // A cast proves that the arrival of the target has lifted the pause.
        RunUntil(() => Me.IsCasting, seconds: 5);
    }
}
