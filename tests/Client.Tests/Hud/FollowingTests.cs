namespace Kel.Tests;

public sealed class FollowingTests : PlayerTest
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
            string[] followed = Shown(WindowMain.Instance!.Object);
            WindowMain.Instance.Show();
            Frames(2);
            Assert.Equal((change, ""), (change, string.Join('\n', Shown(WindowMain.Instance.Object).Except(followed))));
        }
    }

    private static string[] Shown(SceneObject root) =>
    [
        .. root.GetAllBelow<Widget>().Where(widget => widget.Object.IsShown).Select(widget => widget switch
        {
            Label label => $"{label.Object.Path}: {label.Text}",
            Sprite sprite => $"{sprite.Object.Path}: {sprite.SpriteName} {sprite.Grey}",
            _ => widget.Object.Path,
        }),
    ];
}
