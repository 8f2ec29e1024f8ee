/*
 * Checks what the client makes of mount data: which mounts count as owned, how the pages word
 * bonuses and conditions, and which ride requests go out. Tell and the setters of the shared
 * MountManger play the server, and the pages of UIMountMain are then read or clicked. The page to
 * open is chosen through defaultShowPageType, so that has to be set before the window opens.
 */
using com.proto;

namespace Kel.Tests;

public sealed class MountClientTests : HudTest
{
    private const int Fox = 10002, Lion = 10003, FirstForm = 10101;

    private static MountManger Mounts => MountManger.Instance;

    [Fact]
    public void Earlier_forms_count_as_owned_and_a_repeated_position_does_not_end_the_message()
    {
        int told = 0;
        DelegateManager.OnMountInfoMessage += () => told++;
        MsgManager.Instance.ResMountInfoMessage(new ResMountInfoMessage
        {
            MountInfomation =
            {
                Form(2, 0),
                new MountInfomation { modelID = 10001, endTime = -1 },
                new MountInfomation { modelID = Lion, endTime = 5 },
            },
            equips = { new MountEquipment { pos = 3 }, new MountEquipment { pos = 3, star = 4 }, new MountEquipment { pos = 1 } },
        });

        // In table order. Form 10102 makes 10101 owned as well, but not 10103. The end time 5
        // makes Lion a mount for a limited time, where -1 means for good.
        Assert.Equal(
            [
                MountGetState.HaveGet,
                MountGetState.NoGet,
                MountGetState.TimeLimitGet,
                MountGetState.NoGet,
                MountGetState.NoGet,
                MountGetState.HaveGet,
                MountGetState.HaveGet,
                MountGetState.NoGet,
            ],
            MountTemplateData.Rows.Select(row => Mounts.MountGetStateById(row.q_ID)));
        // Position 3 came twice: the later entry wins with its 4 stars, and the single call to the
        // listener shows that the message was worked through to its end.
        Assert.Equal((1, 3, 4), (told, Mounts.CurrentMaxStageEquipPos, Mounts.ServerMountEquipDic[3].star));
    }

    [Fact]
    public void Whoever_wins_another_mount_before_the_egg_has_hatched_can_ride_it()
    {
        GameApp.Account.SelectPlayer = new PlayerAttribute { id = Me.ID };
        Tell();
        Assert.False(DataManager.Instance.FunctionCanUse(Player.RidingFunction));
        Tell(new MountInfomation { modelID = Lion, endTime = -1 });
        Assert.True(DataManager.Instance.FunctionCanUse(Player.RidingFunction));
    }

    /// <summary>
    /// Types 424 and 420 count in hundredths of a percent: 700 reads 7%, and 700 - 550 = 150 reads
    /// +1.5. Type 400 is a plain number. Without a present value, the whole next value is shown as
    /// the gain.
    /// </summary>
    [Theory]
    [InlineData(424, 550, 700, "[863E08FF]7%[-] [009944FF](+1.5)[-]")]
    [InlineData(400, 100, 130, "[863E08FF]130[-][009944FF](+30)[-]")]
    [InlineData(420, null, 1200, "[33FF00FF](+12%)[-]")]
    public void The_next_grade_is_set_beside_this_one(int type, int? now, int next, string text) =>
        Assert.Equal(
            text,
            UIMountAdvance.TemplateValue(now is null ? null : new AddonInfo(type, now.Value), new AddonInfo(type, next), full: false));

    /// <summary>
    /// 20 now and 20 more give the 40 of the next level. The second row has no level after it, so
    /// it says that it is full and repeats 100.
    /// </summary>
    [Theory]
    [InlineData(180100, "[863E08FF]20[-] [009944FF](+20)[-]", "[863E08FF]40[-]")]
    [InlineData(180104, "[863E08FF]100[-] [009944FF](已满)[-]", "[863E08FF]100[-]")]
    public void Equipment_says_what_its_next_level_adds(int level, string now, string next)
    {
        Mounts.SetServerMountEquipData([new MountEquipment { pos = 1, modelId = level }]);
        Mounts.defaultShowPageType = MountUIType.EWUIP;
        SceneObject row = Open<UIMountMain>(UI_ID_ENUM.UIMount).Find("UI_Equip/AdditiveAttribute/Grid").Children[0];
        Assert.Equal((now, next), (row.Part<Label>("Now").Text, row.Part<Label>("Next").Text));
    }

    /// <summary>
    /// Each end is subtracted on its own: 150 - 100 = 50 and 300 - 200 = 100, which in hundredths
    /// of a percent are 0.5 and 1.
    /// </summary>
    [Fact]
    public void A_range_of_equipment_rises_by_a_range() =>
        Assert.Equal("(+0.5%-1%)", UIMountEquip.IncreaseOf(new AddonInfo(421, 100, 200), new AddonInfo(421, 150, 300)));

    [Theory]
    [InlineData("2", "[00FF4BFF]2[-]")]
    [InlineData("3", "[FF0000FF]3[-]")]
    [InlineData("20", "[00FF4BFF]3/5[-]")]
    public void A_mount_that_is_won_by_a_stage_or_a_task_says_how_near_it_is(string condition, string words)
    {
        // The player stands at stage 2, so condition 2 is met and green while 3 is red. Condition
        // 20 is not held against the stage; it shows the progress text that the server sent for
        // this mount.
        Tell(Form(2, 0));
        Mounts.SetServerOtherInfo([new MonuntOtherInfo { horseId = Lion, msg = "3/5" }]);
        Assert.Contains(
            words, UIMountCollect.GetActiveConditionString(new MountTemplate { q_ID = Lion, q_condition = condition }));
    }

