namespace Kel;

/// <summary>When the films of a map begin and end.</summary>
internal sealed class Films : ClientFeature
{
    [On(Order.First)]
    private static void End(MapLeaving _) => TimeLineManager.Instance.CloseFilm();

    [On(Order.Late)]
    private static void End(MapLoaded _) => TimeLineManager.Instance.CloseFilm();

    /// <summary>In the frame in which the map is first seen, so that it isn't seen before its film.</summary>
    [On(Order.First)]
    private static void Begin(MapShown _)
    {
        TimeLineManager.Instance.CheckTimeLineFilmScene(Player.MainPlayer.MapModelID);
        BossEntrance.Prepare(Player.MainPlayer.MapModelID);
    }

    /// <summary>A remark from the side belongs to the map that it was made on.</summary>
    [On(Order.First)]
    private static void EndRemark(MapEntered _) => UIManager.Instance.CloseWindow(UI_ID_ENUM.UITriggerCase);
}
