/*
 * Checks the layout of the main screen by geometry: buttons and pieces are forced to show, and
 * their world bounds are compared in pairs. Fill prepares a whole group and Reveal a single piece,
 * and both return what they prepared so that it can go straight to AssertApart. Things that take
 * turns in the same place are checked in separate rounds. A further test makes sure that entries
 * keep their places whichever of them are shown.
 */
namespace Kel.Tests;

public sealed class MainLayoutTests : HudTest
{
    private const string Menu = "UIFountionBtnList/mainMenu";

    // The dodge takes turns with the jump.
    private const string Dodge = "Item_Skill6";

    /// <summary>
    /// Groups whose children are buttons, for Fill. The order matters: the test on shifting entries
    /// takes the first four and leaves the last one out.
    /// </summary>
    private static readonly string[] Rows =
        [
            "UITopRight/Panel/ActiveBtnPanel",
            "UITopRight/RestBtnGroup",
            "UIBottom/funcBtn",
            "UIBottom/BottomMain/TableBottom",
            "UIBottomLeft/funcBtn",
        ];

    /// <summary>
    /// Single pieces that are shown one by one. Each needs an Area, since RoomOf reads its bounds
    /// without a check.
    /// </summary>
    private static readonly string[] Pieces =
    [
        "UITopLeft/HeadUI/headBorder", "UITopLeft/HeadUI/Slider/Slider_Hp", "UITopLeft/ExperiencePearl", "UIFunctionNotice/Content/Ring",
        "UIFunctionNotice/Content/DesLabel",
        "UILeft/UITaskAndTeam/BtnPanel/Wash",
        "UILeft/UITaskAndTeam/UIS/Panel",
        "UILeft/UITaskAndTeam/chapter",
        "UIBottom/UIHeroAndChat/UIChat/Sprite_frame", "UIBottom/UIHeroAndChat/Heroes/UIHeroBtnList/Gauges/Time",
        "UIBottom/UIHeroAndChat/Heroes/UIHeroBtnList/Gauges/Power", "UIBottom/desBg/curExp", "UITopInfo/Objeact_headUI/BloodBar", "UIRight/angry",
        "UITopRight/RightButtonGroup/NamePlate", "UITopRight/topRight/Btn_returning", "UIBottomRight/noTween/btn_bMainMenu",
    ];

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1024, 768)]
    [InlineData(1680, 720)]
    public void With_every_button_there_nothing_overlaps(int width, int height)
    {
        Screen.SetSize(width, height);
        // Made before the lasting pieces are gathered, but kept apart from them until the second
        // check, which is the one that shows them.
        SceneObject[] unasked = Unasked();
        Main.SetAutoIcon(AutoState.Fight);
        Ui.ShowBroadcastTip("今夜子时，萤野有异动。");
        Seconds(0.5f);
        SceneObject announcement = UIBroadcast.Instance!.Find("top");
        SceneObject campScore = Main.Find("UIBottomRight/haveTween/CampBattleScorePanel");
        List<SceneObject> lasting = [.. Rows.SelectMany(Fill), .. Pieces.Select(path => Reveal(Main.Find(path)))];
        lasting.AddRange([UIOnHookTips.Instance!.Find("AutoFightLabel"), announcement]);
        // Fill has shown the camp's score along with its neighbours, so it is taken out by
        // reference. The next check brings the dodge in, and leaves the other pieces beside the
        // skills out.
        AssertApart(
        [
            .. lasting,
            .. Fill("UIBottomRight/haveTween/Skills").Where(cell => cell.Name != Dodge),
            .. Fill("UIBottomRight/haveTween").Where(piece => piece != campScore),
        ]);
        AssertApart([.. lasting, .. Fill("UIBottomRight/haveTween/Skills"), .. unasked.Select(Reveal)]);

        // Battles have their score where the buttons of events are at other times.
        SceneObject enemy = Main.Find("UITopInfo/Objeact_headUI/BloodBar");
        AssertApart([announcement, enemy, campScore]);
        AssertApart([announcement, enemy, Reveal(Main.Find("UITopRight/BattleScorePanel"))]);

        // The menu takes the place of the skills.
        Main.SetSubPanelActive(true, MainSubPanel.UIFountionBtnList);
        Seconds(0.5f);
        // Revealed a second time, so that a piece hidden by the switch to the menu is still
        // measured as shown.
        AssertApart([.. lasting.Select(Reveal), .. Fill($"{Menu}/Panel/BtnGrid")]);
    }

    [Fact]
    public void The_words_on_automatic_play_stand_on_the_chat_however_high_it_is()
    {
        Main.SetAutoIcon(AutoState.FindPath);
        SceneObject plate = Main.Find("UIBottom/UIHeroAndChat/UIChat/Sprite_frame");
        // Makes the chat's frame a different height after the layout has been done, so the words
        // have to follow it within two frames.
        plate.Get<Widget>()!.Height = 142;
        Frames(2);
        AssertApart([plate, UIOnHookTips.Instance!.Find("AutoStateLable")]);
    }

    [Fact]
    public void No_entry_shifts_when_another_comes_or_goes_or_shares_its_sign()
    {
        Main.SetSubPanelActive(true, MainSubPanel.UIFountionBtnList);
        Seconds(0.5f);
        SceneObject[] entries = [.. Rows[..4].Append($"{Menu}/Panel/BtnGrid").SelectMany(Fill)];
        // Taken while the entries are all shown, as the reference for the rounds below.
        Vector3[] places = [.. entries.Select(entry => entry.Position)];
        for (int rest = 0; rest < 3; rest++)
        {
            // Shows every third entry: 0, 3, 6 in the first round, 1, 4, 7 in the second. Over the
            // three rounds each entry is shown once and hidden twice, and the places of the hidden
            // ones are compared too.
            foreach ((int index, SceneObject entry) in entries.Index()) entry.SetActiveScale(index % 3 == rest);
            Ui.SetFunctionBtnEnable();
            Frames(2);
            Assert.Equal(places, entries.Select(static entry => entry.Position));
        }

        // Groups the captions by the image on the entry's first child. Entries may share an image
        // if they also share the caption; a failure lists the image with its different captions.
        Assert.Empty(entries
            .GroupBy(
                static entry => entry.Children[0].Get<Sprite>()!.SpriteName,
                static entry => entry.Find("Label")!.Get<Label>()!.Text)
            .Where(static sign => sign.Distinct().Count() > 1)
            .Select(static sign => $"{sign.Key}: {string.Join(", ", sign)}"));
    }

    /// <summary>One thing for each place in which something may come unasked.</summary>
    private static SceneObject[] Unasked() =>
    [
        Made(UI_ID_ENUM.UI_ChangeEquip),
        Made(UI_ID_ENUM.UIFightValue).Find("Brush")!,
        Made(UI_ID_ENUM.UIShowHitTip).Find("Grid/Item")!,
        Made(UI_ID_ENUM.UI_AttributeTips).Find("Table/Gain0")!,
        Made(UI_ID_ENUM.UITriggerCase).Find("Notice")!,
        UINormalTips.Instance!.Find("Toast"),
        Main.Find("UILeft/Combo/combo/label"),
        Main.Find("UILeft/Combo/combo/Caption"),
    ];

    // Some close at once when they have nothing to say.
    private static SceneObject Made(UI_ID_ENUM id)
    {
        Ui.OpenWindow(id);
        // Loading may go on after the call, so fetching the window at once could find nothing.
        RunUntil(static () => !Ui.IsLoadingWindows);
        return Ui.GetInstantiateWindow(id)!.Object;
    }

    /// <summary>
    /// A piece is visible only if what it hangs on is, so this climbs and shows each hidden link.
    /// It stops below the main window; for a piece of another window it runs up to the root.
    /// </summary>
    private static SceneObject Reveal(SceneObject piece)
    {
        for (SceneObject? link = piece; link is not null && link != Main.Object; link = link.Parent)
        {
            if (link.HiddenByScale || !link.ActiveSelf) link.SetActiveScale(true);
        }

        return piece;
    }

    private static SceneObject[] Fill(string path)
    {
        SceneObject group = Main.Find(path);
        // The array makes Reveal run at once. The layouts below must come after it, as they have
        // to place the buttons in their shown state.
        SceneObject[] buttons = [.. group.Children.Where(child => child.Get<Area>() is not null).Select(Reveal)];
        group.Get<TableLayout>()?.Arrange();
        group.Get<GridLayout>()?.Arrange();
        group.GetAbove<UIFountionBtnList>()?.FitPlate();
        return buttons;
    }

    /// <summary>
    /// Compares each pair once. An overlap counts if it is more than 6 units both ways: 40 by 5
    /// passes, 7 by 7 fails. Two skill buttons are not compared, because their square bounds may
    /// cross where the round buttons don't.
    /// </summary>
    private static void AssertApart(SceneObject[] pieces)
    {
        string[] overlaps = [.. pieces.SelectMany((first, index) => pieces.Skip(index + 1)
            .Where(second => !(IsSkill(first) && IsSkill(second)) && RoomOf(first).Intersect(RoomOf(second)).Size is { X: > 6, Y: > 6 })
            .Select(second => $"{first.Name} and {second.Name}"))];
        Assert.True(overlaps.Length == 0, string.Join("; ", overlaps));
    }

    // Skill buttons are round, and stand in an arc.
    private static bool IsSkill(SceneObject piece) => piece.Get<Item_Skill>() is not null;

    // A button's caption hangs below it.
    private static Bounds2 RoomOf(SceneObject piece)
    {
        // With a caption the room reaches down to the caption's lower edge but keeps the button's
        // width. The union keeps it from shrinking when the caption ends inside the button.
        Bounds2 room = piece.Get<Area>()!.WorldBounds;
        return piece.Find("Label")?.Get<Label>() is { Text.Length: > 0 } caption
            ? room.Union(new Bounds2(room.Min with { Y = caption.WorldBounds.Min.Y }, room.Max))
            : room;
    }
}
