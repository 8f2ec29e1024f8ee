namespace Kel;

// Locked cells: the next one opens with time, and any can be bought together with those before it.
public abstract partial class ContainerWindow<T>
{
    protected abstract List<PacketGridsTemplate> UnlockRows { get; }

    /// <summary>The second at which the first locked cell opens by itself; 0 when it won't.</summary>
    protected abstract int NextUnlock { get; }

    protected virtual bool SellsCells => true;

    private long SecondsToUnlock => NextUnlock - GameApp.ServerTime / 1000;

    /// <summary>Whether the player can pay for all cells up to that one.</summary>
    public bool GemEnough(int index) => Me.pGem >= PriceUpTo(index);

    private int PriceUpTo(int index) => PacketGridsTemplateData.GetCost(BagType + 1, OpenCells, index);

    private void SetOtherGridUI(Item_PackageBox cell, int index)
    {
        if (index == OpenCells && NextUnlock != 0)
        {
            cell.SetGridTime(SecondsToUnlock);
            return;
        }

        cell.InitData();
        if (index >= OpenCells) cell.SetIcon(Item_PackageBox.LockIcon);
    }

    private void CheckGridTime(int index)
    {
        bool opensByItself = index == OpenCells && SecondsToUnlock < 1;
        if (!SellsCells || index < OpenCells || opensByItself) return;

        string prompt = index == OpenCells
            ? GoodsText.OpenNextCell.With(PriceUpTo(index))
            : GoodsText.OpenCells.Format(index - OpenCells + 1, PriceUpTo(index));
        WindowMessageTips.Confirm(prompt, () =>
        {
            // The server has the last word on the price.
            if (!GemEnough(index)) GoodsText.TooFewGems.Toast();
            if (index >= 1) MsgManager.Instance.SendUnlockBoxMessage(BagType, index);
        });
    }
}
