namespace Kel;

/// <summary>
/// What a view does for a price. Where items are missing it offers to buy them, and goes on by itself once they have
/// come, unless the view has been switched off or asked for something else meanwhile.
/// </summary>
public sealed class PaidStep : Component
{
    private string _cost = "";
    private Action? _step;

    /// <param name="cost">"id,count" of one item: buying that lets it go on.</param>
    public static void Take(Component view, string cost, Action step)
    {
        PaidStep paid = view.Object.GetOrAdd<PaidStep>();
        paid.Forget();
        paid._cost = cost;
        paid._step = step;
        Helper.QuickBuyNew(cost, paid.GoOn, paid.OnBought);
    }

    /// <summary>A button for such a step. While something is missing, it is grey, and a click offers to buy that.</summary>
    /// <param name="take">Takes the step.</param>
    public static void Offer(SceneObject button, string cost, Action take)
    {
        Amount[] price = Amount.Of(cost);
        button.Offer(() => Readiness.Holding(price) with { Remedy = take });
    }

    // A page may be hidden by its scale, which disables nothing.
    public override void Update()
    {
        if (_step is not null && !Object.IsShown) Forget();
    }

    public override void OnDisable() => Forget();

    private void OnBought(int goodsId)
    {
        if (Amount.Of(_cost) is [.., var last] && last.ItemId == goodsId && Readiness.Holding(_cost).IsReady) GoOn();
    }

    private void GoOn()
    {
        Action? step = _step;
        Forget();
        step?.Invoke();
    }

    private void Forget()
    {
        DelegateManager.BuyCallBackEvent -= OnBought;
        _step = null;
    }
}
