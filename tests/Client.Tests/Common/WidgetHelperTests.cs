/*
 * Exercises the widget helpers on scene objects: goods rows, countdown labels, red points,
 * effects, grids, scrolling and avatars. xUnit makes a new instance for each test, so the
 * constructor gives each one a fresh Row under the screen's root, and the results are read back
 * from that row's children, labels and renderers. Several helpers finish their work some time
 * after the call, so the order of request, Seconds or RunUntil, and assertion matters.
 */
namespace Kel.Tests;

public sealed class WidgetHelperTests : CommonTest
{
    private const string Flash = "fx_2056";
    private const string Glow = "UI_xunbao_zise";

    private readonly SceneObject _row;

    public WidgetHelperTests() => _row = new SceneObject("Row", WidgetScreen.Root);

    [Fact]
    public void A_row_shows_the_last_list_that_it_was_given()
    {
        // Three cells first, so that the shorter lists that follow have leftovers to hide. With
        // limitLength 2 the third good is dropped, and 12345 is shortened to 1.2万.
        Help.ShowCostGoodsUI(_row, Goods($"{Salve}:1,{Salve}:2,{Salve}:3"));
        Help.ShowRewadGoodsUI(_row, Goods($"{Powder}:7,{Ingots}:12345,{Salve}:9"), limitLength: 2);
        Assert.Equal(["7", "1.2万"], Counts());

        Help.ShowCostGoodsUI(_row, Goods($"{Salve}:4"));
        Assert.Equal(["4"], Counts());

        Help.ShowCostGoodsUI(_row, Goods($"{Salve}:1,{Salve}:2,{Salve}:3"));
        Assert.Equal(["1", "2", "3"], Counts());
        // Four calls showed up to three goods and there are still three children: cells are hidden
        // and filled again, neither destroyed nor added beyond the longest list.
        Assert.Equal(3, _row.ChildCount);

        static List<PayGood> Goods(string text) => PayGood.GetPayGoodNew(text, ',', ':');
    }

    [Fact]
    public void A_cost_cell_follows_the_bag_and_reports_clicks()
    {
        Goods held = Hold(Salve, 3);
        long clicked = 0;
        Help.SetConsumeItemUI(
            _row, itemId: Salve, showNum: true, needNum: 5, ID: 42, clickCallback: (_, _, id) => clicked = id);
        Label count = _row.Find("CostItemShow/Label_num")!.Get<Label>()!;
        Assert.Equal("[FF0000]3/5[-]", count.Text);

        // The label is refreshed by the delegate, so the changed amount has to be followed by the
        // call. At 5 of 5 the need is met and red turns to white.
        held.Amount = 5;
        DelegateManager.UpdateGoodsNum?.Invoke();
        Assert.Equal("[FFFFFF]5/5[-]", count.Text);

        Click(_row.Add<Widget>(), "CostItemShow");
        Assert.Equal(42, clicked);

        // The second call writes to the same label as the first. 5 held against 6 needed is red
        // again, and onlyShowNeedNum leaves out the held part.
        Help.SetConsumeItemUI(_row, 0, Salve, showNum: true, needNum: 6, onlyShowNeedNum: true);
        Assert.Equal("[FF0000]6[-]", count.Text);
    }

    [Fact]
    public void A_label_counts_down_by_the_server_once_for_each_place_and_is_silent_while_hidden()
    {
        Label label = new SceneObject("Left", _row).Add<Label>();
        string now = "";
        int ends = 0;
        GameApp.ServerTime = 1_000_000;
        // This countdown must be replaced by the next one on the same label. Were it still running
        // to its end, ends would grow by 100 instead of 1.
        label.CountDownTo(1_900_000, _ => "earlier", () => ends += 100);
        // The times are milliseconds: 4500 are left, shown as 4 whole seconds. After 1.2 seconds
        // 3300 are left, which gives 3.
        label.CountDownTo(1_004_500, left => now = $"{left}", () => ends++);
        Assert.Equal("4", label.Text);

        Seconds(1.2f);
        Assert.Equal(("3", "3"), (label.Text, now));

        // The end passes during these 9 seconds, yet neither callback may run while the row is
        // hidden. Once it is shown again the end is reported a single time, without another call
        // for the time left, so now stays at 3.
        _row.SetActiveScale(false);
        Seconds(9);
        Assert.Equal(("3", 0), (now, ends));

        _row.SetActiveScale(true);
        Seconds(2);
        Assert.Equal(("3", 1), (now, ends));
    }

