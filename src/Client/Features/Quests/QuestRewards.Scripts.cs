namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class QuestRewards
{
    /// <param name="text">As "id:count:quality,…".</param>
    public void SetData(string text) => mGoods = PayGood.GetPayGoodNew(text, ',', ':');
}
