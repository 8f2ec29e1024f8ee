namespace Kel;

/// <summary>A window's own box that asks before each purchase, until the player has ticked it away.</summary>
internal sealed class SpendingQuestion(SceneObject box)
{
    private readonly Toggle _remember = box.Part<Toggle>("Remember");

    public bool isShowConfirmBox { get; private set; } = true;

    /// <param name="text">Takes the count and name of the cost, and then of the sure reward.</param>
    /// <param name="tick">Null leaves the tick as it was.</param>
    public void Ask(EventUiText text, string cost, string sureReward, bool? tick = null)
    {
        box.Write("Lb_Content", Helper.FirstConfigGoods(cost) is { } price && Helper.FirstConfigGoods(sureReward) is { } gain
            ? text.Format(price.goodsNum, price.Name, gain.goodsNum, gain.Name)
            : EventUiText.AskPlainly.Format());
        _remember.Value = tick ?? _remember.Value;
        box.SetActive(true);
    }

    /// <summary>With either answer.</summary>
    public void Answered()
    {
        isShowConfirmBox = !_remember.Value;
        Withdraw();
    }

    public void Withdraw() => box.SetActive(false);

    /// <summary>Another character has not agreed to spend unasked.</summary>
    public void Forget()
    {
        isShowConfirmBox = true;
        _remember.Value = false;
    }
}
