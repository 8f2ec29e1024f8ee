namespace Kel;

// LATER(marriage): only a counter, which no template holds: the feast's real tracker replaces it
/// <summary>Tracks the experience that a wedding feast has brought.</summary>
public sealed class UIMarrying : UIController
{
    public long TotalExp { get; private set; }

    public void UpdateExp(long addNum)
    {
        TotalExp += addNum;
        UpdateMarringUI();
    }

    public void UpdateMarringUI() => Object.GetBelow<Label>()?.Text = NumberTexts.Plain(TotalExp);

    public void ClearData() => TotalExp = 0;

    public override void Clear() => ClearData();
}
