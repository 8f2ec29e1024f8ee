/*
 * A click builds the list as a separate tree under the screen's root: a screen-sized layer that
 * closes it, a background placed by the button, and a clipped, scrolling panel with a row for each
 * option. Clicking a row runs Select, which stores the index, closes the list and then raises
 * Changed. The list exists only while open, and _list being set is what marks it as open.
 */
namespace Kel.Engine;

/// <summary>A button that shows one of several options, and on a click a list of them all.</summary>
public sealed class DropDown : Component, IClickHandler
{
    private const float RowHeight = 36;
    private const float Margin = 6;
    private const int MostRowsShown = 8;
    private const int OverEverything = 1_000_000;

    /// <summary>
    /// Runs parallel to Options by index, but may be shorter, since texts can be put into Options
    /// directly.
    /// </summary>
    [Cloned]
    private List<object?> _data = [];
    /// <summary>
    /// Kept as it was set, even beyond the last option; it starts at 0, so the first option added
    /// counts as chosen.
    /// </summary>
    [Cloned]
    private int _selected;
    private SceneObject? _list;

    /// <summary>The texts of the options.</summary>
    public List<string> Options { get; set; } = [];

    /// <summary>Shows the chosen option, and gives the list its type.</summary>
    public Label? Label { get; set; }

    public string ListSprite { get; set; } = "";

    public string HighlightSprite { get; set; } = "";

    /// <summary>The chosen option's index, -1 for none. Setting it raises nothing.</summary>
    public int Selected
    {
        // With two options a stored 3 reads as -1, and as 3 once there are four. The label isn't
        // rewritten at that point, only when this is set again.
        get => _selected < Options.Count ? _selected : -1;
        set
        {
            _selected = Math.Max(value, -1);
            if (Selected >= 0) Label?.Text = SelectedText;
        }
    }

    public string SelectedText => Options.ElementAtOrDefault(Selected) ?? "";

    public object? SelectedData => _data.ElementAtOrDefault(Selected);

    public bool IsOpen => _list is not null;

    /// <summary>An option was chosen by the player or by <see cref="Select"/>.</summary>
    public Action? Changed { get; set; }

    public void Clear()
    {
        Options.Clear();
        _data.Clear();
        _selected = -1;
        Close();
    }

    /// <summary>
    /// Fills up the data with nulls first, so that the new pair shares an index: with three texts
    /// set directly and no data, three nulls go in before this one.
    /// </summary>
    public void Add(string text, object? data = null)
    {
        while (_data.Count < Options.Count) _data.Add(null);
        Options.Add(text);
        _data.Add(data);
    }

    /// <summary>
    /// Closes before raising Changed, so a handler finds the list gone and may refill the options.
    /// It is raised even when the index stays the same.
    /// </summary>
    public void Select(int index)
    {
        Selected = index;
        Close();
        Changed?.Invoke();
    }

    public void Close()
    {
        _list?.Destroy();
        _list = null;
    }

    public override void OnCreate()
    {
        Object.GetOrAdd<HitArea>();
        // Runs the setter again to write the label for a choice that was stored earlier.
        Selected = _selected;
    }

    public override void Update()
    {
        // The list isn't below this object in the tree, so hiding the button would not take the
        // list along.
        if (IsOpen && !Object.IsShown) Close();
    }

    public override void OnDisable() => Close();

    void IClickHandler.OnClick()
    {
        if (IsOpen || Options.Count == 0 || Get<Widget>() is not { } button) return;

        _list = new SceneObject("DropDownList", WidgetScreen.Root);
        _list.Add<ClipPanel>().Depth = OverEverything;
        _list.Add<Widget>().Size = Screen.Size;
        _list.Add<HitArea>().Clicked += Close;

        Bounds2 from = button.WorldBounds;
        // Three options give a view 108 high; from eight on it stays at 288 and the rest is
        // scrolled to.
        var view = new Vector2(from.Size.X - 2 * Margin, Math.Min(Options.Count, MostRowsShown) * RowHeight);
        Sprite ground = AddSprite("Ground", _list, ListSprite, view + new Vector2(2 * Margin));
        ground.Color = ListSprite == "" ? Color.Grey : Color.White;
        // Y points up from the middle of the screen. On a screen 720 high, a button whose bottom
        // is at -300 has no room for a ground of 120, as -420 is below -360, so the list opens
        // upwards.
        bool fitsBelow = from.Min.Y - ground.Height >= -Screen.Size.Y / 2;
        ground.Object.LocalPosition =
            new Vector3(from.Centre.X, fitsBelow ? from.Min.Y - ground.Height / 2 : from.Max.Y + ground.Height / 2, 0);

        var rows = new SceneObject("Rows", ground.Object);
        rows.Add<ClipPanel>(panel =>
        {
            panel.Clip = Clipping.Soft;
            panel.Size = view;
        });
        for (int i = 0; i < Options.Count; i++) AddRow(rows, i, view);
        ScrollArea scroll = rows.Add<ScrollArea>();
        // The rows are added in option order, so the index of an option is also that of its child.
        if (Selected >= 0) scroll.ScrollIntoView(rows.Children[Selected]);
    }

    private static Sprite AddSprite(string name, SceneObject parent, string sprite, Vector2 size) =>
        new SceneObject(name, parent).Add<Sprite>(made =>
        {
            made.SpriteName = sprite;
            made.Plain = true;
            made.Size = size;
        });

    private void AddRow(SceneObject rows, int index, Vector2 view)
    {
        Sprite row = AddSprite($"Option{index}", rows, HighlightSprite, view with { Y = RowHeight });
        // Rows run down from the top edge: in a view 108 high their centres are at 36, 0 and -36.
        row.Object.LocalPosition = new Vector3(0, view.Y / 2 - (index + 0.5f) * RowHeight, 0);
        HitArea hit = row.Object.Add<HitArea>();
        hit.Clicked += () => Select(index);
        hit.Hovered += Light;
        // Sets the first colour, so the chosen row stands out before the pointer has touched any.
        Light(false);

        Label text = new SceneObject("Label", row.Object).Add<Label>();
        text.Text = Options[index];
        text.Resize = LabelResize.Fixed;
        text.Size = row.Size - new Vector2(4 * Margin, 0);
        if (Label is not null)
        {
            text.Font = Label.Font;
            text.FontSize = Label.FontSize;
            text.Color = Label.Color;
            text.Align = Label.Align;
        }

        // The chosen row gets alpha 1, a hovered one 0.6, others 0; without a highlight sprite
        // these shrink to 0.3, 0.18 and 0.
        void Light(bool hovered) =>
            row.Color = Color.White with { A = (index == Selected ? 1 : hovered ? 0.6f : 0) * (HighlightSprite == "" ? 0.3f : 1) };
    }
}
