using System.Collections;

namespace Kel;

internal static class ThrowingAwayCommand
{
    private const int FirstRows = 24;
    private const float ToOpen = 0.2f;

    /// <summary>
    /// <c>throw away goods</c>: goes through the cells of the open bag, and throws away whatever their tips let go.
    /// </summary>
    [RobotCommand("throw away goods")]
    public static IEnumerator ThrowAwayGoods(RobotCall call)
    {
        for (int cell = 0; cell < FirstRows; cell++)
        {
            if (WidgetPaths.FindShown($"UIPackage/*/Box_PackageItem{cell}") is not { } shown) yield break;

            // One piece at a time.
            yield return Click(shown);
            while (WidgetPaths.FindShown("UIGoodsTipsNew/*/dropBtn") is { } drop)
            {
                yield return Click(drop);
                yield return Click(shown);
            }

            if (WidgetPaths.FindShown("UIGoodsTipsNew/UIGoodsInfo") is not null) yield return RobotCall.Strike(Key.Escape);
        }
    }

    private static IEnumerator Click(SceneObject target)
    {
        Vector2 point = WidgetScreen.ToPointer(new Vector3(target.Get<Widget>()!.WorldBounds.Centre, 0));
        yield return RobotCall.Stroke(point, point, 0);
        yield return RobotCall.Pause(ToOpen);
    }
}
