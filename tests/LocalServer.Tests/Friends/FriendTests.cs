using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class FriendTests : SocialTest
{
    [Fact]
    public void Only_an_application_that_was_made_can_be_accepted_and_both_then_part_together()
    {
        Accept();
        Assert.Empty(Of(Bo).Friends);

        Interact(Ann, InteractType.AddFriend, Bo.RoleId);
        Interact(Ann, InteractType.AddFriend, Bo.RoleId);
        Assert.Equal("甲一", Assert.Single(Bo.Take<ResClickInteractMessage>()).playerSnap!.name);
        Accept();
        Assert.Equal([Bo.RoleId], LastList(Ann, RelationType.Friend).Select(friend => friend.id));
        Assert.Empty(Of(Bo).Applicants);

        Interact(Bo, InteractType.DelFriend, Ann.RoleId);
        Assert.Equal([Bo.RoleId], Assert.Single(Ann.Take<ResRelationListUpdateMessage>()).delIDs);
        Assert.Empty(Of(Ann).Friends.Concat(Of(Bo).Friends));
    }

    [Fact]
    public void The_black_list_ends_a_friendship_and_keeps_out_words_letters_and_applications()
    {
        Befriend();
        Interact(Bo, InteractType.AddBlankList, Ann.RoleId);
        int mails = Of(Bo).Mails.Count;
        Bo.Discard();

        Whisper(Ann, Bo.RoleId, "喂");
        Interact(Ann, InteractType.AddFriend, Bo.RoleId);
        Ann.Send(new Chat_ReqChatMessage { content = "喂" });
        Ann.Send(new ReqSendMailMessage { targetName = "乙二", title = "喂" });
        Assert.Empty(Whispers(Bo));
        Assert.Empty(Bo.Take<Chat_ResChatMessage>());
        Assert.Equal((0, 0, mails), (Of(Ann).Friends.Count, Of(Bo).Applicants.Count, Of(Bo).Mails.Count));
    }

    [Fact]
    public void Friends_hear_at_once_that_a_game_has_ended()
    {
        Befriend();
        Ann.Discard();
        Bo.Dispose();
        Server.Advance(0.1f);
        Assert.False(Assert.Single(Ann.Take<ResRelationListUpdateMessage>()).reObjs.Single().isOnline);
    }

    [Theory]
    [InlineData(Flower, 2, 20)]
    [InlineData(Flower, 4, 0)]
    [InlineData(Flower, 0, 0)]
    [InlineData(Flower, -1, 0)]
    [InlineData(Horn, 1, 0)]
    public void Flowers_that_are_held_raise_the_intimacy_of_both_and_with_it_their_strength(int item, int count, int intimacy)
    {
        Befriend();
        Bag.Give(Of(Ann), [new Amount(Flower, 3), new Amount(Horn, 1)], Reason.Console);
        long health = PlayerOf(Bo).MaxHp;
        Ann.Send(new ReqSendFlowerToFriendMessage { targetID = Bo.RoleId, goodsId = item, num = count });

        Assert.Equal(intimacy, Assert.Single(LastList(Bo, RelationType.Friend)).intimacy);
        Assert.Equal((3 - intimacy / 10, 1), (Bag.Count(Of(Ann), Flower), Bag.Count(Of(Ann), Horn)));
        Assert.Equal(intimacy > 0, PlayerOf(Bo).MaxHp > health);

        Interact(Ann, InteractType.DelFriend, Bo.RoleId);
        Assert.Equal(health, PlayerOf(Bo).MaxHp);
    }

    [Fact]
    public void Recommended_bots_accept_and_a_lonely_player_is_asked()
    {
        Interact(Ann, InteractType.RecoFirend, 0);
        var all = new ReqClickInteractMessage();
        all.pIds.AddRange(LastList(Ann, RelationType.Recommend).Select(player => player.id));
        Ann.Send(all);
        Server.Advance(2.1f);
        Assert.Equal(all.pIds.Where(id => id != Bo.RoleId).Order(), Of(Ann).Friends.Keys.Order());
        Assert.Single(Of(Ann).Mails);

        Bo.Send(new ReqRespondApplyMessage { appList = { Ann.RoleId } });
        Server.Execute("clock +1h");
        Server.Advance(0.1f);
        long asker = Assert.Single(Of(Bo).Applicants);
        Assert.True(Server.Roster.Find(asker)!.IsBot);
        Assert.Equal(Of(Bo).ServerId, Bo.Take<ResClickInteractMessage>().Last().playerSnap!.serverId);
        Assert.Empty(Of(Ann).Applicants);

        // Who wants no company is left alone.
        Bo.Send(new ReqRespondApplyMessage { appList = { asker } });
        Server.Execute("clock +1h");
        Server.Advance(0.1f);
        Assert.Empty(Of(Bo).Applicants);
    }

    [Fact]
    public void A_bot_as_a_friend_fulfils_the_step_of_the_main_line()
    {
        Server.Get<QuestFeature>().CompleteThrough(PlayerOf(Ann), 1001015);
        HeldQuest step = Of(Ann).Quests.Single(quest => quest.Id == 1001016);
        step.State = QuestState.Doing;
        Interact(Ann, InteractType.AddFriend, Server.Roster.Bots.First().Id);
        Assert.Equal(QuestState.Doing, step.State);
        Server.Advance(2.1f);
        Assert.Equal(QuestState.Done, step.State);
    }

    [Fact]
    public void A_killer_becomes_an_enemy_until_forgiven_unless_it_is_a_friend()
    {
        for (int i = 0; i < 2; i++) Server.Raise(new Killed(PlayerOf(Ann), PlayerOf(Bo)));
        Assert.Equal(Ann.RoleId, Assert.Single(LastList(Bo, RelationType.Enemy)).id);
        Interact(Bo, InteractType.DelEnemy, Ann.RoleId);
        Assert.Empty(LastList(Bo, RelationType.Enemy));

        Befriend();
        Server.Raise(new Killed(PlayerOf(Ann), PlayerOf(Bo)));
        Assert.Empty(Of(Bo).Enemies);
    }

    private static List<PlayerSnap> LastList(HeadlessClient client, RelationType type) =>
        client.Take<ResRelationListMessage>().Last(list => list.type == type).playerSnaps;

    private void Accept() => Bo.Send(new ReqRespondApplyMessage { respond = true, appList = { Ann.RoleId } });

    private void Befriend()
    {
        Interact(Ann, InteractType.AddFriend, Bo.RoleId);
        Accept();
    }
}
