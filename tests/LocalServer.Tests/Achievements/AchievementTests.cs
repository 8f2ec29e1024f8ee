/*
 * Plays deeds and reward claims against a local server and checks the achievement records, the
 * money and the red point that follow. Do raises a deed and lets the server run, ClaimChains sends
 * a claim, and Changes reads the records of one chain from the client's messages.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class AchievementTests : ServerTest
{
    private const int AllRewards = 2;
    private const int KillChain = 501;
    private const int LevelChain = 101;

    public AchievementTests()
    {
        Client = At(600, 128, 60);
        Server.Execute("level 15");
        Server.Advance(0.2);
        // Drops the messages that joining and levelling caused, so that the tests see just their
        // own.
        Client.Discard();
    }

    private HeadlessClient Client { get; set; }

    /// <summary>
    /// Looked up anew each time, so it also finds the character after a restart.
    /// </summary>
    private Character Me => Server.Roster.Named("提灯")!;

    private long Money => Bag.Count(Me, ItemIds.Money);

    [Fact]
    public void A_chain_is_announced_once_and_pays_each_earned_stage_once()
    {
        Do(Goal.Kill, times: 49);
        ClaimChains(KillChain, 999);
        AssertTold(Client, AchievementText.NothingToClaim);

        Do(Goal.Kill);
        // The total is now 510, but the chain isn't announced again: popType is 0.
        Do(Goal.Kill, times: 460);
        Assert.Equal([(5011, 1), (5011, 0)], Changes(KillChain).Select(chain => (chain.modelId, chain.popType)));

        Restart();
        Client = Return();
        long before = Money;
        // Naming a chain twice in one request pays one stage, 300. Of the two later requests the
        // first pays 1000 and the second nothing, since the third stage needs 5000 kills.
        ClaimChains(KillChain, KillChain);
        Assert.Equal(before + 300, Money);
        ClaimChains(KillChain);
        ClaimChains(KillChain);
        Assert.Equal(before + 1300, Money);
        AchInfo last = Changes(KillChain)[^1];
        Assert.Equal(
            (5013, false, 15, 510, 5000), (last.modelId, last.isAward, last.count, last.conditions[0].curValue, last.conditions[0].value));
    }

    [Fact]
    public void A_chain_of_levels_takes_the_highest_and_ends_on_its_last_stage()
    {
        Do(Goal.Level, level: 12);
        ClaimChains(LevelChain);
        // A deed of level 12 doesn't lower the 15 reached in the constructor.
        Assert.Equal(15, Changes(LevelChain)[^1].conditions[0].curValue);

        Server.Execute("level 60");
        Client.Send(new ReqAchAwardMessage { type = AllRewards, subType = { LevelChain } });
        Server.Advance(0.2);
        Assert.Equal((1015, true), Changes(LevelChain).Select(chain => (chain.modelId, chain.isAward)).Last());
        // With the last stage collected, no reward is left to point at.
        Assert.False(Me.RedPoints[AchievementFeature.RewardFlag]);
    }

    private void Do(Goal goal, long level = 0, long times = 1)
    {
        Server.Raise(new Deed(Me, goal, Level: level, Times: times));
        Server.Advance(0.2);
    }

    private void ClaimChains(params int[] chains)
    {
        var request = new ReqAchAwardMessage { type = 1 };
        request.subType.AddRange(chains);
        Client.Send(request);
    }

    private List<AchInfo> Changes(int chain) =>
        [.. Client.Take<ResAchChangeMessage>().Select(change => change.ach!).Where(record => record.subType == chain)];
}
