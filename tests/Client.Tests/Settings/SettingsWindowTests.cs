/*
 * Clicks through the settings window and checks where each choice ends up: in the local record, in
 * the running camera, or with the server. OpenPage brings the window to a page, and paths under
 * Box lead to its controls. Tests that start only the client stay with local settings, while those
 * on fight settings, camera and block list enter the world first, because they need a player.
 * KeptOnServer shows what has really arrived at the other end.
 */
using Kel.LocalServer;

namespace Kel.Tests;

public sealed class SettingsWindowTests : PlayerTest
{
    /// <summary>
    /// Needs the player to be in the world; Single throws if the server knows no player with this
    /// ID, or more than one.
    /// </summary>
    private Dictionary<int, int> KeptOnServer =>
        Server.Get<RoleFeature>().Players.Single(player => player.Id == Me.ID).Character.FightSettings;

    [Fact]
    public void Each_switch_changes_its_own_setting_and_no_other_and_is_kept()
    {
        (int Page, string Path, Action<SystemSetting> Change)[] switches =
        [
            (1, "Base/Music/Switch", setting => setting.CloseBgMusic = true),
            (1, "Base/Sound/Switch", setting => setting.CloseMusic = true),
            (1, "Base/AutoCamera/Switch", setting => setting.AutoCamera = false),
            (3, "Display/Shadows/Switch", setting => setting.OffLight = true),
            (3, "Display/Quality/Fast", setting => setting.QualityLevel = (byte)QualityLevel.Fast),
            (3, "Display/Heads/Self", setting => setting.HideHeadSelf = true),
            (3, "Display/Heads/Others", setting => setting.HideHeadOthers = true),
            (3, "Display/Heads/Npc", setting => setting.HideHeadNPC = true),
            (3, "Display/Heads/Hurt", setting => setting.HideHeadHurt = true),
            (3, "Display/Models/Strangers", setting => setting.HideModelNoFriend = true),
            (3, "Display/Models/Guild", setting => setting.HideModelGuild = true),
            (3, "Display/Models/Team", setting => setting.HideModelTeamer = true),
            (3, "Display/Models/OwnPet", setting => setting.HideModelSelfPet = true),
            (3, "Display/Models/OtherPets", setting => setting.HideModelOtherPet = true),
        ];
        StartClient();
        // The quality is copied because the one in force at the start need not be that of a new
        // record; all other fields are expected at their initial values.
        var expected = new SystemSetting { QualityLevel = LocalSetting.SysSetting.QualityLevel };
        foreach ((int page, string path, Action<SystemSetting> change) in switches)
        {
            Click(OpenPage(page), $"Box/{path}");
            // The expected record gathers the changes of all rounds so far. As whole records are
            // compared, a switch that also moves a second field, or undoes an earlier one, fails
            // in its own round.
            change(expected);
            // Reads the stored record again, so a change that lived only in memory would be lost
            // here and noticed.
            LocalSetting.InitSysSetting();
            Assert.Equal(MyXML.GetData(expected), MyXML.GetData(LocalSetting.SysSetting));
        }
    }

    /// <summary>
    /// Page 2 is refused because no world has been entered, 4 is none of the pages used here, and
    /// "3" is a string where a number is expected. Each must lead to the first page.
    /// </summary>
    [Theory]
    [InlineData(2)]
    [InlineData(4)]
    [InlineData("3")]
    public void A_page_that_is_not_to_be_had_opens_the_first(object page)
    {
        StartClient();
        Assert.True(OpenPage(page).Find("Box/Base").IsShown);
    }

    [Fact]
    public void The_camera_stops_following_and_the_block_list_is_cleared()
    {
        EnterWorld();
        string blockList = $"{Me.ID}shieldchatlist";
        // The 7 stands there twice and the list ends with a bar, yet the hint must speak of two
        // people: neither the repetition nor the empty end counts.
        Settings.Set(blockList, "7|8|7|");
        UISystemSetting window = OpenPage(1);
        Me.CMController.SetTargetHeadingEnable(true);
        Assert.True(Orbit.Recentering);

        Click(window, "Box/Base/AutoCamera/Switch");
        // The same request as before the click; with the switch off it must have no effect.
        Me.CMController.SetTargetHeadingEnable(true);
        Assert.False(Orbit.Recentering);

        Assert.Contains("2人", TextOf(window, "Box/Base/Account/Blocked/Hint"));
        Click(window, "Box/Base/Account/Blocked/Btn_Unblock");
        // The key itself has to go, not just its content.
        Assert.False(Settings.Has(blockList));
    }

    [Fact]
    public void The_server_keeps_the_fight_settings_with_one_range()
    {
        EnterWorld();
        UISystemSetting window = OpenPage(2);
        string[] controls =
            ["Medicine/Switch", "Buy/Switch", "Hero/Switch", "Quests/Switch", "Resolve/Orange", "Range/Spot", "Range/Map", "Range/Nearby"];
        // The three ranges are clicked one after another, and each choice must replace the one
        // before it, so that only Nearby is left on.
        foreach (string control in controls) Click(window, $"Box/Fight/{control}");
        Seconds(0.2f);

        Assert.True(window.Find<Toggle>("Box/Fight/Range/Nearby").Value);
        // The values follow the order of the keys in the list, not the order of the numbers; a key
        // the server does not hold makes the lookup throw.
        Assert.Equal([0, 1, 0, 1, 9, 2], ((int[])[30, 39, 38, 50, 36, 35]).Select(key => KeptOnServer[key]));
        Assert.DoesNotContain((int)HotKetType.SkillNorml, KeptOnServer.Keys);
    }

    [Fact]
    public void A_held_slider_is_not_reported_until_the_window_closes_under_it()
    {
        EnterWorld();
        UISystemSetting window = OpenPage(2);
        // Pressed and never released, so the slider is still held when the window closes.
        Input.Post(InputEvent.Press(WidgetScreen.ToPointer(window.Find("Box/Fight/First/Health/Slider").Position), PointerButton.Left));
        Seconds(0.2f);
        // Nothing may go out while the slider is held; otherwise each movement would be a message.
        Assert.Empty(KeptOnServer);

        window.Close();
        Seconds(0.2f);
        // Closing has to send the value that the release would have reported.
        Assert.Equal(50, KeptOnServer[(int)HotKetType.AutoRecoverHp]);
    }

    /// <summary>
    /// Takes an object so that a page of the wrong type can be passed too. The wait lets the window
    /// settle before anything is clicked.
    /// </summary>
    private static UISystemSetting OpenPage(object page)
    {
        UISystemSetting window = Open<UISystemSetting>(UI_ID_ENUM.UI_SystemSet, page);
        Seconds(0.4f);
        return window;
    }
}
