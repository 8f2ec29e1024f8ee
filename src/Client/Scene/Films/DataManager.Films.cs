/*
 * Looks up a map's boss entrance; the first matching entry in BossmovieList wins.
 */
namespace Kel;

public sealed partial class DataManager
{
    public BossMovieConfig BossMovieData = new();

    public BossMoveInfo? GetBossMovieInfo(int mapid) =>
        BossMovieData.BossmovieList.Find(entrance => entrance.MapID == mapid);
}
