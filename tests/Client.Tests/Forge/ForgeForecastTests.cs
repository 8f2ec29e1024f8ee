/*
 * Compares what the forge and compose panels announce with what the server does. For each panel a
 * method brings it to the point just before its button is pressed and reads costs, gains and power
 * from the labels into a Forecast; the test then runs Act and compares the server's bag, sheet and
 * power before and after. A second test does this for the power gained by changing a piece of a
 * full suit. The third repeats a chance-based action many times and compares the share of
 * successes with the odds on the label.
 */
using System.Text.RegularExpressions;
using com.proto;
using Kel.LocalServer;

namespace Kel.Tests;

/// <summary>What a panel shows beforehand is what the server then takes and gives.</summary>
public sealed partial class ForgeForecastTests : ForgeTest
{
    /// <param name="Bag">By kind of item, how its count will change.</param>
    /// <param name="Attributes">By name, how much each will grow.</param>
    /// <param name="Power">Where the panel names it.</param>
    private sealed record Forecast(Action Act, (int Kind, long Change)[] Bag, (string Name, long Gain)[] Attributes, long? Power = null);

    [Theory]
    [InlineData("strengthen")]
    [InlineData("star")]
    [InlineData("recast")]
    [InlineData("inlay")]
    [InlineData("bloodstone")]
    [InlineData("suit")]
    [InlineData("compound")]
    [InlineData("resolve")]
    [InlineData("compose")]
    public void The_forecast_comes_true(string panel)
    {
        // Building a forecast already gives items and presses buttons, so the bag, the sheet and
        // the power may be read only after it.
        Forecast forecast = panel switch
        {
            "strengthen" => Strengthen(),
            "star" => Star(),
            "recast" => Recast(),
            "inlay" => Inlay(),
            "bloodstone" => FillBloodstone(),
            "suit" => Suit(),
            "compound" => Compound(),
            "resolve" => Resolve(),
            _ => Compose(),
        };
        // An empty forecast would agree with an action that did nothing at all.
        Assert.NotEmpty(forecast.Bag);
        (int, long)[] bag = BagOnServer();
        (string, long)[] sheet = SheetOnServer();
        long power = OnServer.Power;

        forecast.Act();

        // Difference with nothing before it merges repeated kinds, drops zeros and sorts, which
        // puts the forecast into the same form as the measured change.
        Assert.Equal(Difference([], forecast.Bag), Difference(bag, BagOnServer()));
        Assert.Equal(Difference([], forecast.Attributes), Difference(sheet, SheetOnServer()));

        // The client rounds each part, and the server the sum.
        if (forecast.Power is { } gain) Assert.InRange(OnServer.Power - power, gain - 2, gain + 2);
    }

    [Theory]
    [InlineData(1306052, 0)]
    [InlineData(Robe, 2)]
    public void The_gain_of_a_piece_counts_what_the_suit_loses(int robe, int suit)
    {
        // Together with the pieces already worn these fill all six places, so that changing the
        // robe breaks into a complete suit.
        foreach (int kind in (int[])[1302043, 1303043, 1304043, 1305043]) Do($"wear {kind}");
        Give(GoodsId.Money, 90_000);
        foreach (int kind in (int[])[Dust, Silk]) Give(kind, 99);
        // Walks a copy, because the answers to the messages can change Equipment during the loop.
        foreach ((EquipPos slot, Goods piece) in Me.Equipment.ToArray())
            Send(new ReqSuitActMessage { equipId = piece.ID, equipPos = (int)slot });
        Assert.Equal(6, UISuit.GetSuitNum(1));

        Do("level 50");
        // Made by hand on the server, so that its suit can be set before the client gets to see
        // it.
        Item other = Server.Get<BagFeature>().Make(new Amount(robe, 1))[0];
        other.Suit = suit;
        Server.Get<BagFeature>().Give(OnServer, [other], Reason.Kill);
        // Lets the new robe reach the client, where Held looks for it.
        Frames(4);
        int gain = Held(robe).GetGainOver(Worn);
        // Read after the rise in level, which therefore does not count towards the gain.
        long before = OnServer.Power;
        Use(Held(robe), GoodUseType.EquipMent);
        Assert.InRange(OnServer.Power - before, gain - 3, gain + 3);
    }

