namespace Kel;

/// <summary>The steps of the player's own mount: one pair for each stride of the way that it covers.</summary>
public sealed class Hoofbeats : Component
{
    private const float Stride = 2.3f;

    // Whatever goes further within a frame was put there.
    private const float LongestStep = 2;

    private MountObject _mount = null!; // bound in OnCreate
    private MountTemplate? _row;
    private string _sound = "";
    private Vector3 _place;
    private float _way;

    public override void OnCreate() => _mount = Get<MountObject>()!;

    public override void Update()
    {
        float way = ((Object.Position - _place) with { Y = 0 }).Length();
        _place = Object.Position;
        if (way > LongestStep || !_mount.CarriesRider) return;

        _way += way;
        if (_way < Stride) return;

        _way = 0;
        if (_row != _mount.MountItem)
        {
            _row = _mount.MountItem;
            _sound = $"snd_{_row?.q_ID}_step";
        }

        _mount.Play3DSound(_sound);
    }
}
