/*
 * Keeps roll offers in order of arrival until UIRollNew dequeues them.
 */
namespace Kel;

public sealed partial class DataManager
{
    public readonly Queue<RollGoodsInfo> rollGoodsQunue = [];

    [Clears]
    private void ForgetRolls() => rollGoodsQunue.Clear();
}
