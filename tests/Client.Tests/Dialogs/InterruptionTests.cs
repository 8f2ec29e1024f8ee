/*
 * Checks what survives when play is interrupted by a lost connection, a change of map or a fight.
 * The tests enter the world on a local server, open windows, and then either give the server a
 * command such as drop or raise MapEntered directly. Afterwards they compare the open windows, the
 * unfinished text, or the goods that were spent. Waits stand between cause and check because the
 * server and the loading of windows take time.
 */
using kel.core;
using Kel.Game;

namespace Kel.Tests;

public sealed class InterruptionTests : ClientTest
{
    // These ask or tell something of their own accord, and outlast what else happens on the way back.
    private static readonly UI_ID_ENUM[] Staying =
    [
        UI_ID_ENUM.UIMail, UI_ID_ENUM.UI_Social, UI_ID_ENUM.UINPCTalk, UI_ID_ENUM.UIShowGainGoods, UI_ID_ENUM.UI_Exhibition,
        UI_ID_ENUM.UIMarriagePopUp, UI_ID_ENUM.UI_FirstGame,
    ];

    private static UIManager Windows => UIManager.Instance;

    [Fact]
    public void An_outage_leaves_only_what_the_server_has_opened_and_the_windows_for_writing()
    {
        EnterWorld();
        Server.Execute("level 60");
        Seconds(2);
        UI_ID_ENUM[] outside = [UI_ID_ENUM.UILogin, UI_ID_ENUM.UILoading];
        foreach (UI_ID_ENUM id in Enum.GetValues<UI_ID_ENUM>().Union(UITemplateData.Rows.Select(static row => row.ID)).Except(outside))
        {
            // Ids without a packaged template cannot be opened, and windows that are already open
            // are left as they are.
            if (AssetLoader.HasPackage(UIManager.TemplateOf(id)) && !Windows.isActiveWindow(id)) Windows.OpenWindow(id);
        }

        RunUntil(() => !Windows.IsLoadingWindows);
        Seconds(1);
        // The question is open when the connection drops. Closing it must not count as consent,
        // which would run this callback and fail the test.
        WindowMessageTips.Confirm("?", static () => Assert.Fail("Nobody has agreed."));
        // Guards the comparison below: had few windows opened, their absence after the outage
        // would prove little.
        Assert.True(OpenWindows().Length > 60);

        Server.Execute("drop");
        Seconds(8);
        // Both sides are sorted, so the order in which the windows were opened does not matter.
        Assert.Equal(Staying.Order(), OpenWindows().Order());

        // Of the small ones, these two await words.
        foreach (UI_ID_ENUM id in Staying.Append(UI_ID_ENUM.UI_Chat_New).Append(UI_ID_ENUM.UI_ActiveCode)) Windows.CloseWindow(id);
        Frames();
        Assert.True(Windows.KeysReachWorld);
    }

    [Fact]
    public void Whoever_is_taken_away_leaves_his_windows_behind_and_whoever_comes_back_writes_on()
    {
        EnterWorld();
        Server.Execute("level 60");
        Seconds(2);
        Open<UIDungeonMain>(UI_ID_ENUM.UIDungeon);
        Server.Execute("teleport 600");
        // The map id alone is not enough: the next command has to wait until the client is in the
        // world again. A teleport leaves the dungeon window open, while entering the instance
        // closes it.
        RunUntil(() => SceneManager.Instance.CurMapModelID == 600 && DirectEntry.IsInWorld);
        Assert.True(Windows.isActiveWindow(UI_ID_ENUM.UIDungeon));
        Server.Execute("dungeon 1011");
        RunUntil(() => SceneManager.Instance.IsInInstance && DirectEntry.IsInWorld);
        Assert.False(Windows.isActiveWindow(UI_ID_ENUM.UIDungeon));

        Windows.OpenWindow(UI_ID_ENUM.UIMail);
        Server.Execute("drop");
        Seconds(8);
        Assert.True(Windows.isActiveWindow(UI_ID_ENUM.UIMail));

        // A guild's boss may be called from inside the hall, where it waits.
        MsgManager.Instance.Raise(new MapEntered(SceneManager.Instance.msgScene.instanceID));
        Assert.False(Windows.isActiveWindow(UI_ID_ENUM.UIMail));
    }