    [Theory]
    [InlineData("strengthen")]
    [InlineData("bloodstone")]
    [InlineData("compose")]
    public void Tries_succeed_as_often_as_the_odds_say(string panel)
    {
        const int Tries = 350;
        // Enough for all tries, so that no attempt fails for want of money.
        Give(GoodsId.Money, 5_000_000);
        (Label odds, Func<bool> attempt) = panel switch
        {
            "strengthen" => StrengthenOdds(),
            "bloodstone" => BloodstoneOdds(),
            _ => ComposeOdds(),
        };
        // Adds up every number on the label, so that "40%(+12%)" would give 52. This works for
        // whole numbers only: 12.5 would be read as 12 and 5.
        long percent = Digits().Matches(odds.Text).Sum(number => long.Parse(number.Value));

        // The margin is three standard deviations.
        Assert.InRange(percent, 20, 85);
        // At odds of 50 percent, one deviation over 350 tries is the root of 0.25 / 350, about 2.7
        // points, and three make the 8 used here. Fewer tries would need a wider margin.
        Assert.InRange(Enumerable.Range(0, Tries).Count(_ => attempt()) * 100f / Tries, percent - 8, percent + 8);
    }

    private (Label, Func<bool>) StrengthenOdds()
    {
        const int Slot = (int)EquipPos.CLOTHES, Level = 25;
        OnServer.SlotLevels[Slot] = Level;
        // The level was set behind the client's back; asking for the slot's data tells it before
        // the tab is opened.
        Send(new ReqStrengthenUpInfoMessage { ID = Slot });
        return (Tab<UIStrong>(EForgeType.EFT_STRENGTHEN).Find<Label>("EquipDetail/detailAtt/succesRate"), () =>
        {
            // A success raises the level and with it changes the odds, so each try starts again
            // from 25.
            OnServer.SlotLevels[Slot] = Level;
            Supply(Stone, 6);
            Send(new ReqStrengthenUpMessage { ID = Slot });
            return OnServer.SlotLevels[Slot] > Level;
        }
        );
    }

    // The third hole, with some luck.
    private (Label, Func<bool>) BloodstoneOdds()
    {
        const int Hole = 2, Luck = 40;
        Give(Bloodstone);
        Item stone = OnServer.Bag.Find(Held(Bloodstone).ID)!;
        // Holes count from 0, so this fills the first two, leaving the third as the one to try.
        for (int hole = 0; hole < Hole; hole++) Fill(hole, luck: 100);
        stone.Luck = Luck;
        UIBloodStone tab = Tab<UIBloodStone>(EForgeType.EFT_BLOODSTONE);
        Press(tab, "EquipList/bloodstonePackage/bloodstonePanel/Grid/bloodstoneItem0");
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UI_Forge);
        return (tab.Find<Label>("EquipDetail/CompoundMessage/Att/probability"), () =>
        {
            Fill(Hole, Luck);
            // Remove returns true only if the try filled the hole, and empties it again for the
            // next.
            return stone.Stones.Remove(Hole);
        }
        );

