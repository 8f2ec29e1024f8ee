/*
 * Show replaces the exhibits, and each Update turns them all by one yaw, sets them side by side
 * round x = 0 and moves the camera back until the row fits. It needs a Camera on the same object,
 * with FieldOfView as its angle, since the distance is worked out from that constant.
 */
namespace Kel.Game.Showcases;

/// <summary>Stands exhibits side by side and keeps the camera on its own object framing them.</summary>
internal sealed class ExhibitRow : Component
{
    public const float FieldOfView = 20, UsualPitch = 8, UsualFocus = .48f;

    private const float TurnSpeed = 20, KeySpeed = 120, Margin = 1.12f;

    private readonly List<Exhibit> _exhibits = [];
    private float _yaw;
    private float _pitch = UsualPitch;
    private float _zoom = 1;
    private float _focus = UsualFocus;
    private bool _turning = true;

    public Exhibit? First => _exhibits.FirstOrDefault();

    public void Show(IEnumerable<string> row)
    {
        _exhibits.ForEach(exhibit => exhibit.Remove());
        _exhibits.Clear();
        _exhibits.AddRange(row.Select(text => new Exhibit(text)));
    }

    public void HoldView(float yaw, float pitch, float zoom, float focus)
    {
        _turning = false;
        _yaw = yaw;
        _pitch = pitch;
        _zoom = zoom;
        _focus = focus;
    }

    public override void Update()
    {
        // HoldView ends only the turning by itself; the arrow keys still add to the yaw it has
        // set.
        _yaw += ((_turning ? TurnSpeed : 0) - Input.Horizontal * KeySpeed) * Time.DeltaTime;
        _pitch = Math.Clamp(_pitch + Input.Vertical * KeySpeed / 2 * Time.DeltaTime, 0, 80);
        _zoom = Math.Clamp(_zoom * MathF.Pow(1.15f, Input.Wheel), .3f, 8);

        // The height starts above 0 so that an empty row still leaves the camera some distance.
        float width = 0, height = .1f;
        foreach (var exhibit in _exhibits) (width, height) = (width + exhibit.Width, MathF.Max(height, exhibit.Height));

        float left = -width / 2;
        foreach (var exhibit in _exhibits)
        {
            exhibit.Stand(left + exhibit.Width / 2, 180 + _yaw);
            exhibit.Advance(skip: Input.WasPressed(Key.Space));
            left += exhibit.Width;
        }

        // Half the height to be seen, with the width converted by the aspect. A row 4 wide and 1.5
        // high at aspect 2 gives 2 / 2 * 1.12 = 1.12, and so a distance of about 6.35.
        float half = MathF.Max(height, width / Object.Get<Camera>()!.Aspect) / 2 * Margin / _zoom;
        Object.LocalEuler = new(_pitch, 0, 0);
        Object.Position = new Vector3(0, height * _focus, 0) - Object.Forward * half / MathF.Tan(float.DegreesToRadians(FieldOfView / 2));
    }
}
