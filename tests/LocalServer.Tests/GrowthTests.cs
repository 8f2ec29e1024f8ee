/*
 * Tests growth requests from both sides: those not due are refused with the right text and take
 * nothing from the purse, and those granted are seen by a bystander and still hold after a
 * restart. Both tests send client messages for GrowthTest's role, whose level and items come from
 * server commands. The same passive, title and dress appear in both, refused in the first and
 * granted in the second.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class GrowthTests : GrowthTest
{
    private const int DressFragment = 1471001;
    private const int Dress = 3411;
    private const int FirstNodeTitle = 170001;
    private const int Passive = 11;

    [Theory]
    [InlineData("another's skill", SkillText.NotYours)]
    [InlineData("a monster's skill", SkillText.NotYours)]
    [InlineData("another's passive", SkillText.NotYours)]
    [InlineData("an early passive", SkillText.LevelTooLow)]
    [InlineData("an early peak skill", SkillText.LevelTooLow)]
    [InlineData("another's peak skill", SkillText.NotYours)]
    [InlineData("a locked skill on a button", SkillText.NotForThisButton)]
    [InlineData("a skill in the attack's place", SkillText.NotForThisButton)]
    [InlineData("a title not held", TitleText.NotHeld)]
    [InlineData("a fashion not owned", FashionText.NotOwned)]
    [InlineData("a fashion not earned", FashionText.NotEarned)]
    [InlineData("an empty cabinet", FashionText.TooLittleTreasure)]
    [InlineData("an empty store", CultivationText.NotFull)]
    public void What_is_not_due_is_refused_and_costs_nothing(string wish, Enum refusal)
    {
        Server.Execute("level 10");
        int[] purse = [ItemIds.Money, ItemIds.Cultivation, ItemIds.PeakPoints];
        // The purse must hold something, or the check that nothing was taken would prove nothing.
        foreach (int item in purse) Give(item, 9000);
        // The last arm serves "an empty store". A misspelt name from the cases above would land
        // there too, and show up only as a wrong refusal text.
        Client.Send(wish switch
        {
            "another's skill" => new ReqLearnSkillMessage { skillId = 20101 },
            "a monster's skill" => new ReqLearnSkillMessage { skillId = 70001 },
            "another's passive" => new ReqLearnedPassiveSkillMessage { passiveSkillType = 21 },
            "an early passive" => new ReqLearnedPassiveSkillMessage { passiveSkillType = Passive },
            "an early peak skill" => new ReqLearnSkillMessage { skillId = PeakAttack },
            "another's peak skill" => new ReqLearnSkillMessage { skillId = 79002 },
            "a locked skill on a button" => new ReqPlayerHotkeyMessage { hotKey = { new HotKey { key = 1, value = 10401 } } },
            "a skill in the attack's place" => new ReqPlayerHotkeyMessage { hotKey = { new HotKey { key = 0, value = Thrust } } },
            "a title not held" => new ReqShowOrHideTitleMessage { type = 1, titleid = FirstNodeTitle },
            "a fashion not owned" => Wish(FashionWish.Wear, Dress),
            "a fashion not earned" => Wish(FashionWish.Unlock, 3111),
            "an empty cabinet" => Wish(FashionWish.RaiseCabinet),
            _ => new ReqAttenOperMessage { type = 3, mul = 1 },
        });

        AssertTold(Client, refusal);
        Assert.All(purse, item => Assert.Equal(9000, Held(item)));
    }

    [Fact]
    public void Title_fashion_and_realm_are_seen_by_another_and_all_outlasts_a_restart()
    {
        Server.Execute("level 30");
        Give(ItemIds.Money, 200);
        Give(ItemIds.Cultivation, 60);
        // Unlocking the dress uses up all ten, as the 0 in the last check shows.
        Give(DressFragment, 10);
        // Stands two steps away, to be told of the title and the dress as they change.
        HeadlessClient other = At(Town, 62, 60, "守夜");

        // Learning and the step to level 2 both say level 1.
        for (int i = 0; i < 2; i++)
            Client.Send(new ReqLearnedPassiveSkillMessage { passiveSkillType = Passive, passiveSkillLevel = 1 });
        Assert.Equal(RealmAnswer.Done, AskRealm(RealmFeature.Raise));
        Client.Send(Wish(FashionWish.Unlock, Dress));
        Client.Send(Wish(FashionWish.Wear, Dress));
        // Sent after the realm was raised. In the other test, which raises nothing, the same
        // request is told that the title isn't held.
        Client.Send(new ReqShowOrHideTitleMessage { type = 1, titleid = FirstNodeTitle });
        Assert.True(other.Take<ResShowOrHideTitleMessage>().Single().titleInfo.Single().show);
        Assert.Equal(Dress, other.Take<ResArtifactWearMessage>().Single().artifactWear.Single().modelId);
        // Read now, because the restart ends this link and both values are needed after it.
        long id = Me.Id;
        long power = Me.Power;

        Restart();
        Client = Return();
        // The role is back before the watcher, so it's among the objects shown to the watcher on
        // entry. Some of those may be no person, hence the null check in the search.
        PlayerAttribute seen = Return("守夜")
            .Take<ResMapObjectEnterMapMessage>()
            .SelectMany(entry => entry.mapObjects)
            .First(each => each.person?.id == id).person!;
        // One raise after level 30 gives realm 31, and the two lessons below give the passive
        // level 2.
        Assert.Equal(
            (31, FirstNodeTitle, Dress), (seen.realm, seen.titleInfo!.titleid, seen.artifactWear.Single().modelId));
        Assert.Equal((power, 2, 0), (Me.Power, Me.PassiveSkills[Passive], Held(DressFragment)));
    }
}
