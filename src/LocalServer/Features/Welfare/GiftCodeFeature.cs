using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>The rows of <c>srv_GiftCode</c> that it has used.</summary>
    public List<int> GiftCodes { get; init; } = [];
}

/// <summary>Each code pays a character once, whatever its case and the blanks round it.</summary>
public sealed class GiftCodeFeature : Feature
{
    public const int MostMisses = 5;
    private const long Pause = 5 * Calendar.Minute;

    /// <summary>By account, so that neither a new login nor another character brings more guesses.</summary>
    private readonly Dictionary<long, (int Count, long Until)> _misses = [];

    [Handles(SessionState.Playing)]
    private void OnCode(Player player, ReqInputGiftCodeMessage request)
    {
        if (Server.Get<WelfareFeature>().Admits(player)) player.Tell(Redeem(player, request.code.Trim()));
    }

    private WelfareReplyText Redeem(Character character, string code)
    {
        int misses = _misses.TryGetValue(character.UserId, out (int Count, long Until) recent) && Server.Uptime < recent.Until
            ? recent.Count
            : 0;
        if (misses >= MostMisses) return WelfareReplyText.TooManyCodes;

        if (Tables["srv_GiftCode"]
            .Where(row => row.Text("code").Equals(code, StringComparison.OrdinalIgnoreCase)).ToArray() is not [var gift, ..])
        {
            _misses[character.UserId] = (misses + 1, Server.Uptime + Pause);
            return WelfareReplyText.CodeUnknown;
        }

        if (character.GiftCodes.Contains(gift.Int("id"))) return WelfareReplyText.CodeUsed;

        character.GiftCodes.Add(gift.Int("id"));
        Bag.Give(character, Amount.ParseBound(gift.Text("items")), Reason.Welfare, Showing.Window);
        Server.Raise(new WelfareClaimed(character, WelfareKind.GiftCode));
        return WelfareReplyText.CodeAccepted;
    }
}
