/*
 * Reuses scene objects: CreateObject hands out the first inactive instance listed under the key or
 * clones the template, and MyDestory only deactivates, which by itself makes the instance free for
 * the next request.
 */
using System.Collections;

namespace Kel;

/// <summary>A simple pool by key: whatever is inactive is free.</summary>
public sealed class GameObjectPool : MonoSingleton<GameObjectPool>
{
    private readonly Dictionary<string, List<SceneObject>> cache = [];

    public void Add(string key, SceneObject instance)
    {
        if (!cache.TryGetValue(key, out List<SceneObject>? instances)) cache[key] = instances = [];
        instances.Add(instance);
    }

    /// <summary>
    /// Destroyed instances are passed over but stay in the list until the key is cleared.
    /// </summary>
    public SceneObject? FindUsable(string key) =>
        cache.GetValueOrDefault(key)?.Find(static instance => instance.Exists() && !instance.ActiveSelf);

    public SceneObject CreateObject(string key, SceneObject template, Vector3 position, Quaternion rotation)
    {
        SceneObject? instance = FindUsable(key);
        if (instance is null) Add(key, instance = template.Clone(active: false));

        // Placed before it is activated, so a reused instance doesn't appear where its last user
        // left it.
        instance.Position = position;
        instance.Rotation = rotation;
        instance.SetActive(true);
        return instance;
    }

    public void MyDestory(SceneObject instance) => instance.SetActive(false);

    public void MyDestory(SceneObject instance, float delay) => StartRoutine(DestroyLater(instance, delay));

    /// <summary>Forgets the key's objects, and leaves them alone.</summary>
    public void Clear(string key) => cache.Remove(key);

    public void ClearAll() => cache.Clear();

    private IEnumerator DestroyLater(SceneObject instance, float delay)
    {
        yield return Yielders.WaitForSeconds(delay);
        MyDestory(instance);
    }
}
