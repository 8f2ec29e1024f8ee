/*
 * Names the start movie by platform: Start.MP4 on Android and iOS, Start.ogv on any other system.
 */
namespace Kel;

public static class Platform
{
    public const string StartMovieBaseName = "Start";
    public const string StartMovieName_ForEditorTool = StartMovieBaseName + ".MP4";

    public static string StartMovieName =>
        OperatingSystem.IsAndroid() || OperatingSystem.IsIOS()
            ? StartMovieName_ForEditorTool
            : StartMovieBaseName + ".ogv";
}
