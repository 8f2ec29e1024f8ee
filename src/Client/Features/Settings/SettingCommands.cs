namespace Kel;

/// <summary>
/// The robot's view of what the settings bring about, read where it happens and not from the settings.
/// </summary>
internal static class SettingCommands
{
    /// <summary>
    /// <c>expect game WHAT VALUE</c>, or <c>expect game WHAT LEAST MOST</c>; it waits a moment for what must load.
    /// </summary>
    [RobotCommand("expect game")]
    public static System.Collections.IEnumerator Expect(RobotCall call) => RobotCall.Until(
        () => Measure(call.Text(0)) is var found && found >= call.Number(1) && found <= call.Number(2, call.Number(1))
            ? null
            : $"{call.Text(0)} is {found}",
        seconds: 3);

    private static float Measure(string what) => what switch
    {
        "music-volume" => SoundManager.Instance.MusicVolume,
        "sound-volume" => SoundManager.Instance.SoundVolume,
        "music-plays" => SoundManager.Instance.LastMusic != "" ? 1 : 0,
        "shadow-map" =>
            Stage.FindWithTag(SunLight.Tag)?.Get<SunLight>() is { CastsShadows: true } ? RenderQuality.Current.ShadowMapSize : 0,
        "other-models" => Count<RoleObject>(role => role is not Player && role.MainModel.Exists()),
        "other-heads" => Count<RoleObject>(role => role is not Player && ShowsHead(role)),
        "own-head" => Count<Player>(ShowsHead),
        "monster-heads" => Count<Monster>(ShowsHead),
        _ when Enum.TryParse(what, out HotKetType key) => Player.MainPlayer.GetHotkey(key),
        _ => throw new RobotException($"'{what}' can't be measured"),
    };

    private static bool ShowsHead(MapObject body) => body.HudHead is { IsDestroyed: false, Object.IsShown: true };

    private static int Count<T>(Func<T, bool> counts) where T : MapObject =>
        GameObjectManager.Instance.GetMapObjects(counts).Count;
}
