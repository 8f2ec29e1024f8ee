/*
 * Loads the real row pieces, fills them and reads back the texts and buttons a player would see.
 * Rows are reused between fillings, so the tests first show something else and then check that
 * nothing of it is left. The last test turns the robot's promise check on a row whose button keeps
 * or breaks its word.
 */
namespace Kel.Tests;

/// <summary>The rows that say the same in every window: growth, prices and rewards.</summary>
public sealed class SharedRowTests : CommonTest
{
    /// <summary>
    /// A value that stays the same has no arrow and no next text. One missing on the left counts as
    /// 0, and with nothing on the right just the present value is shown. 120 of type 440 reads
    /// 1.2%.
    /// </summary>
    [Theory]
    [InlineData("400_12", "400_24", "12>24")]
    [InlineData("400_12,401_3", "400_12,401_5", "12 3>5")]
    [InlineData("", "400_12,440_120", "0>12 0.0%>1.2%")]
    [InlineData("400_12", "400_24,404_2", "12>24 0>2")]
    [InlineData("400_12", "", "12")]
    public void Growth_says_what_one_has_and_only_what_will_change(string now, string next, string shown)
    {
        GridLayout rows = new SceneObject("Rows", WidgetScreen.Root).Add<GridLayout>();
        Piece("UpgradeRow", rows.Object);
        // Three rows are filled first, so a shorter list has to hide the surplus.
        rows.ShowUpgrade(Shared.GetAddonInfoList("400_1,401_1,404_1"), []);
        rows.ShowUpgrade(Shared.GetAddonInfoList(now), Shared.GetAddonInfoList(next));

        Assert.Equal(shown, string.Join(' ', rows.Object.Children.Where(static row => row.IsShown).Select(static row =>
            row.Part<Label>("Now").Text + (row.Find("Arrow")!.IsShown ? ">" : "") + row.Part<Label>("Next").Text)));
    }

    [Theory]
    [InlineData("CostRow")]
    [InlineData("CostLine")]
    public void A_price_follows_the_bag_and_only_what_falls_short_is_red(string piece)
    {
        Hold(Salve, 3);
        Goods powder = Hold(Powder, 2);
        CostRow costs = Piece(piece).Get<CostRow>()!;
        costs.Show(Amount.Of($"{Salve}:3,{Powder}:3,{GoodsId.Money}:12000"));
        // Money shows the bare price, without the amount held; the others show held and needed.
        Assert.Equal(["3/3", "[FF6A5AFF]2[-]/3", "[FF6A5AFF]12000[-]"], ShownTexts(costs));

        // The bag changes without another Show: the row has to notice by itself.
        powder.Amount = 30_000;
        Hold(GoodsId.Money, 12_000);
        Seconds(0.2f);
        Assert.Equal(["3/3", "3万/3", "12000"], ShownTexts(costs));
    }

    /// <summary>
    /// The last value is true for a button that can be pressed, false for one that is shown but not
    /// offered, and null for one that is hidden. Ahead + 4 checks that states above Ahead read like
    /// it.
    /// </summary>
    [Theory]
    [InlineData(RewardState.Due, "领取", true)]
    [InlineData(RewardState.Ahead, "未达成", false)]
    [InlineData(RewardState.Ahead + 4, "未达成", false)]
    [InlineData(RewardState.Missed, "未达成", false)]
    [InlineData(RewardState.Taken, "已领", null)]
    [InlineData(RewardState.TakenLate, "已领", null)]
    public void A_reward_says_how_it_stands_whatever_its_row_has_shown_before(RewardState state, string text, bool? isOffered)
    {
        RewardButton end = Piece("RewardButton").Get<RewardButton>()!;
        // Runs through the named states first, so that a leftover text or button would show up.
        foreach (RewardState earlier in Enum.GetValues<RewardState>()) end.Show(earlier);
        end.Show(state);

        Assert.Equal([text], ShownTexts(end));
        Assert.Equal(isOffered, end.Find("Btn_Claim").IsShown ? IsOffered(end, "Btn_Claim") : null);
    }

    /// <summary>
    /// The row promises 24. Reaching it passes; 20 is reported with both numbers, and an unchanged
    /// 12 as no growth.
    /// </summary>
    [Theory]
    [InlineData("24", "")]
    [InlineData("20", "生命 should be 24, and the page says: 生命 20")]
    [InlineData("12", "nothing has grown")]
    public void The_robot_holds_a_page_to_what_it_promises(string brought, string complaint)
    {
        UpgradeRow row = Piece("UpgradeRow").Get<UpgradeRow>()!;
        row.Show("生命", "12", "24");
        SceneObject button = Piece("Button");
        // Moved away from the row, since both pieces are put under the same root.
        button.LocalPosition = new Vector3(0, 100, 0);
        button.Get<HitArea>()!.Clicked += () => row.Show("生命", brought, brought == "12" ? "24" : "36");

        // The robot reports a broken promise by throwing, so the message is caught and compared.
        string? failure = Record.Exception(() => Robot.Play("keep promise Button"))?.Message;
        Assert.Equal(complaint == "", failure is null);
        Assert.Contains(complaint, failure ?? "");
    }

    private static SceneObject Piece(string name, SceneObject? parent = null) =>
        Assets.Load<SceneObject>(name)!.Clone(parent ?? WidgetScreen.Root, active: true);
}
