namespace Kel;

// A dash or a blow puts the object at its new place at once, as the server has. Only the body takes its time.
public partial class MapObject
{
    private const float PushSeconds = 0.2f;
    private const float JoltSeconds = 0.22f;
    private const float JoltMetres = 0.22f;
    private const float FlinchSeconds = 0.5f;

    public void PushTo(Vector3 place) => GlideTo(place, PushSeconds);

    /// <summary>
    /// The object feels a blow from there: its body gives a little, the less the bigger it is, and
    /// flinches unless it is busy.
    /// </summary>
    public void Flinch(Vector3 from)
    {
        if (IsInBehaviourType(BehaviourType.Idle)) PlayBehaviour(FlinchSeconds, BehaviourType.Idle, ActionID.HURT);
        if (CurModel is not { } body || this is HumanObject { IsRide: true }) return;

        BodyGlide glide = Object.GetOrAdd<BodyGlide>();
        if (!glide.IsUnderWay)
            glide.Begin(this, body, (Position - from).Flat().Normalized() * JoltMetres / (1 + Radius), JoltSeconds);
    }

    protected virtual void GlideTo(Vector3 place, float seconds)
    {
        Vector3 from = Position;
        Position = place;

        // A rider's body is held by its saddle.
        if (CurModel is { } body && this is not HumanObject { IsRide: true })
        {
            Object.GetOrAdd<BodyGlide>().Begin(this, body, from - place, seconds);
        }
    }
}
