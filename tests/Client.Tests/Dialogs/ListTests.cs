/*
 * Checks scrolling lists: cells that are used again for many rows, paging past an end, and swiping
 * between pages. The constructor builds a clipped scroll area with a recycling list of eight
 * cells, and each test adds the component it needs to that area. Input is posted as pointer events
 * at the middle of the screen, followed by frames or seconds in which the list can react.
 */
namespace Kel.Tests;

public sealed class ListTests : EngineTest
{
    private static readonly Vector2 Middle = Screen.DesignSize / 2;

    private readonly SceneObject _scroll;
    private readonly LoopScrollView _list;
    /// <summary>
    /// Maps a cell to the index it was last given, so its count is the number of cells in use and
    /// not of rows shown.
    /// </summary>
    private readonly Dictionary<SceneObject, int> _rows = [];

    public ListTests()
    {
        _scroll = new SceneObject("Scroll", WidgetScreen.Root);
        _scroll.Add<ClipPanel>(panel =>
        {
            panel.Clip = Clipping.Soft;
            // 200 units of height show four rows of 50, which is the lower bound of the range
            // checked later.
            panel.Size = new Vector2(200);
        });
        _scroll.Add<ScrollArea>();
        _scroll.Add<Spring>(spring => spring.Enabled = false);
        var list = new SceneObject("List", _scroll) { LocalPosition = new Vector3(-100, 100, 0) };
        list.Add<RecyclingList>().Cell = new Vector2(200, 50);
        var cell = new SceneObject("Cell", list);
        cell.Add<Widget>().Size = new Vector2(200, 50);
        cell.Add<HitArea>();
        _list = list.Add<LoopScrollView>();
        _list.SetItemData = (row, index) => _rows[row] = index;
        // Init is a routine that runs over frames, and the tests may begin once it has had two of
        // them.
        _list.StartRoutine(_list.Init(cell, 8, "Row", LoopDirection.Vertical));
        Frames(2);
    }

    private ScrollArea Area => _scroll.Get<ScrollArea>()!;

    [Fact]
    public void A_long_list_has_few_cells_named_after_their_rows_and_can_be_put_back()
    {
        ResetPanelPosition start = _scroll.Add<ResetPanelPosition>();
        _list.StartRoutine(_list.UpdateListItem(1000));
        // Scrolls down by 500 rows, so that row 501 is within the view.
        Area.Distance = 500 * 50;
        Frames(2);
        Assert.InRange(_rows.Count, 4, 8);
        Assert.Equal(501, _rows[_list.Find("Row501")]);

        start.InitPanelPos();
        Frames(2);
        Assert.Equal(0, _rows[_list.Find("Row0")]);
    }

    [Fact]
    public void Pulling_or_wheeling_past_an_end_turns_by_a_step_while_there_is_more()
    {
        List<int> firsts = [];
        UIDragControl pages = _scroll.Add<UIDragControl>();
        pages.OnUpdatePage = firsts.Add;
        pages.Init(count: 11, perStep: 2, first: 1);

        foreach (float way in (float[])[-80, -80]) Drag(new Vector2(0, way));
        for (int i = 0; i < 12; i++)
        {
            Input.Post(InputEvent.Move(Middle));
            Input.Post(InputEvent.Scroll(-1));
            Seconds(1);
        }

        // Two pulls and twelve notches of the wheel bring three calls: the paging stops at its end
        // however often it is asked.
        Assert.Equal([0, 2, 4], firsts);
    }

    [Fact]
    public void A_swipe_of_more_than_fifty_units_turns_the_page()
    {
        string turns = "";
        _scroll.Add<PageView>();
        DelegateManager.OnPreviousPage = () => turns += "<";
        DelegateManager.OnNextPage = () => turns += ">";
        // 60 to the right turns back and 60 to the left turns on, while 40 either way is too
        // short.
        foreach (float way in (float[])[60, 40, -40, -60]) Drag(new Vector2(way, 0));
        (DelegateManager.OnPreviousPage, DelegateManager.OnNextPage) = (null, null);

        Assert.Equal("<>", turns);
    }

    private static void Drag(Vector2 way)
    {
        Input.Post(InputEvent.Press(Middle));
        // Moves in ten steps with a frame before each, as a hand would, and then gives the list a
        // second to settle.
        for (int i = 1; i <= 10; i++)
        {
            Frames();
            Input.Post(InputEvent.Move(Middle + way * i / 10));
        }

        Frames();
        Input.Post(InputEvent.Release(Middle + way));
        Seconds(1);
    }
}