        void Fill(int hole, int luck)
        {
            // Set before each message, so that every try runs with the same luck whatever the last
            // one did to it.
            stone.Luck = luck;
            Supply(Stone, 6);
            Send(new ReqBloodStoneOperMessage { goodsId = stone.Id, hole = hole, jewesId = Supply(RedGem, 1)[0] });
        }
    }

    private (Label, Func<bool>) ComposeOdds()
    {
        const int Piece = 1307023, Pieces = 4;
        Give(Piece, Pieces);
        UICompose window = Open<UICompose>(UI_ID_ENUM.UI_Compose, 2);
        Press(window, "ComposeList/Panel/Table/composeItem_212");
        // The pieces have to be laid in before the label shows the odds for them.
        Press(window, "ComposeContent/operatorBtn/addAllBtn");
        // Recipe and product are taken from the selection while the window is open; the tries then
        // go to the server without it.
        int recipe = window.selectData!.q_id;
        int product = Helper.GetConfigGoods(window.selectData.q_goods)[0].goodsId;
        window.Close();
        return (window.Find<Label>("ComposeContent/composeOdds"), () =>
        {
            Supply(Stone, 10);
            var request = new ReqHechengMessage { type = 1, id = recipe };
            request.goodsIds.AddRange(Supply(Piece, Pieces));
            Send(request);
            // The product in the bag marks a success. It is taken out at once, or the next try
            // would find it and count as a success too.
            return OnServer.Bag.Items.Find(item => item.ModelId == product) is { } made
                && Server.Get<BagFeature>().Take(OnServer, made.Id, 1) is not null;
        }
        );
    }

    /// <summary>Tops the bag up to so many, and returns the ids of their stacks.</summary>
    private long[] Supply(int kind, int count)
    {
        BagFeature bag = Server.Get<BagFeature>();
        // Only the shortfall is given: with 4 in the bag and 6 wanted, 2 are added. A surplus
        // stays, so the stacks returned may hold more than was asked for.
        if (count - bag.Count(OnServer, kind) is > 0 and var lacking)
        {
            bag.Give(OnServer, [new Amount(kind, lacking)], Reason.Moved, Showing.Quiet);
        }

        return [.. OnServer.Bag.Items.Where(item => item.ModelId == kind).Select(item => item.Id)];
    }

    /// <summary>
    /// Counts the earlier entries as negative, adds up by key, drops zeros and sorts. From 5 of A
    /// before, and 3 of A and 1 of B after, come A -2 and B 1.
    /// </summary>
    private static (T, long)[] Difference<T>((T Key, long Value)[] before, (T Key, long Value)[] after) => [.. after
        .Concat(before.Select(entry => (entry.Key, Value: -entry.Value)))
        .GroupBy(entry => entry.Key, entry => entry.Value).Select(same => (same.Key, same.Sum())).Where(sum => sum.Item2 != 0).Order()];

    private static long Number(Component view, string path) => Number(view.Find<Label>(path));

    /// <summary>The last one in it: of "12/3" what is needed, and of "7(+2)" the gain.</summary>
    private static long Number(Label label) => long.Parse(Digits().Matches(Markup.Strip(label.Text))[^1].Value);

    /// <summary>
    /// Counts are negated, as costs leave the bag. Hidden cells are skipped, because the player is
    /// not asked for them.
    /// </summary>
    private static (int, long)[] Costs(Component view, string row) => [.. view.Find(row).GetAllBelow<UIGoodsItem>()
        .Where(cell => cell.Object.IsShown).Select(cell => ((int)((IStandsFor)cell).Subject, -Number(cell, "num")))];

    /// <summary>
    /// A cell without cfg stands for no item and is skipped, as are hidden ones.
    /// </summary>
    private static (int, long)[] Materials(Component view, string grid) => [.. view.Find(grid).GetAllBelow<UICostItemShow>()
        .Where(cell => cell.Object.IsShown && cell.cfg is not null).Select(cell => (cell.cfg!.q_id, -Number(cell, "Label_num")))];

    /// <summary>
    /// The attribute's name is the text of the parent label and its number that of the child. The
    /// "fight" line is left out, since it is the power and not an entry of the sheet. A sign of -1
    /// is for present values: 120 next and 100 now add up to a gain of 20 in Difference.
    /// </summary>
    private static (string, long)[] Lines(Component view, string block, string value, int sign = 1) =>
        [.. view.Find(block).GetAllBelow<Label>()
            .Where(label => label.Name == value && label.Object.IsShown && label.Object.Parent!.Name != "fight")
            .Select(label => (label.Object.Parent!.Get<Label>()!.Text, sign * Number(label)))];

    /// <summary>
    /// Reads labels that hold both parts, so "Name + 12" gives the name and 12. Labels without " +
    /// " are passed over.
    /// </summary>
    private static (string, long)[] Sums(Component view, string block) => [.. view.Find(block).GetAllBelow<Label>()
        .Where(label => label.Object.IsShown && label.Text.Contains(" + ")).Select(label => (label.Text.Split(" + ")[0], Number(label)))];

    private static Forecast Strengthen()
    {
        UIStrong tab = Tab<UIStrong>(EForgeType.EFT_STRENGTHEN);
        // Five real upgrades come first, so the forecast is for the sixth, and the check after
        // them makes sure that it cannot fail by chance.
        for (int level = 0; level < 5; level++) Press(tab, "EquipDetail/strong_Btn");
        Assert.EndsWith("100%", TextOf(tab, "EquipDetail/detailAtt/succesRate"));
        return new(() => Press(tab, "EquipDetail/strong_Btn"), Costs(tab, "EquipDetail/consume"),
            [.. tab.Find("EquipDetail/detailAtt/Attributes").GetAllBelow<UpgradeRow>()
                .Where(row => row.Find("Arrow").IsShown)
                .Select(row => (TextOf(row, "Name"), Number(row, "Next") - Number(row, "Now")))],
            Number(tab, "EquipDetail/detailAtt/attTitle/fightLabel"));
    }

    private static Forecast Star()
    {
        UIUpStar tab = Tab<UIUpStar>(EForgeType.EFT_UPSTAR);
        // One star is gained first, so that there are present values to subtract from those of the
        // next star.
        Press(tab, "EquipDetail/upstarBtn");
        return new(() => Press(tab, "EquipDetail/upstarBtn"), Costs(tab, "EquipDetail/consume"),
            [.. Lines(tab, "EquipDetail/detailAtt/nextStarLvAtt", "value"), .. Lines(tab, "EquipDetail/detailAtt/curAtt", "value", -1)],
            Number(tab, "EquipDetail/detailAtt/attTitle/fightLabel"));
    }

    // The price of two locks, and the result that waits before it.
    private static Forecast Recast()
    {
        UIRecast tab = Tab<UIRecast>(EForgeType.EFT_RECAST);
        // The first recast leaves a result waiting, and the attributes are forecast from that
        // result, not from the one still to come.
        Press(tab, "EquipDetail/recastBtn");
        foreach (int row in (int[])[0, 2]) Press(tab, $"EquipDetail/detailAtt/curAtt/Grid/AttItem{row}/toggle");
        // Act first accepts the waiting result, which changes the sheet, and then pays for a new
        // one, which changes the bag. The other way round, the result read here would be replaced
        // before it was accepted.
        return new(
            () => Array.ForEach(["replaceBtn", "recastBtn"], button => Press(tab, $"EquipDetail/{button}")),
            Costs(tab, "EquipDetail/consume/consumeGrid"),
            [.. Lines(tab, "EquipDetail/detailAtt/recastedAtt", "value"), .. Lines(tab, "EquipDetail/detailAtt/curAtt", "value", -1)],
            Number(tab, "EquipDetail/detailAtt/recastedAtt/fight/value") - Number(tab, "EquipDetail/detailAtt/curAtt/fight/value"));
    }

    private Forecast Inlay()
    {
        // The gem must be in the bag before the tab opens, as the tab's own choice of gem is used.
        Give(GreenGem + 2);
        UIInlayNew tab = Tab<UIInlayNew>(EForgeType.EFT_INLAY);
        return new(
            () => Press(tab, "EquipDetail/changeBtn"), [(tab.selecGem!.goodindex, -1)], Sums(tab, "EquipDetail/gemPackage/gemPanel/Grid"));
    }

    private Forecast FillBloodstone()
    {
        Give(Bloodstone);
        Give(RedGem);
        UIBloodStone tab = Tab<UIBloodStone>(EForgeType.EFT_BLOODSTONE);
        Press(tab, "EquipList/bloodstonePackage/bloodstonePanel/Grid/bloodstoneItem0");
        Press(tab, "EquipList/gemPackage/gemPanel/Grid/gemItem0");
        // Certain success is required, since a failed try would not show what the forecast
        // promises.
        Assert.StartsWith("100%", TextOf(tab, "EquipDetail/CompoundMessage/Att/probability"));
        // No attributes are forecast: the bloodstone lies in the bag and is not worn, so the sheet
        // must stay as it is.
        return new(() => Press(tab, "EquipDetail/goToCompound"),
            [
                (GoodsId.Money, -Number(tab, "EquipDetail/CompoundMessage/Att/money/num")),
                (Stone, -Number(tab, "EquipDetail/CompoundMessage/Att/money/num2")),
                (RedGem, -1),
            ], []);
    }

    // The second piece reaches the first stage.
    private static Forecast Suit()
    {
        UISuit tab = Tab<UISuit>(EForgeType.EFT_SUIT);
        // Makes the worn piece the first of the suit, after which another piece is chosen. The
        // path "." presses the cell itself.
        Press(tab, "EquipDetail/right/ActiveBtn");
        Press(tab.Object.GetAllBelow<UIEquipItem>().First(cell => cell.equipData != Worn), ".");
        return new(
            () => Press(tab, "EquipDetail/right/ActiveBtn"),
            Costs(tab, "EquipDetail/middle/cosumeGrid"),
            Sums(tab, "EquipDetail/right/drag/Panel/Table/Suit_2"));
    }

    private static Forecast Compound()
    {
        UICompound panel = Incinerator("compoundBtn").Find<UICompound>("UI_compound");
        PickInBag(Sand);
        // Taking the largest number makes the amounts differ from those of a single compound, so a
        // forgotten factor would be noticed.
        Press(panel, "mianUI/numZone/maxNumBtn");
        long times = Number(panel, "mianUI/numZone/numBg/num");
        // The materials are labelled per compound and multiplied by the times, while the money is
        // labelled as a total. A label of "12/3" made 4 times costs 12.
        return new(() => Press(panel, "mianUI/compoBtn"),
        [
            (panel.selectID, times), (GoodsId.Money, -Number(panel, "mianUI/consumeMoney/num")),
            (Sand, -times * Number(panel, "mianUI/topWigit/cosumefirstMaterial/num")),
            (Stone, -times * Number(panel, "mianUI/topWigit/consumeSecondMaterial/num")),
        ], []);
    }

    // One is chosen by the limits, and one above them by hand.
    private Forecast Resolve()
    {
        Give(Staff);
        Give(PurpleSword);
        UIResolve panel = Incinerator("resolveBtnR").Find<UIResolve>("UI_resolve");
        PickInBag(PurpleSword);
        // The products are copied from the panel now, before Act runs, so nothing that Act does to
        // the panel can alter the forecast.
        return new(() =>
        {
            Press(panel, "resolveBtn");
            Confirm();
        }, [(Staff, -1), (PurpleSword, -1), .. panel.obtainGoodsDic.Select(product => (product.Key, product.Value))], []);
    }

    private static Forecast Compose()
    {
        UICompose window = Open<UICompose>(UI_ID_ENUM.UI_Compose, 3);
        Press(window, "ComposeList/Panel/Table/composeItem_312");
        // Both columns of holes are added up, the money is taken off, and one piece of the goal is
        // expected.
        return new(() => Press(window, "ComposeContent/operatorBtn/composeBtn"),
        [
            .. Materials(window, "ComposeContent/composeHole/leftHole"), .. Materials(window, "ComposeContent/composeHole/rightHole"),
            (GoodsId.Money, -Number(window, "ComposeContent/consume/value")),
            (window.Find("ComposeContent/composeHole/composeGoal").GetBelow<UICostItemShow>()!.cfg!.q_id, 1),
        ], []);
    }

    /// <summary>
    /// Matches bare digits, so a minus sign is lost and the callers set the sign themselves. Number
    /// throws on a label without digits.
    /// </summary>
    [GeneratedRegex(@"\d+")]
    private static partial Regex Digits();

    /// <summary>
    /// One entry per stack, so a kind can occur several times; Difference adds them together.
    /// </summary>
    private (int, long)[] BagOnServer() => [.. OnServer.Bag.Items.Select(item => (item.ModelId, item.Count))];

    /// <summary>
    /// Keyed by the names the panels display, so that the sheet can be compared with labels. Stats
    /// after Toughness are left out.
    /// </summary>
    private (string, long)[] SheetOnServer() =>
        [.. Enum.GetValues<Stat>()
            .Where(stat => stat <= Stat.Toughness)
            .Select(stat => (LanguageTemplateData.GetString((int)stat), OnServer.Role!.Sheet[stat]))];
}
