namespace Kel.Engine;

public enum TextAlign { Left, Center, Right }

public enum VerticalAlign { Top, Middle, Bottom }

public enum LabelEffect { None, Shadow, Outline, Outline8 }

public enum LabelResize
{
    /// <summary>As large as its text.</summary>
    Free,

    /// <summary>Keeps its width, wraps, and is as high as its lines.</summary>
    Height,

    /// <summary>Keeps its size; a text that doesn't fit is set smaller, and at last cut.</summary>
    Fixed,
}

/// <summary>Text, with <see cref="Engine.Markup"/>. Its sizes are right in the same call that changes it.</summary>
public sealed class Label : Widget
{
    private const float SmallestShare = 0.6f;

    private TextLayout? _layout;
    private bool _isShaped;
    private (LineRules Rules, float Height) _brokenFor;
    private RasterScale _raster;
    private int _glyphVersion;

    public string Text { get; set => Reshape(Change(ref field, value ?? "")); } = "";

    public FontFace Font { get; set => Reshape(Change(ref field, value)); }

    /// <summary>False for what players have typed, where brackets are only brackets.</summary>
    public bool Markup { get; set => Reshape(Change(ref field, value)); } = true;

    public float FontSize { get; set => Change(ref field, Math.Clamp(value, 1, 512)); } = 16;

    public LabelResize Resize { get; set => Change(ref field, value); }

    public TextAlign Align { get; set => Change(ref field, value); }

    public VerticalAlign VAlign { get; set => Change(ref field, value); } = VerticalAlign.Middle;

    /// <summary>Added between characters.</summary>
    public float Spacing { get; set => Change(ref field, value); }

    /// <summary>Added between lines.</summary>
    public float LineSpacing { get; set => Change(ref field, value); }

    /// <summary>A text with more lines ends in an ellipsis; 0 is no limit.</summary>
    public int MaxLines { get; set => Change(ref field, value); }

    /// <summary>
    /// The label lies on a light ground: colours too bright to be read there are drawn deeper, and there is no effect.
    /// </summary>
    public bool OnPaper { get; set => Change(ref field, value); }

    public LabelEffect Effect { get; set => Change(ref field, value); }

    public Color EffectColor { get; set => Change(ref field, value); } = Color.Black;

    /// <summary>How far right and down a shadow falls; the larger part is an outline's width.</summary>
    public Vector2 EffectDistance { get; set => Change(ref field, value); } = Vector2.One;

    /// <summary>Whether the gradient's colours tint each line from top to bottom.</summary>
    public bool HasGradient { get; set => Change(ref field, value); }

    public Color GradientTop { get; set => Change(ref field, value); } = Color.White;

    public Color GradientBottom { get; set => Change(ref field, value); } = Color.White;

    /// <summary>The room that the text itself takes.</summary>
    public Vector2 PrintedSize => Layout.Size;

    public int LineCount => Layout.LineCount;

    public override Vector2 Size
    {
        get => Resize switch
        {
            LabelResize.Free => PrintedSize,
            LabelResize.Height => base.Size with { Y = PrintedSize.Y },
            _ => base.Size,
        };
        set => base.Size = value;
    }

    /// <summary>The caret and the selection, while a field edits this label's text.</summary>
    internal EditMarks? Marks { get; set => Change(ref field, value); }

    internal TextLayout Layout
    {
        get
        {
            _layout ??= new TextLayout();
            float width = Resize == LabelResize.Free ? float.MaxValue : base.Size.X;
            (LineRules, float) wanted =
                (new(FontSize, Spacing, LineSpacing, width, MaxLines), Resize == LabelResize.Fixed ? base.Size.Y : -1);
            if (_isShaped && _brokenFor == wanted) return _layout;

            if (!_isShaped || _layout.IsCut) _layout.Shape(Text, Font, Markup);
            _isShaped = true;
            _brokenFor = wanted;
            if (Resize == LabelResize.Fixed) _layout.Fit(_brokenFor.Rules, _brokenFor.Height, FontSize * SmallestShare);
            else _layout.Break(_brokenFor.Rules);
            _layout.EndInEllipsis(Font);
            return _layout;
        }
    }

    /// <summary>False for punctuation that belongs to what stands before it.</summary>
    public static bool MayBeginLine(char character) => TextLayout.MayBeginLine(character);

    /// <summary>The size that a text would have in this label's type, without wrapping.</summary>
    public Vector2 Measure(string text) =>
        TextLayout.Measure(text, Font, Markup, new LineRules(FontSize, Spacing, LineSpacing, float.MaxValue, 0));

    /// <summary>
    /// Makes room for so many outlined characters, so that no text up to that length allocates later.
    /// </summary>
    public void Reserve(int characters)
    {
        Layout.Reserve(characters);
        ReserveQuads(2 * characters);
    }

    /// <summary>The left end of the middle of a line, in the label's own space.</summary>
    internal Vector2 StartOfLine(int line)
    {
        TextLayout layout = Layout;
        Bounds2 box = Bounds;
        float top = box.Max.Y - (box.Size.Y - layout.Size.Y) * (int)VAlign / 2;
        return new Vector2(
            box.Min.X + (box.Size.X - layout.WidthOfLine(line)) * (int)Align / 2,
            top - line * layout.LinePitch - layout.Rules.FontSize * TextLayout.LineHeight / 2);
    }

    private protected override void Prepare(in DrawScale scale)
    {
        if (_raster.Follow(scale, scale.FlatScale ?? MathF.Abs(Object.WorldScale.Y))) Redraw();
        Change(ref _glyphVersion, GlyphAtlas.Version);
    }

    private protected override void Fill(QuadList quads) =>
        new LabelPainter(this, quads, _raster.PixelsPerUnit).Paint();

    private void Reshape(bool changed) => _isShaped &= !changed;
}
