namespace Kel;

/// <summary>
/// Keeps a price in step with the bag: "held/needed", or what is needed alone where it is a currency, which the window's head shows. The
/// number that falls short is red, as the button is grey meanwhile.
/// </summary>
internal sealed class FollowsHoldings : FollowsQuestion
{
    private int _goods;
    private long _needed;
    private long _held;
    private bool _isEnough;
    private string _written = "";

    private Label Label => field ??= Get<Label>()!;

    private bool IsEnough => Readiness.Holding(_goods, _needed).IsReady;

    private long Held => Player.MainPlayer.GetGoodsNum(_goods);

    public void Show(int goods, long needed)
    {
        _goods = goods;
        _needed = needed;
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
        bool isInBag = GoodsTemplateData.FindTemplate(_goods) is { Type: not GoodsKind.Currency };
        string number = isInBag ? Helper.Instance.GetStringByModelAndNum(0, _held) : $"{_needed}";
        if (!_isEnough) number = $"[FF6A5AFF]{number}[-]";
        Label.Text = _written = isInBag ? $"{number}/{_needed}" : number;
    }
}
