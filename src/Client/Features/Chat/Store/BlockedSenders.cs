namespace Kel;

/// <summary>The player has blocked somebody, or blocks nobody any more: draw the lines anew.</summary>
public sealed record BlockedSendersChanged : IHappening;

/// <summary>
/// The players whose channel lines this character doesn't want to see. The device keeps their ids, each ended by "|".
/// </summary>
public static class BlockedSenders
{
    private static string Key => $"{Player.MainPlayer.ID}shieldchatlist";

    public static HashSet<long> Read()
    {
        HashSet<long> ids = [];
        foreach (string entry in Settings.Get(Key).Split('|'))
        {
            if (long.TryParse(entry, out long id)) ids.Add(id);
        }

        return ids;
    }

    public static void Add(long playerId)
    {
        Settings.CatchUp(Key);
        if (Read().Contains(playerId)) return;

        Settings.Set(Key, $"{Settings.Get(Key)}{playerId}|");
        MsgManager.Instance.Raise(new BlockedSendersChanged());
    }

    public static void Clear()
    {
        Settings.Delete(Key);
        MsgManager.Instance.Raise(new BlockedSendersChanged());
    }
}
