namespace Kel;

/// <summary>The widgets below a cell or a row, by their paths.</summary>
internal static class WidgetParts
{
    public static T Part<T>(this SceneObject owner, string path) where T : class =>
        owner.Find(path)?.Get<T>() ?? throw new KeyNotFoundException($"{owner.Path} has no {typeof(T).Name} '{path}'");

    public static void Write(this SceneObject owner, string path, string text) => owner.Part<Label>(path).Text = text;

    public static void Write(this Component owner, string path, string text) => owner.Object.Write(path, text);
}
