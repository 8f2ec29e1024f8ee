/*
 * Follows a red point from the server's flags through GameObjectManager.redPointDataCache to the
 * child object "redPoint" of a button, which HasDot reads. A button's rule is found by its name
 * and weighs flags against the player's function values. Dots are not expected in the same frame,
 * so the tests let half a second pass or run until the dot is there.
 */
using com.proto;

namespace Kel.Tests;

public sealed class RedPointTests : ClientTest
{
    /// <summary>
    /// Flags alone may not be enough: 23 lights Btn_Zuoqi only together with function 36. Functions
    /// alone are not either: with function 1, flag 20 leaves btn_bMainMenu dark and 22 lights it.
    /// </summary>
    [Theory]
    [InlineData("btn_bMainMenu", new[] { 20 }, new[] { 1 }, false)]
    [InlineData("btn_bMainMenu", new[] { 20, 22 }, new[] { 1 }, true)]
    [InlineData("btn_bMainMenu", new[] { 161, 162 }, new int[0], false)]
    [InlineData("btn_MainMenu", new[] { 130 }, new int[0], true)]
    [InlineData("Btn_Zuoqi", new[] { 23 }, new int[0], false)]
    [InlineData("Btn_Zuoqi", new[] { 23 }, new[] { 36 }, true)]
    [InlineData("Btn_Artifact", new[] { 162 }, new int[0], true)]
    [InlineData("Btn_Duanzao", new[] { 80 }, new[] { 2 }, false)]
    [InlineData("Btn_award", new[] { 57 }, new[] { 245 }, false)]
    [InlineData("Btn_Fabao", new[] { 30 }, new int[0], true)]
    public void A_button_follows_its_rule(string name, int[] flags, int[] functions, bool isLit)
    {
        StartClient();
        // A fresh player holds no function values but those of the row, and no world has to be
        // entered.
        GameApp.Account.SelectPlayer = new PlayerAttribute();
        GameApp.Account.SelectPlayer.functionValue.AddRange(functions);
        var button = new SceneObject(name, UIManager.Instance.GetUIRoot());
        button.Add<UIEventSend>();

        var message = new ResClickUpdatesMessage();
        message.updates.AddRange(flags.Select(flag => new updates { index = flag, update = true }));
        GameObjectManager.Instance.ResClickUpdatesMessage(message);
        Seconds(0.5f);
        Assert.Equal(isLit, HasDot(button));
    }

    [Fact]
    public void A_renamed_button_has_the_dot_and_the_lock_of_its_new_name_at_once()
    {
        EnterWorld();
        GameObjectManager.Instance.redPointDataCache[12] = true;
        UIEventSend sender = new SceneObject("Button", UIManager.Instance.GetUIRoot()).Add<UIEventSend>();

        sender.Name = "UpExpBt";
        Seconds(0.5f);
        Assert.Equal((true, true), (HasDot(sender.Object), sender.isOpen));

        sender.Name = "FantasticBtnItem2";
        Seconds(0.5f);
        Assert.Equal((false, false), (HasDot(sender.Object), sender.isOpen));

        // No time passes before the check, so the lock must be right as soon as the name is set.
        sender.Name = "Button";
        Assert.True(sender.isOpen);
    }

    [Fact]
    public void The_servers_flags_are_shown_and_the_next_character_inherits_none()
    {
        EnterWorld();
        SceneObject menu = WindowMain.Instance!.Object.FindBelow("btn_bMainMenu")!;
        Server.Execute("redpoint 130");
        RunUntil(() => HasDot(menu));

        // The red point goes out while the client is away.
        Server.Execute("drop");
        Server.Players.Single().Character.SetRedPoint(130, false);
        // The flag was cleared while the client had no connection, so the change must reach it
        // with what it receives on its return. Reconnecting takes time, hence the longer limit.
        RunUntil(() => !GameObjectManager.Instance.redPointDataCache[130], seconds: 40);

        // This message carries no indices, only a list: its second entry ends up in flag 151.
        GameObjectManager.Instance.ResChatUpdatesMessage(new ResChatUpdatesMessage { updates = { false, true } });
        Assert.True(GameObjectManager.Instance.redPointDataCache[151]);
        App.ReturnLogin(selectRole: true, sendLoginOutMsg: true, CallSdkLoginOut: false);
        Assert.Empty(GameObjectManager.Instance.redPointDataCache);
    }

    /// <summary>
    /// False both when the child was never made and when it exists but is switched off.
    /// </summary>
    private static bool HasDot(SceneObject button) => button.Find("redPoint") is { ActiveSelf: true };
}
