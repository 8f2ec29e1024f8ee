namespace Kel;

/// <summary>The real camera of a map, whose scene brings none.</summary>
internal static class MainCamera
{
    private const string Tag = "MainCamera";

    /// <summary>Adds one to the current scene, unless there is one.</summary>
    public static void Provide()
    {
        if (Camera.Main is null) new SceneObject("Main Camera") { Tag = Tag }.Add<Camera>();
    }
}
