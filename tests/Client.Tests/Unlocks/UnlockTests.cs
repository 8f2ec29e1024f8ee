/*
 * Triggers the unlocking of functions by level, quest and realm and checks what is announced,
 * stored and shown. The constructor installs a small limit table and listens for the end of
 * announcements, which has to happen before a test calls CheckFunction. Ids go into the selected
 * player's functionValue only when their announcement has ended or was closed, so the tests move
 * time on by hand between a trigger and its check.
 */
namespace Kel.Tests;

public sealed class UnlockTests : CommonTest
{
    private readonly List<int> _announced = [];

    public UnlockTests()
    {
        // Rows 1 to 3 open at levels 10, 20 and 40 and row 4 with quest 77. Rows 5 and 6 both want
        // realm 3, so that a test can tell one realm step from two.
        UseTable<FunctionLimitTemplate>("functionID,Type,UseLevel,NeedQuestID,RealmLv,ShowType,Order,BtnName,opentype,DetalTipID,TipID",
            "1,1,10,0,0,1,1,Bar/Btn,0,0,700533", "2,1,20,0,0,4,2,Teaser,2,0,0", "3,1,40,0,0,0,0,,0,0,0", "4,2,0,77,0,0,0,,0,0,0",
            "5,7,0,0,3,0,0,,0,0,0", "6,7,0,0,3,0,0,,0,0,0");
        DelegateManager.NewFunctionEnd += _announced.Add;
    }

    /// <summary>
    /// Read through SelectPlayer on every call, so that after a change of character it gives the
    /// new one's list.
    /// </summary>
    private static List<int> Unlocked => GameApp.Account.SelectPlayer!.functionValue;

    [Fact]
    public void Each_function_is_announced_once_however_often_it_is_triggered()
    {
        for (int i = 0; i < 12; i++)
        {
            Shared.CheckFunction(NewFunType.LEVEL, 35);
            Seconds(0.3f);
            // Five triggers and 1.5 seconds in, the first announcement is still running and
            // nothing may be stored yet.
            if (i == 4) Assert.Empty(Unlocked);
        }

        Seconds(8);
        Assert.Equal([1, 2], _announced);
        Assert.Equal([1, 2], Unlocked);
        Assert.Equal(2, GameApp.Account.SelectPlayer!.functionId);
        Assert.False(UIManager.Instance.isActiveWindow(UI_ID_ENUM.UINewFunction));
    }

    [Fact]
    public void Quests_and_realms_unlock_only_their_own_functions()
    {
        Shared.CheckFunction(NewFunType.FINISHQUESTMAIN, 77);
        Shared.CheckFunction(NewFunType.REALM, 3);
        Seconds(1);
        Assert.Empty(Unlocked);

        // Without this flag the same realm trigger opened nothing above. With it, two triggers
        // still open 5 alone and leave 6 locked. Id 999 has no row and counts as usable.
        HolyManager.Instance.bRealmLevelUp = true;
        Shared.CheckFunction(NewFunType.ANDQUESTMAIN, 77);
        Shared.CheckFunction(NewFunType.REALM, 3);
        Shared.CheckFunction(NewFunType.REALM, 3);
        Seconds(1);
        Assert.Equal([4, 5], Unlocked);
        Assert.Equal([true, false, true], new[] { 4, 6, 999 }.Select(Shared.FunctionCanUse));
    }

    [Fact]
    public void Buttons_follow_their_functions()
    {
        SceneObject layer = UIManager.Instance.GetLayerRoot(UILayer.Second);
        SceneObject[] buttons = [new("Btn", new SceneObject("Bar", layer)), new("Btn", layer), new("Teaser", layer)];
        UIEventSend teaser = buttons[2].Add<UIEventSend>();

        Shared.CheckFunction(NewFunType.LEVEL, 0);
        Assert.False(teaser.isOpen);
        // The hidden button is the one at the full path Bar/Btn; its namesake directly under the
        // layer stays. The teaser of row 2 is shown while locked, but is not open.
        Assert.Equal([false, true, true], buttons.Select(button => button.IsShown));

        Shared.SendFunctionValues(1);
        Shared.SendFunctionValues(2);
        Assert.True(buttons[0].IsShown && teaser.isOpen);
    }

    [Fact]
    public void A_locked_function_tells_why_only_when_asked_to()
    {
        Assert.False(Shared.FunctionCanUse(1) || Shared._FunctionCanUse(1, haveTip: true));
        Seconds(0.5f);
        Assert.Equal(["到期"], UINormalTips.Instance!.Shown);
    }

    [Fact]
    public void An_announcement_that_is_closed_early_still_unlocks()
    {
        Shared.CheckFunction(NewFunType.LEVEL, 35);
        Seconds(1);
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UINewFunction);
        Frames(2);
        Assert.Equal([1, 2], Unlocked);
    }

    [Fact]
    public void Nothing_of_a_character_reaches_the_next_one()
    {
        Shared.CheckFunction(NewFunType.LEVEL, 35);
        Seconds(1);
        Shared.CheckFunction(NewFunType.LEVEL, 40);
        Shared.AddTeamPoint(1, Vector3.One);
        Shared.teamInvite.Add(new Team_Invite());
        Shared.bottomTipStrQueue.Enqueue("gain");

        SingletonManager.Clear();
        GameApp.Account.SelectPlayer = new com.proto.PlayerAttribute();
        // Long enough for the announcements of the old character to end, had they survived the
        // clearing.
        Seconds(8);
        Assert.Empty(Unlocked);
        Assert.Equal(0, Shared.teamPlayerPoint.Count + Shared.teamInvite.Count + Shared.bottomTipStrQueue.Count);

        Shared.CheckFunction(NewFunType.LEVEL, 40);
        Seconds(8);
        Assert.Equal([3, 1, 2], Unlocked);
    }
}
