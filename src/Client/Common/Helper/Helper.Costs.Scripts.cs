namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class Helper
{
    public bool ConsumeIsEnough(string consume) => CheckPayGoods(consume).IsHeld;

    public bool ConsumeIsEnoughNew(string consume) => CheckConfigGoods(consume).IsHeld;

    /// <param name="quick">How the first missing item can be bought, if it can.</param>
    /// <param name="needNum">How many of it are missing.</param>
    public bool ConsumeIsEnough(string consume, out QuickbuyTemplate? quick, out long needNum) =>
        CheckPayGoods(consume).Tell(out quick, out needNum);

    /// <param name="goodsId">The first missing item; the last item when none is missing.</param>
    public bool ConsumeIsEnough(string consume, out int goodsId) => CheckPayGoods(consume).Tell(out goodsId);

    public bool ConsumeIsEnoughNew(string consume, out QuickbuyTemplate? quick, out long needNum) =>
        CheckConfigGoods(consume).Tell(out quick, out needNum);

    public bool ConsumeIsEnoughNew(string consume, out int goodsId) => CheckConfigGoods(consume).Tell(out goodsId);

    /// <param name="id">The id of one stack, not of its kind.</param>
    public bool PackageContainGoods(long id) => Player.MainPlayer.PackegGoods.Exists(goods => goods.ID == id);
}
