namespace Kel.Engine;

public enum FillKind { None, Horizontal, Vertical, Radial }

[Flags]
public enum Flip { None = 0, Horizontal = 1, Vertical = 2, Both = 3 }

/// <summary>A picture from an atlas; sliced when the atlas gives it a border.</summary>
public sealed class Sprite : Widget
{
    private const string PressedSuffix = "_down";

    private bool _isPressed;
    private int _atlasVersion;

    /// <summary>An empty name draws nothing; so does an unknown one, which is logged once.</summary>
    public string SpriteName { get; set => Change(ref field, value ?? ""); } = "";

    /// <summary>Shows plain colour while it has no sprite name.</summary>
    public bool Plain { get; set => Change(ref field, value); }

    public Flip Flip { get; set => Change(ref field, value); }

    /// <summary>Repeats the picture from the top left instead of stretching it.</summary>
    public bool Tiled { get; set => Change(ref field, value); }

    /// <summary>Fills from the left, from the bottom, or clockwise from the top.</summary>
    public FillKind FillKind { get; set => Change(ref field, value); }

    /// <summary>From 0 to 1. Without a <see cref="FillKind"/> it fills from the left.</summary>
    public float FillAmount { get; set => Change(ref field, value > 0 ? Math.Min(value, 1) : 0); } = 1;

    public bool FillReversed { get; set => Change(ref field, value); }

    /// <summary>The game tints a button black to say that it is disabled.</summary>
    public override bool LooksGrey => Grey || IsTintedBlack;

    private bool IsTintedBlack => Color == Color.Black && SpriteName != "";

    internal bool ShowsPressedPicture { get; private set; }

    private protected override Vector2? PictureSize => Atlases.Require(SpriteName)?.Size;

    internal void ShowPressed(bool pressed) => Change(ref _isPressed, pressed);

    private protected override void Prepare(in DrawScale scale) => Change(ref _atlasVersion, Atlases.Version);

    private protected override void Fill(QuadList quads)
    {
        AtlasSprite? picture = Plain && SpriteName == "" ? AtlasSprite.White : Atlases.Require(SpriteName);
        AtlasSprite? pressed = _isPressed && picture is not null ? Atlases.Find(picture.Name + PressedSuffix) : null;
        ShowsPressedPicture = pressed is not null;
        if ((pressed ?? picture) is not { } shown || FillAmount == 0) return;

        uint color = (IsTintedBlack ? Color.White : Color).Packed;
        var paint = new Paint(shown.Texture, PaintMode.Premultiplied | (LooksGrey ? PaintMode.Grey : 0), color, color);
        var shapes = new SpriteShapes(quads, shown, paint, Bounds, Flip);
        if (FillKind == FillKind.Radial && FillAmount < 1) shapes.Sector(FillAmount, FillReversed);
        else if (Tiled) shapes.Tiles(FilledPart());
        else shapes.Slices(FilledPart());
    }

    private Bounds2 FilledPart()
    {
        Vector2 share = FillKind == FillKind.Vertical ? new Vector2(1, FillAmount) : new Vector2(FillAmount, 1);
        Bounds2 whole = Bounds;
        return FillReversed ? whole with { Min = whole.At(Vector2.One - share) } : whole with { Max = whole.At(share) };
    }
}
