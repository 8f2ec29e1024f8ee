/*
 * Turns the state of the welfare's rows into what the client shows. DescribeList builds a list,
 * SendList sends it and notes that the player has it, and SendChanges relies on that note to
 * refresh only lists already sent. UpdateDots works from the same row states, so a dot is lit
 * while something in its lists is due.
 */
using com.proto;

namespace Kel.LocalServer;

// What the client is told: lists, changes and red points.
public sealed partial class WelfareFeature
{
    private bool HasDue(Character character, WelfareKind kind)
    {
        foreach (TableRow row in _rows[kind])
        {
            if (StateOf(character, kind, row) == RewardState.Due) return true;
        }

        return false;
    }

    /// <summary>
    /// Before welfare opens to a character its dots are left untouched. Signing in has one dot for
    /// two things: today's place and the rewards for days signed.
    /// </summary>
    private void UpdateDots(Character character)
    {
        if (!IsOpenTo(character)) return;

        character.SetRedPoint(
            (int)WelfareDot.SignIn, StateOfDay(character, PlaceOfToday) == RewardState.Due || HasDue(character, WelfareKind.SignedDays));
        foreach ((WelfareKind kind, WelfareDot dot) in GoalDots)
            character.SetRedPoint((int)dot, HasDue(character, kind));
    }

    private void SendList(Player player, WelfareKind kind, bool isUpdate = false)
    {
        ResIndexRewardMessage list = DescribeList(player, kind);
        list.update = isUpdate;
        player.WelfareLists.Add(kind);
        player.Send(list);
    }

    /// <summary>For what comes unasked.</summary>
    private void SendChanges(Player player, WelfareKind kind)
    {
        if (player.WelfareLists.Contains(kind)) SendList(player, kind, isUpdate: true);
    }

    private ResIndexRewardMessage DescribeList(Character character, WelfareKind kind)
    {
        bool isMonth = kind == WelfareKind.SignIn;
        DateOnly date = Calendar.DateOf(Calendar.Today);
        // For signing in, the value is the month's number; for other kinds it is the character's
        // progress.
        var list = new ResIndexRewardMessage
        {
            type = (int)kind,
            value = isMonth ? date.Month : Progress(character, kind),
            url = kind >= WelfareKind.OnlineTime ? $"pic_805_{(int)kind}" : "",
            tips = kind switch
            {
                WelfareKind.Level => $"{(int)WelfareReplyText.LevelHead}",
                WelfareKind.Power => $"{(int)WelfareReplyText.PowerHead}",
                _ => "",
            },
        };
        // Signing in shows as many rows as the month has days, so 31 rows give 30 in April. Its
        // state goes by the place in the list, counted from 0, not by the row.
        foreach ((int index, TableRow row) in _rows[kind].Take(isMonth
            ? DateTime.DaysInMonth(date.Year, date.Month)
            : int.MaxValue).Index())
        {
            var entry = new IndexReward
            {
                index = index,
                value = row.Int("needed"),
                status = (long)(isMonth ? StateOfDay(character, index) : StateOf(character, kind, row)),
                model = row.Text("model"),
                viplevel = row.Int("vip"),
                vipdoubling = row.Int("times"),
            };
            entry.rewards.AddRange(row.Text("items").Split(','));
            list.indexRewards.Add(entry);
        }

        return list;
    }
}
