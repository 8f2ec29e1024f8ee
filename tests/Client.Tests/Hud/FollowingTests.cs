/*
 * Finds displays that miss a refresh by comparing a screen that stayed open during a change with
 * the same screen drawn again. Each round runs a server command, waits, takes a list of what is
 * shown, redraws or reopens, and takes the list again. Shown turns the widgets into lines of text
 * and AssertAlike reports the differences. The commands build on each other, so a later round
 * starts from the state the earlier ones left.
 */
using System.Text.RegularExpressions;

namespace Kel.Tests;

public sealed partial class FollowingTests : PlayerTest
{
    /// <summary>A window that closes above it doesn't draw it anew.</summary>
    [Fact]
    public void The_main_screen_follows_every_change_by_itself()
    {
        StartAt(Town, 128, 60);
        foreach (string change in new[] { "level 50", "give 1211027 3", "teleport 601 192 76", "drop 2" })
        {
            Server.Execute(change);
            Seconds(6);
            // Has to be read before Show, which draws the screen anew and would cover up what was
            // missed.
            string[] followed = Shown(WindowMain.Instance!.Object);
            WindowMain.Instance.Show();
            Frames(2);
            AssertAlike(change, followed, Shown(WindowMain.Instance.Object));
        }
    }

    /// <summary>Growth comes from what is opened above a window, and from fights that go on behind it.</summary>
    [Theory]
    [InlineData(UI_ID_ENUM.UICharacter, "1")]
    [InlineData(UI_ID_ENUM.UICharacter, "5")]
    [InlineData(UI_ID_ENUM.UICharacter, "7")]
    [InlineData(UI_ID_ENUM.UI_Forge, "1")]
    [InlineData(UI_ID_ENUM.UI_Forge, "3")]
    public void An_open_window_shows_what_it_would_show_if_it_were_opened_now(UI_ID_ENUM id, string page)
    {
        StartAt(Town, 128, 60);
        Server.Execute("level 30");
        Server.Execute("wear 1306033");
        Server.Execute("give 1301143");

        // The mark on what is new in the bag is gone once it has been seen.
        Open().Close();
        foreach (string change in new[] { "level 47", "vip 4", "give 1103001 50000", "wear 1306044" })
        {
            // From the second change on, the window opened for the last comparison is still up,
            // and Open goes to the same page again.
            Window window = Open();
            Server.Execute(change);
            Seconds(2);
            string[] followed = Shown(window.Object);
            window.Close();
            AssertAlike(change, followed, Shown(Open().Object));
        }

        Window Open()
        {
            UIManager.Instance.CommonGotoConfig((int)id, page);
            // The window need not be active when the call returns, so it is waited for; the two
            // seconds after that let it settle before it is read.
            RunUntil(() => UIManager.Instance.isActiveWindow(id));
            Seconds(2);
            return UIManager.Instance.GetActiveWindow(id)!;
        }
    }

    /// <summary>
    /// Compares the lists as sets, so order and repeats don't count. A label that should have gone
    /// from 1 to 2 is reported twice, as missed with 2 and as stale with 1. The change stands on
    /// both sides so that a failure names it.
    /// </summary>
    private static void AssertAlike(string change, string[] followed, string[] drawnAnew)
    {
        IEnumerable<string> missed = drawnAnew.Except(followed).Select(static part => $"missed {part}");
        IEnumerable<string> stale = followed.Except(drawnAnew).Select(static part => $"stale {part}");
        Assert.Equal((change, ""), (change, string.Join('\n', missed.Concat(stale))));
    }

    private static string[] Shown(SceneObject root) =>
    [
        .. root.GetAllBelow<Widget>().Where(widget => widget.Object.IsShown).Select(widget => widget switch
        {
            Label label => $"{label.Object.Path}: {Clock().Replace(label.Text, "time")}",
            Sprite sprite => $"{sprite.Object.Path}: {sprite.SpriteName} {sprite.Grey}",
            _ => widget.Object.Path,
        }),
    ];

    /// <summary>What counts down may have gone on meanwhile.</summary>
    [GeneratedRegex(@"\d+:\d\d")]
    private static partial Regex Clock();
}
