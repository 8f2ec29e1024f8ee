/*
 * Keeps the latest treasure find for UIFindTreasure; null until one arrives.
 */
using com.proto;

namespace Kel;

public sealed partial class Global
{
    public ResShowItemMessage? TreasureGoodsMessage;
}
