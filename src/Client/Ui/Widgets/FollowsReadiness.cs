namespace Kel;

/// <summary>Keeps a button in step with whether it can be used. It asks after a change, and once more at a click.</summary>
internal sealed class FollowsReadiness : Component
{
    public Func<Readiness>? Question;
    public Vector3? Dot;

    private bool _isStale;

    public override void OnEnable()
    {
        _isStale = true; // by what has happened while it was off
        DelegateManager.UpdateGoodsNum += OnChanged;
        DelegateManager.UpdateMoney += OnChanged;
        DelegateManager.UpdateRedPointUI += Ask;
    }

    public override void OnDisable()
    {
        DelegateManager.UpdateGoodsNum -= OnChanged;
        DelegateManager.UpdateMoney -= OnChanged;
        DelegateManager.UpdateRedPointUI -= Ask;
    }

    public override void Update()
    {
        if (_isStale) Ask();
    }

    public void Ask()
    {
        _isStale = false;
        if (Question is null) return;

        Readiness readiness = Question();
        Object.Apply(readiness);
        if (Dot is { } place) Helper.Instance.SetRedPointShow(Object, place, readiness.IsReady);
    }

    // PERF: the bag changes item by item.
    private void OnChanged() => _isStale = true;
}