    [Fact]
    public void The_last_request_for_a_red_point_wins()
    {
        SceneObject[] buttons = [new("Twice", _row), new("Withdrawn", _row), new("Gone", _row)];
        // The dots appear later than the call, which leaves room to move one request, withdraw
        // another and destroy the third button before the wait below.
        foreach (SceneObject button in buttons) Help.SetRedPointShow(button, Vector3.Zero);
        Help.SetRedPointShow(buttons[0], Vector3.UnitX);
        Help.SetRedPointShow(buttons[1], Vector3.Zero, show: false);
        buttons[2].Destroy();
        Seconds(1);

        SceneObject dot = Assert.Single(buttons[0].Children);
        Assert.Equal((true, Vector3.UnitX), (dot.IsShown, dot.LocalPosition));
        Assert.Empty(buttons[1].Children);

        // Once the dot exists, a withdrawal hides it, whereas a request withdrawn before the dot
        // was made leaves no child at all.
        Help.SetRedPointShow(buttons[0], Vector3.Zero, show: false);
        Assert.False(dot.IsShown);
    }

    [Fact]
    public void A_red_point_needs_the_servers_flag_and_its_function()
    {
        // Each row fails for a reason of its own: Cleared has a false flag, Unsent has no entry in
        // the cache, and Locked shares the true flag 1 with Flagged but also needs function 11.
        // Unlisted has no row in the table.
        UseTable<RedPointTemplate>(
            "btnName,serBtnId,functionId", "Flagged,1,0", "Cleared,2,0", "Unsent,3,0", "Locked,1,11");
        GameObjectManager.Instance.redPointDataCache[1] = true;
        GameObjectManager.Instance.redPointDataCache[2] = false;
        Assert.Equal(
            ["Flagged"], new[] { "Flagged", "Cleared", "Unsent", "Locked", "Unlisted" }.Where(Help.RedPointAvailable));
    }

    [Fact]
    public void An_effect_replaces_its_earlier_copy_and_hides_when_it_is_over()
    {
        Widget widget = _row.Add<Widget>();
        List<string> hidden = [];
        DelegateManager.EffetHideCallBack += hidden.Add;
        // Flash is played twice around Glow, and two children remain because the second Flash
        // takes the place of the first.
        foreach (string name in new[] { Flash, Glow, Flash }) widget.PlayerUIEffect(name);
        Seconds(0.3f);
        Assert.Equal([true, true], _row.Children.Select(effect => effect.IsShown));

        Seconds(2);
        // Flash has ended and is reported once although it was started twice. Glow is still
        // running, so one effect stays visible.
        Assert.Equal([Flash], hidden);
        Assert.Single(_row.Children, effect => effect.IsShown);

        widget.PlayerUIEffect(Flash);
        // Effect 0 clears the widget: the running Glow, the finished Flash and the one requested
        // just before must all be gone.
        Help.SetItemEffect(widget, 0);
        Seconds(0.3f);
        Assert.Empty(_row.Children);
    }

    [Fact]
    public void An_effect_is_cut_to_the_panel_around_its_widget()
    {
        ClipPanel panel = _row.Add<ClipPanel>();
        panel.Clip = Clipping.Soft;
        panel.Size = new Vector2(100, 100);
        new SceneObject("Cell", _row).Add<Widget>().PlayerUIEffect(Glow);
        Seconds(0.3f);

        List<ObjectRenderer> parts = _row.GetAllBelow<ObjectRenderer>();
        // Assert.All passes on an empty list, so this makes sure that the effect was loaded. The
        // bounds below lie within a tenth of 0.5 on either side, which a missing or much wider
        // clip would not meet.
        Assert.NotEmpty(parts);
        Assert.All(parts, part => Assert.True(part.Place?.Clip is { X: > 0.4f and < 0.5f, Z: > 0.5f and < 0.6f }, $"{part.Place}"));
    }

