/*
 * Checks strengthening, recasting, inlaying, suits, composing and bloodstones through the requests
 * that a client sends. The constructor gives one character level 30, a robe and a fixed stock of
 * materials, and many expected numbers count from that stock. A test sends requests through
 * _client and then compares the answers with the character's own record, read through Me and Worn.
 * Holdings turns the belongings into text, so that a refusal can be shown to have changed nothing
 * and a restart to have lost nothing.
 */
using System.Text.Json;
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class ForgeTests : ServerTest
{
    private const int Weapon = 301, Clothes = 306, InboxFunction = 231;
    /// <summary>
    /// The first two robes share a step and the third does not. A suit passes only within a step,
    /// and a recipe refuses a robe of the wrong one.
    /// </summary>
    private const int Robe = 1306023, SameStepRobe = 1306024, LaterRobe = 1306033;
    private const int Stone = 1400001, Sand = 1400002, Dust = 1400003, Silk = 1400005;
    private const int GreenGem = 1701001, RedGem = 1702001, Bloodstone = 1706001;

    /// <summary>
    /// Tests that restart the server put the returned client here, so that the helpers and Dispose
    /// use the current one.
    /// </summary>
    private HeadlessClient _client;

    public ForgeTests()
    {
        _client = InWorld();
        Server.Execute("level 30");
        Server.Execute($"wear {Robe}");
        // The tests count from these amounts: a suit that costs 3 silk, for example, must leave
        // 197.
        foreach (int kind in (int[])[Stone, Sand, Dust, Silk]) Give(kind, 200);
        Give(ItemIds.Money, 100_000);
        Give(ItemIds.BoundGems, 100);
    }

    /// <summary>
    /// Searched by name at each use, so after a restart it gives the character that was loaded
    /// again and not the old object.
    /// </summary>
    private Character Me => Server.Roster.Named("提灯")!;

    private Item Worn => Me.Worn[Clothes];

    public override void Dispose()
    {
        // The client leaves before the server it is connected to is taken down.
        _client.Dispose();
        base.Dispose();
    }

    [Fact]
    public void A_bad_request_is_refused_with_its_reason_and_changes_nothing()
    {
        long gem = Give(GreenGem, 2);
        long blood = Give(Bloodstone);
        long piece = Give(Robe);
        long other = Give(Robe);
        long wrongStep = Give(LaterRobe);
        // The id of a real item that belongs to somebody else. It must be answered as if the item
        // did not exist.
        long theirs = PlayerOf(InWorld("旁人")).Character.Worn[Weapon].Id;
        // This recipe wants more than two robes, all of the right step. The cases below offer two,
        // then a third of the wrong step, one robe named twice, and the one being worn.
        int orangeRobe = RecipeOf(SameStepRobe);
        // Level 50 and star 30 bring the weapon to its limits. The clothes have no star yet, so
        // asking for star 30 is outdated: a request has to name the very next star.
        Me.SlotLevels[Weapon] = 50;
        Me.SlotStars[Weapon] = 30;
        (IMessage Request, Enum Reason)[] cases =
        [
            (new ReqStrengthenUpMessage { ID = 305 }, ForgeText.NothingWorn),
            (new ReqDeComposeMessage { item = { new() { id = piece, count = 1 }, new() { id = piece, count = 1 } } }, BagText.BadCount),
            (new ReqStrengthenUpMessage { ID = Weapon }, ForgeText.RealmTooLow),
            (new ReqRefinelevelUpMessage { ID = Clothes, UpLevel = 30 }, ForgeText.Outdated),
            (new ReqRefinelevelUpMessage { ID = Weapon, UpLevel = 31 }, ForgeText.AtTheTop),
            (Recast(theirs), ItemText.Gone),
            (Recast(Me.Worn[Weapon].Id), ForgeText.NothingToRecast),
            (Recast(Worn.Id, 0, 1, 2, 3), ForgeText.BadLocks),
            (Recast(Worn.Id, 1, 1), ForgeText.BadLocks),
            (Recast(Worn.Id, -1), ForgeText.BadLocks),
            (new ReqRefineMakeSureMessage { ID = Worn.Id }, ForgeText.NothingToTake),
            (new ReqBloodStoneOperMessage { goodsId = blood, hole = 1, jewesId = gem }, ForgeText.Outdated),
            (new ReqBloodStoneOperMessage { goodsId = piece, jewesId = gem }, ForgeText.Outdated),
            (new ReqBloodStoneOperMessage { goodsId = blood, jewesId = blood }, ForgeText.WrongMaterials),
            (new ReqSuitActMessage { equipId = piece, equipPos = Clothes }, ItemText.Gone),
            (new ReqSuitActMessage { equipId = Me.Worn[Weapon].Id, equipPos = Weapon }, ForgeText.NoFurtherSuit),
            (new ReqComposeMessage { goodsmodelid = Robe, goodsnumber = 1 }, ForgeText.NoRecipe),
            (new ReqComposeMessage { goodsmodelid = Sand, goodsnumber = -1 }, BagText.BadCount),
            (new ReqComposeMessage { goodsmodelid = Sand, goodsnumber = int.MaxValue }, BagText.BadCount),
            (new ReqComposeMessage { goodsmodelid = GreenGem + 1, goodsnumber = 1 }, BagText.NotEnough),
            (Compose(orangeRobe, piece, other), ForgeText.WrongMaterials),
            (Compose(orangeRobe, piece, other, wrongStep), ForgeText.WrongMaterials),
            (Compose(orangeRobe, piece, other, other), ItemText.Gone),
            (Compose(orangeRobe, piece, other, Worn.Id), ItemText.Gone),
            (Compose(RecipeOf(1301224)), ItemText.WrongOccupation),
            (Compose(RecipeOf(1306064)), ItemText.LevelTooLow),
        ];

        // Taken once, before the first case, so even a small loss in one case shows in the checks
        // that follow.
        string before = Holdings();
        foreach ((IMessage request, Enum reason) in cases)
        {
            _client.Discard();
            _client.Send(request);
            AssertTold(_client, reason);
            Assert.Equal(before, Holdings());
        }
    }

    [Fact]
    public void An_inlay_needs_an_exact_text_an_open_hole_a_fitting_stone_and_room_for_what_comes_out()
    {
        long green = Give(GreenGem, 3);
        long red = Give(RedGem);

        // A gem that another replaces, or that is taken out, comes back.
        for (int i = 0; i < 2; i++) Assert.Equal([0], Inlay($"{{0:{green}}}"));
        Assert.Equal([0], Inlay("{0:0}", type: 2));
        // Two inlays and a removal have brought back as many gems as they used.
        Assert.Equal(3, Bag.Count(Me, GreenGem));

        Assert.Equal([0], Inlay($"{{0:{green}}}"));
        // Robes fill the free cells, and the two gems left in the bag become bound. The unbound
        // gem in the hole can then neither join their stack nor find a cell when it comes out.
        Give(Robe, Me.Bag.FreeCells);
        Me.Bag.Find(green)!.Bound = true;
        string before = Holdings();
        // The text must match exactly: no missing brace, stray comma, leading zero, line break or
        // repeated hole, and no number too large for a long. A gem of the wrong kind, or an item
        // that is no gem, gets the same answer.
        foreach (string text in (string[])[
            "", "{}", $"0:{green}", $"{{0:{green},}}", $"{{0:0{green}}}", $"{{6:{green}}}", $"{{0:{green}}}\n",
            $"{{0:{green},0:{green}}}", $"{{1:{green}0:{green}}}", "{0:9999999999999999999}", $"{{0:{red}}}", $"{{0:{Worn.Id}}}{{1:1}}"])
        {
            Assert.Equal([5], Inlay(text));
        }

        // The text is well formed, but no item has the id 1.
        Assert.Equal([2], Inlay("{0:1}"));
        // Three closed holes in one request are answered by a single state.
        Assert.Equal([3], Inlay($"{{3:{green},4:{green},5:{green}}}"));
        Assert.Equal([4], Inlay($"{{0:{green}}}"));
        // Taking the gem out needs the same room as replacing it, so both fail while the bag is
        // full.
        Assert.Equal([4], Inlay("{0:0}", type: 2));
        Assert.Equal(before, Holdings());
    }

    [Fact]
    public void A_recast_keeps_our_own_value_under_a_lock_and_its_result_waits_over_a_restart()
    {
        string[] before = Worn.RandomAttributes.Split(',');
        _client.Send(Recast(Worn.Id, 2));
        // Recast sends a made-up value of 9999 with the lock, but the offer must repeat the value
        // that the server holds. The robe itself stays unchanged until the offer is accepted.
        Assert.Equal(before[2], Worn.RecastOffer.Split(',')[2]);
        Assert.Equal(before, Worn.RandomAttributes.Split(','));
        // An entry is a kind and a value joined by an underscore, and no kind may appear twice in
        // an offer.
        Assert.Distinct(Worn.RecastOffer.Split(',').Select(entry => entry.Split('_')[0]));

        _client.Send(new ReqStrengthenUpMessage { strengType = 1 });
        _client.Send(new ReqRefinelevelUpMessage { ID = Clothes, UpLevel = 1 });
        _client.Send(new ReqSuitActMessage { equipId = Worn.Id, equipPos = Clothes });
        Inlay($"{{0:{Give(GreenGem)}}}");
        string holdings = Holdings();
        long power = Me.Power;
        Restart();
        _client = Return();
        _client.Send(new ReqBackpackListMessage { bagType = (int)BagType.bag, type = 1 });

        // Power is worked out from strengthening, star, suit and gem, so an equal power shows that
        // they count again after loading.
        Assert.Equal((holdings, power), (Holdings(), Me.Power));
        Assert.Equal(before.Length, Assert.Single(_client.Take<ResObjRefineMessage>()).update!.randomvalue.Count);
        Assert.Contains(_client.Take<ResStrengthenUpInfoMessage>(), slot => slot is { pos: Clothes, goodid: 306001, upStarLevel: 1 });

        // Read after the restart, so what is accepted is the offer that was loaded and not one
        // remembered by the test.
        string offer = Worn.RecastOffer;
        _client.Send(new ReqRefineMakeSureMessage { ID = Worn.Id });
        Assert.Equal(offer, Worn.RandomAttributes);
        _client.Discard();
        _client.Send(new ReqRefineMakeSureMessage { ID = Worn.Id });
        AssertTold(_client, ForgeText.NothingToTake);
    }

    [Fact]
    public void A_failed_strengthening_costs_its_price_and_is_no_success()
    {
        _client.Discard();
        for (int i = 0; i < 20; i++)
        {
            // Set back before each try, so that all twenty start from level 45 at the same odds
            // and price.
            Me.SlotLevels[Clothes] = 45;
            _client.Send(new ReqStrengthenUpMessage { ID = Clothes });
            bool rose = Me.SlotLevels[Clothes] == 46;
            // Exactly one of the two answers must come: success when the level rose, otherwise the
            // notice of failure.
            Assert.Equal((rose, !rose), (
                _client.Take<ResStrengthenUpMessage>().Count == 1,
                _client.Take<ResPopMessage>().Exists(tip => tip.contentID == (int)ForgeText.StrengtheningFailed)));
        }

        // Twenty tries at ten stones each use up the 200, whether they succeeded or not.
        Assert.Equal(0, Bag.Count(Me, Stone));
        Assert.False(Me.RedPoints[82]);
    }

    [Fact]
    public void A_bloodstone_fills_at_last_loses_no_gem_and_gives_them_back_when_resolved()
    {
        long blood = Give(Bloodstone + 1);
        long gems = Give(RedGem, 6);
        Item stone = Me.Bag.Find(blood)!;
        Give(Stone, 500);
        // Thirty tries for five holes. The request names the next empty hole, so a failed try
        // repeats the same hole, and once the stone is full the remaining tries change nothing.
        for (int i = 0; i < 5 * 6; i++)
        {
            _client.Send(new ReqBloodStoneOperMessage { goodsId = blood, hole = stone.Stones.Count, jewesId = gems });
        }

        // Five of the six gems sit in the stone and one is left, so the failures cost none.
        Assert.Equal((5, 1, 0), (stone.Stones.Count, Bag.Count(Me, RedGem), stone.Luck));

        _client.Send(new ReqDeComposeMessage { item = { new ItemAttribute { id = blood, count = 1 } } });
        Assert.Equal(6, Bag.Count(Me, RedGem));
    }

    [Fact]
    public void No_dot_advises_a_bloodstone_that_is_worth_less()
    {
        Server.Execute("level 40");
        Server.Execute("wear 1306043");
        Inlay($"{{4:{Give(GreenGem + 3)}}}");
        long blood = Give(Bloodstone);
        _client.Send(new ReqBloodStoneOperMessage { goodsId = blood, jewesId = Give(RedGem) });
        // The dot stays off while the gem in hole 4 is worth more than the bloodstone, and comes
        // on below once that hole is empty.
        Assert.Equal((1, false), (Me.Bag.Find(blood)!.Stones.Count, Me.RedPoints[83]));

        Inlay("{4:0}", type: 2);
        Assert.True(Me.RedPoints[83]);
    }

    [Fact]
    public void A_suit_passes_to_a_piece_of_the_same_step_and_is_otherwise_refunded()
    {
        Item first = Worn;
        _client.Send(new ReqSuitActMessage { equipId = first.Id, equipPos = Clothes });
        Server.Execute($"wear {SameStepRobe}");
        // The suit moves to the new robe and leaves the old one, at no further cost in silk.
        Assert.Equal((0, 1, 197), (first.Suit, Worn.Suit, Bag.Count(Me, Silk)));

        Server.Execute($"wear {LaterRobe}");
        // A robe of another step cannot take the suit over, so its silk and money come back in
        // full.
        Assert.Equal((0, 200, 100_000), (Worn.Suit, Bag.Count(Me, Silk), Bag.Count(Me, ItemIds.Money)));
        Assert.All(Me.Bag.Items, item => Assert.Equal(0, item.Suit));
    }

    [Fact]
    public void Composing_twice_by_a_double_click_makes_one_and_gives_back_the_stones()
    {
        long[] pieces = [.. Enumerable.Range(0, 5).Select(_ => Give(Robe))];
        Inlay($"{{0:{Give(GreenGem)}}}", equipment: pieces[0]);
        // One bound piece among the five is enough to bind the product.
        Me.Bag.Find(pieces[4])!.Bound = true;
        for (int click = 0; click < 2; click++) _client.Send(Compose(RecipeOf(SameStepRobe), pieces));

        // The second click names pieces that are already gone, so it fails and makes nothing.
        Assert.Equal([true, false], _client.Take<ResHechengMessage>().Select(answer => answer.success));
        Assert.Equal((0, 1), (Bag.Count(Me, Robe), Bag.Count(Me, GreenGem)));
        Assert.True(Assert.Single(Me.Bag.Items, item => item.ModelId == SameStepRobe).Bound);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_batch_binds_only_what_bound_materials_have_gone_into(bool byMenu)
    {
        // Bound before the others are given, so that the 26 free gems form a stack of their own.
        Me.Bag.Find(Give(GreenGem, 4))!.Bound = true;
        Give(GreenGem, 26);
        _client.Send(byMenu
            ? new ReqHechengMessage { type = 2, id = RecipeOf(GreenGem + 1) }
            : (IMessage)new ReqComposeMessage { goodsmodelid = GreenGem + 1, goodsnumber = 10 });

        // Three gems make one. The four bound ones go first: three into the first product and one,
        // with two free ones, into the second. Two products are bound and the other eight are not.
        Assert.Equal(
            [(true, 2), (false, 8)], Me.Bag.Items.Where(item => item.ModelId == GreenGem + 1).Select(item => (item.Bound, item.Count)));
    }

    [Theory]
    [InlineData("thrown away")]
    [InlineData("sold")]
    [InlineData("auctioned")]
    public void A_piece_that_is_given_up_leaves_its_gem_and_the_price_of_its_suit(string way)
    {
        long piece = Give(Robe);
        // Set directly, without paying, so the three silk that come back stand out against the
        // amount counted next.
        Me.Bag.Find(piece)!.Suit = 1;
        long silk = Bag.Count(Me, Silk);
        Inlay($"{{0:{Give(GreenGem)}}}", equipment: piece);
        _client.Send(way switch
        {
            "sold" => new ReqShopSaleMessage { goodsList = { piece } },
            "auctioned" => new ReqPubAuctionMessage { itemId = piece, num = 1, totalPrice = 20 },
            _ => (IMessage)new ReqUseGoodBackpackMessage { gID = piece, count = 1 },
        });
        Assert.Equal((0, 1, silk + 3), (Bag.Count(Me, Robe), Bag.Count(Me, GreenGem), Bag.Count(Me, Silk)));
        Assert.All(Server.Get<AuctionFeature>().Lots, lot => Assert.Empty(lot.Item.Stones));
    }

    [Fact]
    public void A_piece_keeps_its_gem_in_the_warehouse_and_in_a_letter_also_over_a_restart()
    {
        long stored = Give(Robe);
        long mailed = Give(Robe);
        foreach (long piece in (long[])[stored, mailed]) Inlay($"{{0:{Give(GreenGem)}}}", equipment: piece);
        _client.Send(new ReqBackpackInOutStoreMessage { goodsId = stored, num = 1, type = 1 });
        Me.OpenedFunctions.Add(InboxFunction);
        // The piece leaves the bag before the bag is filled, so its cell is filled too. Giving it
        // back then finds no room, and it goes out in a letter.
        Item parcel = Bag.Take(Me, mailed, 1)!;
        Give(LaterRobe, Me.Bag.FreeCells);
        Bag.Give(Me, [parcel], Reason.Moved);

        Restart();
        _client = Return();
        Item[] pieces = [Me.Warehouse.Find(stored)!, Me.Mails.SelectMany(mail => mail.Attachments).Single(item => item.Id == mailed)];
        Assert.All(pieces, piece => Assert.Equal(GreenGem, piece.Stones[0].ModelId));
    }

    // Levels 1, 2 and 3 hold 30, 90 and 210 experience, and the third level of the product 280.
    [Fact]
    public void Three_runes_of_one_kind_make_one_that_inherits_their_experience()
    {
        const int Rune = 2301003, OtherRune = 2302003, Recipe = 160201, Experience = 1117001;
        long[] runes = [Give(Rune), Give(Rune), Give(Rune)];
        foreach ((int index, long id) in runes.Index()) Me.Bag.Find(id)!.RuneLevel = index + 1;
        // One rune of another kind, one too many and one too few. None of these may use up the
        // runes needed below.
        foreach (long[] wrong in (long[][])[[runes[0], runes[1], Give(OtherRune)], [.. runes, Give(Rune)], runes[..2]])
        {
            _client.Send(Compose(Recipe, wrong));
            AssertTold(_client, ForgeText.WrongMaterials);
        }

        _client.Send(Compose(Recipe, runes));
        // The three bring 30 + 90 + 210 = 330 experience. The third level of the product takes
        // 280, and the remaining 50 come back as an item.
        Assert.Equal(
            (3, 50), (Me.Bag.Items.Single(item => item.ModelId == Rune + 1).RuneLevel, Bag.Count(Me, Experience)));
    }

    private static ReqObjRefineMessage Recast(long id, params int[] locks)
    {
        var locked = new UpAddonData();
        // Only the index is a true wish; type and value are false on purpose, to show that the
        // server does not take them from the client.
        locked.randomvalue.AddRange(locks.Select(index => new UpAddonRandom { lockIndex = index, type = 401, value = 9999 }));
        return new ReqObjRefineMessage { ID = id, curAddonItem = locked };
    }

    private static ReqHechengMessage Compose(int recipe, params long[] items)
    {
        var request = new ReqHechengMessage { type = 1, id = recipe };
        request.goodsIds.AddRange(items);
        return request;
    }

    /// <summary>
    /// The comma keeps a product from matching a longer number that begins with the same digits.
    /// Single fails when no recipe, or more than one, makes the product.
    /// </summary>
    private int RecipeOf(int product) =>
        Server.Tables["HechengTemplate"].Single(row => row.Text("q_goods").StartsWith($"{product},", StringComparison.Ordinal)).Int("q_id");

    /// <summary>The states of the answer.</summary>
    private int[] Inlay(string text, int type = 1, long? equipment = null)
    {
        // Without a named piece the gems go into the robe being worn.
        _client.Send(new ReqInlayOperateMessage { type = type, equipid = equipment ?? Worn.Id, inlayPosAndGams = text });
        return [.. Assert.Single(_client.Take<ResInlayOperateMessage>()).inlayOperate.Select(hole => hole.state)];
    }

    private long Give(int kind, int count = 1)
    {
        Bag.Give(Me, [new Amount(kind, count)], Reason.Console);
        // The id of the last item in the bag. It fits the gift only when that took a new cell at
        // the end, not when it joined an earlier stack.
        return Me.Bag.Items[^1].Id;
    }

    /// <summary>
    /// Covers the bag, the worn pieces and the levels and stars of the slots. Other values, such as
    /// power, have to be compared separately.
    /// </summary>
    private string Holdings() =>
        JsonSerializer.Serialize(new object[] { Me.Bag.Items, Me.Worn, Me.SlotLevels, Me.SlotStars });
}