    [Fact]
    public void A_mount_can_be_activated_once_its_stage_or_its_quest_is_done()
    {
        const int WatchmansMule = 10004, Shadow = 10005;
        Mounts.defaultShowPageType = MountUIType.COLLECT;
        var window = Open<UIMountMain>(UI_ID_ENUM.UIMount);
        foreach (bool isDone in (bool[])[false, true])
        {
            // The mule depends on the state in the server's other info and the shadow on the
            // stage, so each round moves both conditions together.
            Tell(Form(isDone ? 2 : 1, 0));
            Mounts.SetServerOtherInfo([new MonuntOtherInfo { horseId = WatchmansMule, state = isDone ? 1 : 0 }]);
            foreach (int mount in (int[])[WatchmansMule, Shadow])
            {
                window.Find<UIMountCollect>("UI_Collect").SetMountInfo(mount);
                // The mount stands on both sides so that a failure names it.
                Assert.Equal((mount, isDone), (mount, IsOffered(window, "UI_Collect/Activation/Btn_active")));
            }
        }
    }

    [Fact]
    public void A_new_stage_is_celebrated_but_not_that_of_the_next_character()
    {
        Tell(Form(1, 10));
        var window = Open<UIMountMain>(UI_ID_ENUM.UIMount);
        // With another id, the step from stage 1 to 2 is not this character's achievement. The
        // step from 2 to 3 below happens under the same id and is celebrated.
        Me.ID++;
        Tell(Form(2, 10));
        Seconds(0.5f);
        Assert.False(Ui.isActiveWindow(UI_ID_ENUM.UI_Exhibition));
        Assert.Equal(
            (true, true),
            (Shows(window, "UI_Advance/StarInfo/CantUpLabel"), window.Find<Widget>("UI_Advance/Advance/Btn_UpStar").Grey));

        // Ten stars at stage 2 only grey the star button out; at stage 3 there is nothing left to
        // reach, so a tip takes its place.
        Tell(Form(3, 10));
        Assert.Equal((true, false), (Shows(window, "UI_Advance/Advance/FullTip"), Shows(window, "UI_Advance/Advance/Btn_UpStar")));
        RunUntil(() => Ui.isActiveWindow(UI_ID_ENUM.UI_Exhibition));
    }

    [Fact]
    public void A_timed_mount_that_runs_out_on_the_page_gives_way_to_the_advanced_one()
    {
        // The mount expires after 1.5 s, well within the 3.5 s that run below. It is ridden and
        // selected at once, so both have to fall back.
        Tell(Form(1, 0), new MountInfomation { modelID = Lion, endTime = GameApp.ServerTime + 1500 });
        Me.DefaultMountId = Lion;
        Mounts.CurrentSelectMountID = Lion;
        Mounts.defaultShowPageType = MountUIType.COLLECT;
        var window = Open<UIMountMain>(UI_ID_ENUM.UIMount);
        Assert.True(Shows(window, "UI_Collect/MountInfo/SelectBox"));

        Seconds(3.5f);
        Assert.False(Shows(window, "UI_Collect/MountInfo/SelectBox"));
        Assert.Equal((FirstForm, 3), Sent<ReqRideMountMessage>().Select(request => (request.MountID, request.UsedType)).Single());
        window.Close();
        // A null delegate proves that closing the window took its handler off; a handler left
        // behind would still be called for a closed page.
        Assert.Null(DelegateManager.OnMountInfoMessage);
    }

    [Fact]
    public void Another_mount_can_be_chosen_as_soon_as_the_last_choice_is_seen()
    {
        Tell(Form(1, 0), new MountInfomation { modelID = Lion, endTime = -1 }, new MountInfomation { modelID = Fox, endTime = -1 });
        Mounts.defaultShowPageType = MountUIType.COLLECT;
        var page = Open<UIMountMain>(UI_ID_ENUM.UIMount).Find<UIMountCollect>("UI_Collect");
        foreach (int mount in (int[])[Lion, Fox])
        {
            page.SetMountInfo(mount);
            Click(page, "MountInfo/SelectBox");
            // The test plays the server's part: the choice arrives as the new default mount, and
            // the page needs some frames to see it before it takes the next click.
            Me.DefaultMountId = mount;
            Seconds(0.5f);
        }

        Assert.Equal([Lion, Fox], Sent<ReqRideMountMessage>().Select(request => request.MountID));
    }

    /// <summary>
    /// Forms have consecutive ids, so stage 1 is 10101 and stage 3 is 10103.
    /// </summary>
    private static MountInfomation Form(int stage, int star) =>
        new() { modelID = FirstForm + stage - 1, stage = stage, star = star, endTime = -1 };

    /// <summary>
    /// Hands the list to the handler that takes the server's message. Without arguments the player
    /// is told of no mount at all.
    /// </summary>
    private static void Tell(params MountInfomation[] mounts)
    {
        var message = new ResMountInfoMessage();
        message.MountInfomation.AddRange(mounts);
        MsgManager.Instance.ResMountInfoMessage(message);
    }
}
