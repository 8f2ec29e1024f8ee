namespace Kel.Engine;

/// <summary>Shows a texture of its own: a large picture, a map, or what a camera has drawn.</summary>
public sealed class Picture : Widget
{
    private const int RoundSegments = 32;

    [Cloned]
    private string _pictureName = "";
    [Cloned]
    private Texture? _image;
    private int _requests;

    /// <summary>Setting it overtakes a load that is still under way.</summary>
    public Texture? Image
    {
        get => _image;
        set
        {
            _requests++;
            _pictureName = value?.Name ?? "";
            Change(ref _image, value);
        }
    }

    /// <summary>The name of a texture asset; setting it is <see cref="Load"/>.</summary>
    public string PictureName
    {
        get => _pictureName;
        set => Load(value);
    }

    /// <summary>Shows only the ellipse inside its rectangle.</summary>
    public bool Round { get; set => Change(ref field, value); }

    /// <summary>The part that is shown: x, y, width and height from 0 to 1, from the top left.</summary>
    public Vector4 Region { get; set => Change(ref field, value); } = new(0, 0, 1, 1);

    /// <summary>Cuts the picture to its rectangle's proportions, where it would otherwise be stretched.</summary>
    public bool Crop { get; set => Change(ref field, value); }

    private protected override Vector2? PictureSize => _image is null ? null : new Vector2(_image.Width, _image.Height);

    /// <summary>
    /// Loads in the background, showing the old picture meanwhile. Of several loads the last one asked for wins.
    /// </summary>
    /// <param name="fit">Whether it then takes the picture's size.</param>
    public void Load(string? name, bool fit = false)
    {
        _pictureName = name ?? "";
        if (_pictureName == "") Image = null;
        if (_pictureName == "" || Object.IsTemplate) return;

        int request = ++_requests;
        Assets.LoadAsync<Texture>(_pictureName, texture =>
        {
            if (IsDestroyed || request != _requests) return;

            if (texture is not null) texture.Mipmaps = true;
            Change(ref _image, texture);
            if (fit) FitToPicture();
        });
    }

    public override void OnCreate()
    {
        if (_image is null) Load(_pictureName);
    }

    private protected override void Prepare(in DrawScale scale)
    {
        if (_image is { IsDestroyed: true }) Image = null;
    }

    private protected override void Fill(QuadList quads)
    {
        if (_image is null) return;

        PaintMode mode = _image is RenderTexture ? PaintMode.Premultiplied : PaintMode.Straight;
        var paint = new Paint(_image, mode | (Grey ? PaintMode.Grey : 0), Color.Packed, Color.Packed);
        Vector4 region = Crop ? Cropped(_image) : Region;
        var uv = new Bounds2(new Vector2(region.X, region.Y + region.W), new Vector2(region.X + region.Z, region.Y));
        if (!Round)
        {
            quads.Add(Bounds, uv, paint);
            return;
        }

        for (int i = 0; i < RoundSegments; i++)
            quads.AddFan(Bounds, uv, paint, OnRim(i), OnRim(i + 0.5f), OnRim(i + 1));

        static Vector2 OnRim(float step)
        {
            (float sine, float cosine) = MathF.SinCos(step / RoundSegments * MathF.Tau);
            return new Vector2(1 + sine, 1 + cosine) / 2;
        }
    }

    /// <summary>The largest part of the region's middle that has the rectangle's proportions.</summary>
    private Vector4 Cropped(Texture image)
    {
        float stretch = Width / Math.Max(Height, 1) * (image.Height * Region.W) / (image.Width * Region.Z);
        float width = Region.Z * Math.Min(1, stretch);
        float height = Region.W * Math.Min(1, 1 / stretch);
        return new Vector4(Region.X + (Region.Z - width) / 2, Region.Y + (Region.W - height) / 2, width, height);
    }
}
