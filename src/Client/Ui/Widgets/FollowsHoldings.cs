namespace Kel;

/// <summary>Keeps a price red while the player can't pay it, as its button is grey meanwhile.</summary>
internal sealed class FollowsHoldings : FollowsQuestion
{
    private int _currency;
    private long _price;
    private bool _isHeld;
    private string _written = "";

    private Label Label => field ??= Get<Label>()!;

    private bool CanPay => Readiness.Holding(_currency, _price).IsReady;

    public void Show(int currency, long price)
    {
        _currency = currency;
        _price = price;
        Write(CanPay);
    }

    protected override void ShowAnswer()
    {
        // The label may have come to say something else.
        if (CanPay != _isHeld && Label.Text == _written) Write(!_isHeld);
    }

    private void Write(bool isHeld)
    {
        _isHeld = isHeld;
        Label.Text = _written = isHeld ? $"{_price}" : $"[FF6A5AFF]{_price}[-]";
    }
}
