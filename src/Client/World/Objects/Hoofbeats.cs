namespace Kel;

/// <summary>The steps of the player's own mount: one pair for each stride of the way that it covers.</summary>
public sealed class Hoofbeats : Component
{
    private const float Stride = 2.3f;

    // Whatever goes further within a frame was put there.
    private const float LongestStep = 2;

    private MountObject Mount => field ??= Get<MountObject>()!;
    private MountTemplate? _row;
    private string _sound = "";
    private Vector3 _place;
    private float _way;

    public override void Update()
    {
        float way = ((Object.Position - _place) with { Y = 0 }).Length();
        _place = Object.Position;
        if (way > LongestStep || !Mount.CarriesRider) return;

        _way += way;
        if (_way < Stride) return;

        _way = 0;
        if (_row != Mount.MountItem)
        {
            _row = Mount.MountItem;
            _sound = $"snd_{_row?.q_ID}_step";
        }

        Mount.Play3DSound(_sound);
    }
}
