namespace Kel;

// A dash or a blow puts the object at its new place at once, as the server has. Only the body takes its time.
public partial class MapObject
{
    private const float PushSeconds = 0.2f;

    public void PushTo(Vector3 place) => GlideTo(place, PushSeconds);

    private void GlideTo(Vector3 place, float seconds)
    {
        Vector3 from = Position;
        Position = place;

        // A rider's body is held by its saddle.
        if (CurModel is { } body && this is not HumanObject { IsRide: true }) Object.GetOrAdd<BodyGlide>().Begin(this, body, from - place, seconds);
    }
}
