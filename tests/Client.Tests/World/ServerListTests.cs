/*
 * Feeds server lists to the registry and checks how each one merges with what is already stored:
 * rankings, activity rewards, make-up days and calendar bosses. Results are read from the
 * registry's own collections, from callbacks to the windows, or from the requests that the client
 * sends in answer.
 */
using com.proto;

namespace Kel.Tests;

/// <summary>The lists that the registry keeps for the windows of rankings, welfare and bosses.</summary>
public sealed class ServerListTests : HudTest
{
    private static GameObjectManager Store => GameObjectManager.Instance;

    [Fact]
    public void A_ranking_replaces_all_others_and_drops_short_rows()
    {
        Store.ResRankInfoMessage(new() { RankType = 1, myRank = 4, RankInfos = { "1,2,3,4,5,6" } });
        // The first row has five fields and is dropped. The second has six, and the number in
        // angle brackets in its last field is turned into the text it refers to.
        Store.ResRankInfoMessage(new() { RankType = 3, myRank = 9, RankInfos = { "1,2,3,4,5", $"a,b,c,d,e,<{(int)BossText.Go}>" } });

        Assert.Null(Store.GetTypeRankInfo(1));
        Assert.Equal(BossText.Go.Format(), Assert.Single(Store.GetTypeRankInfo(3)!).rankinfos[5]);
        // Only the rows of the earlier ranking are gone; the player's own rank in it stays.
        Assert.Equal((4, 9), (Me.GetMainPlayerRankByType(1), Me.GetMainPlayerRankByType(3)));
    }

    [Fact]
    public void An_update_of_rewards_replaces_a_known_one_and_appends_a_new_one()
    {
        List<string> heard = [];
        DelegateManager.UpdateUIWelfare = (type, _) => heard.Add($"list {type}");
        DelegateManager.UpdateUIWelfareItem = reward => heard.Add($"item {reward.index}");
        Store.ResActivityMessage(new() { menus = { 10, 20 } });
        Store.ResActivityMessage(new() { type = 20, indexRewards = { new IndexReward { index = 0 }, new IndexReward { index = 1 } } });
        IndexReward[] changes = [new() { index = 0 }, new() { index = 2 }];
        // Index 0 is known, so only that item is announced; index 2 is new, so the whole list is
        // announced again.
        Store.ResActivityMessage(new() { type = 20, update = true, indexRewards = { changes[0], changes[1] } });

        Assert.Equal(["list 20", "item 0", "list 20"], heard);
        Assert.Equal([0, 1, 2], Store.rewardsList[20].indexRewards.Select(reward => reward.index));
        Assert.Same(changes[0], Store.rewardsList[20].indexRewards[0]);
        Assert.Equal([10, 20], Store.ActivityIDs);

        Store.Clear();
        Assert.Equal((0, 0), (Store.rewardsList.Count, Store.ActivityIDs.Count));
    }

    [Fact]
    public void A_missed_day_is_made_up_for_only_at_a_price_that_was_named_and_agreed_to()
    {
        // This cost names no item, only an amount, so no question may appear.
        Store.ResReSignMessage(new() { index = 3, cost = "20" });
        Assert.Null(Box.Current);
        Store.ResReSignMessage(new() { index = 4, cost = "1101001:20" });
        Click(Box, "Box/btn_canel");
        Store.ResReSignMessage(new() { index = 5, cost = "1101001:20" });
        Click(Box, "Box/btn_ok");

        // Single also proves that the cancelled question about index 4 sent nothing.
        Assert.Equal(
            (10, 5, 5, true), Sent<ReqIndexRewardMessage>().Select(sent => (sent.type, sent.act, sent.index, sent.confirm)).Single());
    }

    [Fact]
    public void The_calendars_bosses_are_filed_by_kind_and_replaced_by_model()
    {
        Store.ResBossListInfoMessage(
            new() { bossInfo = { new() { type = 1, typeName = 7, modelID = 5, level = 1 }, new() { type = 2, modelID = 5 } } });
        // Same kind and same model as before, with another name and level. The kind keeps its
        // first name, 7, while the boss is replaced and has level 2. Model 5 of kind 2 is a
        // separate entry.
        Store.ResBossListInfoMessage(new() { bossInfo = { new() { type = 1, typeName = 8, modelID = 5, level = 2 } } });

        Assert.Equal([1, 2], Store.BossCache.Keys);
        Assert.Equal(
            (7, 2), (Store.BossCache[1].bossTypeName, Assert.Single(Store.BossCache[1].BossItemCache.Values).level));
    }
}
