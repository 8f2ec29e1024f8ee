namespace Kel;

/// <summary>Keeps a price in step with the bag, as its button is.</summary>
internal sealed class FollowsHoldings : FollowsQuestion
{
    private int _goods;
    private long _needed;
    private PriceForm _form = Prices.Worded;
    private long _held;
    private bool _isEnough;
    private string _written = "";

    private Label Label => field ??= Get<Label>()!;

    private bool IsEnough => Readiness.Holding(_goods, _needed).IsReady;

    private long Held => Prices.Held(_goods);

    /// <param name="goods">0 where there is nothing to pay.</param>
    public void Show(int goods, long needed, PriceForm form)
    {
        _goods = goods;
        _needed = needed;
        _form = form;
        Write();
    }

    protected override void ShowAnswer()
    {
        // The label may have come to say something else.
        if ((Held != _held || IsEnough != _isEnough) && Label.Text == _written) Write();
    }

    private void Write()
    {
        _held = Held;
        _isEnough = IsEnough;
        Label.Text = _written = _goods == 0 ? "" : _form(_goods, _needed);
    }
}
