/*
 * Gives a groom traces in marriage, friendship, team, guild, auction, tower, whispers and ladder,
 * then checks how the server treats them when he is deleted, renamed or tied in a ranking. The
 * constructor builds these ties anew for every test, since xUnit makes a new instance for each,
 * and the tests then act through the Groom and Bride clients. The deletion test asks for the lists
 * both at once and after a long absence, and finally searches the database itself.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

/// <summary>A groom whom every feature that keeps other people's ids or names knows of.</summary>
public sealed class EntangledTests : CoupleTest
{
    private const int Stone = 1400001;
    private const int RenameCard = 1211109;
    private const int FivePastNoon = 24;

    public EntangledTests()
    {
        Marry(Groom, Bride);
        Groom.Send(new ReqMakeMarryMessage { marryIndex = FivePastNoon });
        Server.Get<FriendFeature>().AddIntimacy(Of(Groom), Of(Bride), 10);
        // The groom's guild command runs before the bride's with the same guild name. The rune
        // floor of 3 is what the ranking test later ties.
        foreach (string line in new[] { "@阿郎 level 60", "@阿郎 par", "@阿郎 guild 双灯", "@阿妹 guild 双灯", "@阿郎 runefloor 3" })
        {
            Server.Execute(line);
        }

        // An invitation alone makes no team: the bride's answer has to name the groom as owner and
        // accept.
        Groom.Send(new ReqClickInteractMessage { type = InteractType.InviteTeam, targetID = Bride.RoleId });
        Bride.Send(new ReqClickInteractResultMessage { type = InteractType.InviteTeam, owner = Groom.RoleId, result = true });
        Server.Get<AuctionFeature>().PutUp(Of(Groom), Bag.Make(new Amount(Stone, 5))[0], price: 500);
        Server.Get<TowerFeature>().Record([Of(Groom), Of(Bride)], floors: 10, score: 5000);
        Server.Get<WhisperFeature>().Whisper(Of(Groom), Of(Bride), "在吗");
        WinOnLadder();
        // Drops what the preparations sent her, so that the rename test can insist on exactly one
        // message of a type.
        Bride.Discard();
    }

    [Fact]
    public void A_deleted_character_is_left_in_nothing_that_is_saved_or_listed()
    {
        // Kept before the deletion, because the last query still needs the id when the character
        // is gone.
        long gone = Groom.RoleId;
        InLobby("account-阿郎", register: false).Send(new ReqDeletePlayerMessage { playerid = gone });
        // These hold at once, without a restart: the marriage is dissolved, and the team goes on
        // under the bride's id.
        Assert.Equal((null, Bride.RoleId), (Of(Bride).Spouse, TeamFeature.Of(Of(Bride))!.Id));
        Assert.Equal(UnionPost.UNIONBADGE, Of(Bride).Guild!.Members.Single(member => member.Id == Bride.RoleId).Post);
        AskForAllLists();

        // Past the booked wedding, and the end of every round and season.
        Restart(daysLater: 40);
        // The restart ends the old connection, so the later requests need the client of a new
        // login.
        Bride = Return("阿妹");
        AskForAllLists();
        Restart();
        // Looks for the digits of the id anywhere in a saved state, so a leftover is found
        // whatever field or feature holds it.
        Assert.Empty(Server.Database.Query("SELECT key FROM records WHERE instr(state, $1) > 0", row => row.GetString(0), $"{gone}"));
    }

    [Fact]
    public void A_new_name_reaches_the_team_and_the_friends_unasked()
    {
        Server.Execute($"@阿郎 give {RenameCard}");
        // The request wants the id of the item in the bag, not its model number; Single also
        // demands that he holds exactly one card.
        Groom.Send(
            new ReqRenameMessage { type = 1, goodsId = Of(Groom).Bag.Items.Single(item => item.ModelId == RenameCard).Id, newname = "新郎" });
        // The bride has asked for nothing since her messages were discarded, so both messages must
        // have been pushed to her by the rename.
        Assert.Equal("新郎", Bride.Take<ResTeamInfoMessage>().Single().captainName);
        Assert.Equal("新郎", Bride.Take<ResRelationListMessage>().Single().playerSnaps.Single().name);
    }

    [Fact]
    public void The_rune_tower_and_the_rankings_put_the_earlier_of_two_equal_climbers_first()
    {
        // Equal floors leave the time to decide: the bride reached hers one unit of the clock
        // before the groom.
        Of(Bride).RuneFloor = 3;
        Of(Bride).RuneFloorAt = Server.Now - 1;
        Of(Groom).RuneFloorAt = Server.Now;
        Bride.Send(new ReqRuneTowerRankInfoMessage());
        List<Character> ranked = Server.Get<RankingFeature>().Standings(Measure.RuneTower).ConvertAll(standing => standing.Character);
        // IndexOf counts from zero and the reply from one, so the first in the standings must read
        // 1.
        Assert.Equal(ranked.IndexOf(Of(Bride)) + 1, Bride.Take<ResRuneTowerRankInfoMessage>().Single().myRankNum);
        Assert.True(ranked.IndexOf(Of(Bride)) < ranked.IndexOf(Of(Groom)));
    }

    private void WinOnLadder()
    {
        // The page comes first because the challenge must name an opponent whom its reply offers.
        Groom.Send(new ReqTiamTiPlayerInfoMessage());
        Groom.Send(new ReqChallengeTianTiMessage
        {
            playerId = Groom.Take<ResTianTiPlayerInfoMessage>().Single().playerSnapInfo[0].playerSnap!.id,
        });
        LoadInstance(Groom);
        Server.Advance(3.5);
        Role opponent = ((BattleRules)PlayerOf(Groom).Line!.Rules!).Combatants[1].Role;
        // A blow as large as the opponent's remaining health ends the fight at once, whatever the
        // groom's strength.
        Server.Get<Combat>().Hurt(PlayerOf(Groom), opponent, opponent.Hp);
        // Stops a failed preparation here, before a test could pass without the groom being on the
        // ladder.
        Assert.NotEqual(0, Server.Get<LadderFeature>().RankOf(Of(Groom)));
    }

    /// <summary>One that stumbles over a missing character logs a fault.</summary>
    private void AskForAllLists()
    {
        // The replies are not examined here. The last entry spreads into one request per row of
        // the ranking table, so a new row there is covered without a change.
        IMessage[] requests =
        [
            new ReqTiamTiPlayerInfoMessage(),
            new ReqGetAdoreInfoMessage(),
            new ReqShowListMessage(),
            new ReqKaifuKHAllMessage { moduleType = (int)EventModule.Carnival },
            new ReqUnionListMessage(),
            new ReqUnionBaseMessage { baseType = UnionBase.MEMBERLIST },
            new ReqsLDTRankInfoMessage(),
            new ReqMarryListsMessage(),
            new ReqAuctionsMessage { auctionTypeId = 1000 }, new ReqRelationListMessage { type = RelationType.RecentContacts },
            .. Server.Tables["srv_Ranking"].Select(row => new ReqRankInfoMessage { RankType = row.Int("id") }),
        ];
        foreach (IMessage request in requests) Bride.Send(request);
    }
}
