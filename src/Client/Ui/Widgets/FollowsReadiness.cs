namespace Kel;

/// <summary>Keeps a button in step with whether it can be used. It asks after a change, and once more at a click.</summary>
internal sealed class FollowsReadiness : HearingComponent
{
    public Func<Readiness>? Question;
    public Vector3? Dot;

    private bool _isStale;

    // It has heard nothing while it was off.
    public override void OnEnable() => _isStale = true;

    public override void Update()
    {
        if (_isStale) Ask();
    }

    [Hears(nameof(DelegateManager.UpdateRedPointUI))]
    public void Ask()
    {
        _isStale = false;
        if (Question is null) return;

        Readiness readiness = Question();
        Object.Apply(readiness);
        if (Dot is { } place) Helper.Instance.SetRedPointShow(Object, place, readiness.IsReady);
    }

    // PERF: the bag changes item by item.
    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    [Hears(nameof(DelegateManager.UpdateMoney))]
    private void OnChanged() => _isStale = true;
}