    [Fact]
    public void Grids_hide_their_cells_and_use_them_again()
    {
        var template = new SceneObject("Cell");
        template.Add<Toggle>();
        SceneObject[] cells = [.. Enumerable.Range(0, 3).Select(_ => Help.Instatiate(_row, template))];
        Help.SetToggle(cells[0].Get<Toggle>(), true, _row);
        // Both toggles belong to the group of the row, so switching on the third switches off the
        // first.
        Help.SetToggle(cells[2].Get<Toggle>(), true, _row);
        Assert.Equal([false, false, true], cells.Select(cell => cell.Get<Toggle>()!.Value));

        // Hides the cells from index 1 on. The next request must then return the first hidden
        // cell, not a new one, which leaves the third hidden.
        Help.ClearGridChild(_row, 1);
        Assert.Same(cells[1], Help.Instatiate(_row, template));
        Assert.Equal([true, true, false], cells.Select(cell => cell.IsShown));

        Help.ClearGridChild(_row, hideToggle: true);
        Assert.DoesNotContain(cells, cell => cell.IsShown || cell.Get<Toggle>()!.Value);
    }

    [Fact]
    public void A_list_grows_by_rows_that_can_be_read_though_the_button_of_its_first_is_off()
    {
        // The second call needs one row more than the first, at a time when the button of the
        // existing row is disabled. The label of the new row must not carry over a dimmed colour,
        // and that of the old one must be white again.
        SceneObject template = SceneObject.CreateTemplate("List");
        template.Add<GridLayout>();
        SceneObject button = new("Invite", template);
        button.Add<Label>().Color = Color.White;
        button.Add<UIButtonEnabled>();
        GridLayout list = template.Clone(_row).Get<GridLayout>()!;

        Show(false);
        Show(true, true);
        Assert.All(list.Object.Children, row => Assert.Equal(Color.White, row.Get<Label>()!.Color));

        void Show(params bool[] invitable) => list.ShowRows(invitable, (row, may) => row.Get<UIButtonEnabled>()!.isEnabled = may);
    }

    [Fact]
    public void An_item_beyond_the_clip_is_scrolled_into_view()
    {
        ClipPanel panel = _row.Add<ClipPanel>();
        panel.Clip = Clipping.Soft;
        panel.Size = new Vector2(100, 150);
        // The items are 50 apart, so three fit into the panel's height of 150. Item 7 stands at 50
        // - 350 = -300, far below the clip.
        for (int i = 0; i < 9; i++)
        {
            Sprite box =
                new SceneObject("Box", new SceneObject("Item", _row) { LocalPosition = new Vector3(0, 50 - 50 * i, 0) }).Add<Sprite>();
            box.Plain = true;
            box.Size = new Vector2(100, 48);
        }

        Frames();
        Assert.False(Help.CheckChildsWidigetIsView(_row.Children[7]));
        Help.SetObjShowClip(_row.Children[7]);
        Frames();
        Assert.True(Help.CheckChildsWidigetIsView(_row.Children[7]));
    }

    /// <summary>
    /// The names stand for a file that does not exist, one that is no image, and a path that climbs
    /// out of the shipped folder.
    /// </summary>
    [Theory]
    [InlineData("/missing.png")]
    [InlineData("/broken.png")]
    [InlineData("/../outside.png")]
    public void An_avatar_that_cannot_be_had_leaves_the_old_picture(string name)
    {
        FileUtils.ShippedFolder = Folder.Path;
        File.WriteAllText(Folder["broken.png"], "no image");
        Picture picture = _row.Add<Picture>();
        picture.Image = Texture.White;

        Helper.SetAvtarTexture(name, picture);
        // The picture is meant to stay the same, so its image cannot tell when the attempt is
        // over; the wait goes by Enabled instead.
        RunUntil(() => picture.Enabled);
        Assert.Same(Texture.White, picture.Image);
        Assert.Contains(Logged.Lines, line => line.Contains(Path.GetFileName(name)));
    }

    /// <summary>
    /// Hidden cells remain children of the row and keep their labels, so they are filtered out
    /// here. The query runs anew when an assertion reads it.
    /// </summary>
    private IEnumerable<string> Counts() =>
        _row.Children.Where(cell => cell.IsShown).Select(cell => cell.Find("Label_num")!.Get<Label>()!.Text);
}
