namespace Kel;

/// <summary>
/// A manager component that lives for the whole run. A return to the login clears it, but keeps the component.
/// </summary>
public abstract class MonoSingleton<T> : Component, ISingleton where T : MonoSingleton<T>
{
    private static T? instance;

    static MonoSingleton() => FrameLoop.Resetting += () => instance = null;

    /// <summary>
    /// Null until the component is created, which only start-up code can see: that tests it with <c>Exists()</c>.
    /// </summary>
    public static T Instance => instance!;

    public override void OnCreate()
    {
        Object.SurvivesSceneChange = true;
        instance = Get<T>();
        if (instance is null)
        {
            Log.Warning("instance is null");
            return;
        }

        instance.Init();
        SingletonManager.Regist(instance);
    }

    public virtual bool Init() => true;

    public virtual void Clear()
    {
    }
}