    [Fact]
    public void Whoever_is_taken_into_a_fight_finds_his_letter_and_his_line_where_he_left_them()
    {
        const string letter = "Box/Letter/Input_msg", line = "Box/Main/Chat/Sprite_input";
        EnterWorld();
        // The whisper comes from one person and the line below is addressed to another, so the
        // check of the partner also shows that the conversation chosen by the player is restored.
        Server.Get<LocalServer.WhisperFeature>().Whisper(Server.Roster.Named("闻磬")!, Server.Players[0], "在吗");
        Open<UIMail>(UI_ID_ENUM.UIMail, "闻磬").Find<TextInput>(letter).Value = "灯下见";
        Open<UISocial>(UI_ID_ENUM.UI_Social, new RelationObject { id = Server.Roster.Named("半窗月")!.Id, name = "半窗月" })
            .Find<TextInput>(line).Value = "只说给你听";
        MsgManager.Instance.Raise(new MapEntered(5));
        // True once the windows that take the keys have closed, so the texts below really come
        // from reopened windows.
        Assert.True(Windows.KeysReachWorld);

        // Opened without a recipient, the window resumes the letter. After Clear the same call
        // must give an empty one.
        Assert.Equal("灯下见", Open<UIMail>(UI_ID_ENUM.UIMail).Find<TextInput>(letter).Value);
        UISocial friends = Open<UISocial>(UI_ID_ENUM.UI_Social);
        Seconds(1);
        Assert.Equal(("半窗月", "只说给你听"), (TextOf(friends, "Box/Main/Chat/Partner/Label"), friends.Find<TextInput>(line).Value));

        // The next role is somebody else.
        Windows.Clear();
        Assert.Equal("", Open<UIMail>(UI_ID_ENUM.UIMail).Find<TextInput>(letter).Value);

        // Where nothing is written, nothing keeps him from his inbox.
        Open<UIMail>(UI_ID_ENUM.UIMail, "");
        MsgManager.Instance.Raise(new MapEntered(6));
        Assert.True(Open<UIMail>(UI_ID_ENUM.UIMail).Find("Box/Inbox").IsShown);
    }

    /// <summary>The request or its answer is lost while the button rests, and the hand goes on pressing where the button was.</summary>
    [Theory]
    [InlineData("drop", "", 0)]
    [InlineData("mute", "drop", 1)]
    public void An_outage_lets_no_press_count_twice(string before, string after, int times)
    {
        // Ids of goods whose amounts tell how often a request took effect: food is gained by the
        // purchase, a rune and a key are spent.
        const int boundGem = 1102001, food = 1410001, key = 1472002, rune = 2301001;
        EnterWorld();
        foreach (string line in (string[])["level 60", $"give {boundGem} 60", $"give {key} 3", $"give {rune} 2"]) Server.Execute(line);
        Robot.Play(
            "wait 3", "close windows", "link \"211|2\"", "wait open UI_Mall", "wait 0.5",
            $"click UI_Mall/*/GoodsItem_{food}", "click UI_Mall/*/Btn_Buy", "hover UIMessageTip/*/btn_ok");
        PressOnAndOn();
        // With drop at once, no request arrives and the count is 0. With mute the server carries
        // out the first request but its answer is lost, so the count is 1 whatever is pressed
        // later.
        Assert.Equal(times, Player.MainPlayer.GetGoodsNum(food));

        // One of the two has been excluded.
        Open<UIRuneMain>(UI_ID_ENUM.UIRune);
        Robot.Play("wait 1", "click UIRune/BtnList/Btn_Resolve", "wait 0.5", "click UIRune/*/ResolveSV/Grid/RuneItem", "hover UIRune/*/Btn_OnekeyResolve");
        PressOnAndOn();
        // The two runes become 2 with no effect and 1 with a single one. The three keys further
        // down are counted in the same way, as 3 or 2.
        Assert.Equal(2 - times, Player.MainPlayer.GetGoodsNum(rune));

        Open<UIDiscoveringTreasures>(UI_ID_ENUM.UI_DiscoveringTreasures);
        Robot.Play("wait 1", "click UIDiscoveringTreasures/*/DiscoverTreaBtn4", "wait 0.5", "hover UIDiscovering/*/discoverBtn41/DiscoverOnece");
        PressOnAndOn();
        Assert.Equal(3 - times, Player.MainPlayer.GetGoodsNum(key));

        void PressOnAndOn()
        {
            // The robot's last hover left the pointer on the button. The point is taken before the
            // outage, so the presses go on there after the window has vanished.
            Vector2 point = Input.Pointer;
            Server.Execute(before);
            for (int i = 0; i < 8; i++) Press();
            if (after != "") Server.Execute(after);
            // At 0.2 seconds each, these 40 presses cover about 8 seconds, long enough to span the
            // outage and the return.
            for (int i = 0; i < 40; i++) Press();
            Robot.Play("close windows");

            void Press()
            {
                Input.Post(InputEvent.Press(point, PointerButton.Left));
                // A frame between press and release lets the client handle them as two events in
                // time.
                Frames();
                Input.Post(InputEvent.Release(point, PointerButton.Left));
                Seconds(0.2f);
            }
        }
    }

    /// <summary>
    /// Leaves out passive windows, those that sit in a slot, and layers outside Second to Dialog,
    /// so the lists compared above hold just the windows that a player opens over the world.
    /// </summary>
    private static UI_ID_ENUM[] OpenWindows() => [.. Enum.GetValues<UI_ID_ENUM>().Where(static id =>
        Windows.GetActiveWindow(id) is { uiData: { Passive: false, IsInSlot: false, Layer: >= UILayer.Second and <= UILayer.Dialog } })];
}
