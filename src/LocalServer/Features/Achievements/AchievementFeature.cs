/*
 * Keeps each character's progress through the achievement chains and reports it to the client.
 * Start builds the chains from their table and indexes them by goal. OnDeed advances those that a
 * deed counts for and queues completed stages in _news, which Tick sends and empties; a claim pays
 * and answers at once. Progress is stored on the Character under the chain's id, while the chains
 * are shared by all.
 */
using com.proto;

namespace Kel.LocalServer;

public enum AchievementText { NothingToClaim = 700593 }

public sealed partial class Character
{
    /// <summary>By chain.</summary>
    public Dictionary<int, AchievementProgress> Achievements { get; init; } = [];
}

/// <summary>
/// Chains of goals that count deeds for life. A client hears of stages as they are completed, and asks
/// for the counts between.
/// </summary>
public sealed class AchievementFeature : Feature
{
    public const int RewardFlag = 271;

    private const int AllTypes = 0;
    private const int Announced = 1;
    private const int AllRewards = 2;
    private const int WindowFunction = 1606;

    private readonly List<(Player Player, AchievementChain Chain, bool IsAnnounced)> _news = [];
    private List<AchievementChain> _chains = [];
    private ILookup<Goal, AchievementChain> _byGoal = null!; // made in Start

    public override void Start()
    {
        _chains = [.. Tables["AchievementTemplate"].GroupBy(row => row.Int("q_subtype")).Select(rows => new AchievementChain(rows))];
        _byGoal = _chains.ToLookup(chain => chain.Goal);
    }

    // Only now, so that nothing comes between another feature's request and its answer.
    public override void Tick()
    {
        // The record is built from the progress as it is now, not as it was when queued, so a
        // claim made in between already shows in it.
        foreach ((Player player, AchievementChain chain, bool isAnnounced) in _news)
            SendChange(player, chain, isAnnounced);
        _news.Clear();
    }

    /// <summary>
    /// A character without an entry gets a fresh one that is not stored. OnDeed therefore stores
    /// what it gets before changing it; OnClaim need not, since a fresh one has no reward and is
    /// never among the earned.
    /// </summary>
    private static AchievementProgress ProgressOf(Character character, AchievementChain chain) =>
        character.Achievements.GetValueOrDefault(chain.Id) ?? new();

    [On]
    private void OnDeed(Deed deed)
    {
        Character character = deed.Character;
        if (character.IsBot) return;

        foreach (AchievementChain chain in _byGoal[deed.Goal])
        {
            if (!chain.Counts(deed)) continue;

            AchievementProgress progress = character.Achievements[chain.Id] = ProgressOf(character, chain);
            // Read before Advance, which may add a reward itself. If stage 1 still waits to be
            // claimed when stage 2 is completed, this is true and the change goes out without an
            // announcement.
            bool hadReward = progress.HasReward;

            // A record shows the first stage that is unclaimed, which must not be announced a second time.
            if (chain.Advance(progress, deed, Server.Now) && character.Player is { } player)
            {
                _news.Add((player, chain, !hadReward && KnowsTheWindow(character)));
            }
        }
    }

    [On]
    private void OnEntered(Entered entered)
    {
        ShowRewards(entered.Player);

        // A client that has reconnected does not ask again.
        if (entered.Reconnected) SendList(entered.Player, AllTypes);
    }

    [Handles(SessionState.Playing)]
    private void OnList(Player player, ReqAchsMessage request) => SendList(player, request.type);

    [Handles(SessionState.Playing)]
    private void OnClaim(Player player, ReqAchAwardMessage request)
    {
        // Picked from the chains and not from the request, so an id that is sent twice is still
        // paid once.
        List<AchievementChain> earned = _chains.FindAll(chain => request.subType.Contains(chain.Id) && ProgressOf(player, chain).HasReward);
        if (earned.Count == 0) player.Tell(AchievementText.NothingToClaim);
        foreach (AchievementChain chain in earned)
        {
            AchievementProgress progress = ProgressOf(player, chain);
            progress.ClaimedAt = Server.Now;
            // The increment passes on the old stage and then moves forward. With three stages
            // completed and one claimed, AllRewards pays indexes 1 and 2 and stops at Claimed = 3;
            // another type pays index 1 alone. The first round needs no test, since each earned
            // chain has a reward.
            do Bag.Give(player, chain.RewardOf(progress.Claimed++), Reason.Achievement);
            while (request.type == AllRewards && progress.HasReward);
            SendChange(player, chain, isAnnounced: false);
        }
    }

    private bool KnowsTheWindow(Character character) => character.Level >= Server.OpeningLevel(WindowFunction);

    private int CompletedBy(Character character) =>
        _chains.Sum(chain => ProgressOf(character, chain).CompletedAt.Count);

    /// <summary>
    /// One flag stands for all the chains, so it goes out only when none of them has a reward left.
    /// </summary>
    private void ShowRewards(Character character) =>
        character.SetRedPoint(RewardFlag, _chains.Exists(chain => ProgressOf(character, chain).HasReward));

    private void SendList(Player player, int type)
    {
        var list = new ResAchsMessage { type = type, finishAchiNum = CompletedBy(player) };
        list.achs.AddRange(
            _chains.Where(chain => type == AllTypes || chain.Type == type).Select(chain => chain.Describe(ProgressOf(player, chain))));
        player.Send(list);
    }

    private void SendChange(Player player, AchievementChain chain, bool isAnnounced)
    {
        AchInfo record = chain.Describe(ProgressOf(player, chain));
        record.popType = isAnnounced ? Announced : 0;
        player.Send(new ResAchChangeMessage { ach = record, finishAchiNum = CompletedBy(player) });
        ShowRewards(player);
    }
}
