namespace Kel;

/// <summary>Has its object appear only some time after it was first started.</summary>
public sealed class Delay : Component
{
    public float delayTime = 1;

    public override void Start()
    {
        Object.SetActive(false);
        StartTimer(nameof(DelayFunc), DelayFunc, delayTime);
    }

    private void DelayFunc() => Object.SetActive(true);
}
