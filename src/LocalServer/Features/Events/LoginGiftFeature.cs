using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>The gifts of the days on which it was in the game, and whether each has been claimed.</summary>
    public PerRound<Dictionary<int, bool>> LoginGifts { get; init; } = new();
}

/// <summary>A gift for each day of the round on which the character comes. It waits until the round ends, and then comes by mail.</summary>
public sealed class LoginGiftFeature() : EventPage(EventKind.LoginGift, EventModule.LimitedTime, type: 2)
{
    private const int Due = 0, Taken = 1;

    internal override void Describe(Character character, TimedEvent running, KaifuKHDatas record)
    {
        record.svalue2 = running.Dates([.. GiftsOf(running).Select((_, day) => running.Season.OpenedAt(Calendar) + day * Calendar.Day)]);
        record.datas.AddRange(
            Attend(character, running).Select(gift => new KaifuKHData { hdid = gift.Key, value1 = gift.Value ? Taken : Due }));
    }

    internal override bool Claim(Player player, TimedEvent running, ResLingquMessage answer)
    {
        Dictionary<int, bool> gifts = Attend(player, running);
        if (!gifts.TryGetValue(answer.hid, out bool isTaken)) return player.Refuse(EventText.NotEarned);
        if (isTaken) return player.Refuse(EventText.Claimed);

        gifts[answer.hid] = true;
        Bag.Give(player, RewardOf(answer.hid), Reason.Event);
        answer.value1 = Taken;
        return true;
    }

    // The dots are looked at on entering and at midnight, which makes them the roll call too.
    internal override bool HasDue(Character character, TimedEvent running) =>
        Attend(character, running).ContainsValue(false);

    // An open page takes the new day in, as it would the answer to a claim.
    [On]
    private void OnDayBegan(DayBegan _)
    {
        if (Events.Running(Kind).FirstOrDefault() is not { } running || TodaysGift(running) is not { } today) return;

        foreach (Player player in Server.Players.Where(player => player.SeenRounds.GetValueOrDefault((Kind, 0)) == running.Round))
            player.Send(new ResLingquMessage { moduleType = (int)Module, type1 = Type, hid = today, value1 = Due });
    }

    [On]
    private void OnRoundClosed(RoundClosed closed)
    {
        if (closed.Event.Kind != Kind) return;

        foreach (Character character in Roster.All.Where(static character => !character.IsBot))
        {
            Dictionary<int, bool> gifts = character.LoginGifts.In(closed.Round);
            int[] left = [.. gifts.Where(static gift => !gift.Value).Select(static gift => gift.Key)];

            // A clock that was days ahead may bring the same round back.
            foreach (int id in left) gifts[id] = true;
            Server.Get<MailFeature>().SendUnclaimed(character, [.. left.SelectMany(RewardOf)]);
        }
    }

    private Amount[] RewardOf(int gift) => Amount.ParseGoods(Tables["LoginTemplate"].Find("q_id", gift)!.Value.Text("q_award"));

    private IEnumerable<TableRow> GiftsOf(TimedEvent running) =>
        Tables["LoginTemplate"].Where(row => row.Int("q_type") == running.Key);

    private int? TodaysGift(TimedEvent running) =>
        GiftsOf(running).Skip(running.Season.Day(Calendar)).Select(row => (int?)row.Int("q_id")).FirstOrDefault();

    /// <summary>Notes that the character is here today.</summary>
    private Dictionary<int, bool> Attend(Character character, TimedEvent running)
    {
        Dictionary<int, bool> gifts = character.LoginGifts.In(running.Round);
        if (TodaysGift(running) is { } today) gifts.TryAdd(today, false);
        return gifts;
    }
}
