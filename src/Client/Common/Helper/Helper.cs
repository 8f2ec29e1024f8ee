using System.Collections;

namespace Kel;

/// <summary>
/// The utility library, one file for each theme. Its instance, and so every instance field, lasts for one login.
/// </summary>
public sealed partial class Helper : Singleton<Helper>
{
    /// <summary>A camera shake is running.</summary>
    public bool bInShake { get; private set; }

    /// <summary>A routine that calls the action after that much game time, at the earliest in the next frame.</summary>
    public static IEnumerator DelayToInvokeDo(Action action, float delaySeconds)
    {
        yield return Yielders.WaitForSeconds(delaySeconds);
        action();
    }

    /// <exception cref="NotSupportedException">It holds a delegate or an object of the engine.</exception>
    public static T DeepCopy<T>(T obj) where T : notnull =>
        (T)new DeepCopier().Copy(obj ?? throw new ArgumentNullException(nameof(obj)))!;

    /// <summary>The component of the first object of that name below; none when either is missing.</summary>
    public static T? FindComponent<T>(SceneObject go, string name) where T : class => go.FindBelow(name)?.Get<T>();

    public static T? Random<T>(IReadOnlyList<T>? list) =>
        list is { Count: > 0 } ? list[Chance.Range(0, list.Count)] : default;

    /// <summary>A routine that ends the camera shake after that many seconds.</summary>
    public IEnumerator InvokeTime(float time)
    {
        yield return Yielders.WaitForSeconds(time);
        bInShake = false;
    }
}
