namespace Kel;

/// <summary>A singleton that a fresh object can replace.</summary>
internal interface IReplaceableSingleton
{
    void Drop();
}

/// <summary>
/// A plain object that is made on first use and dropped on a return to the login: never keep a reference to one.
/// </summary>
public abstract class Singleton<T> : ISingleton, IReplaceableSingleton where T : Singleton<T>, new()
{
    protected static T? instance;

    static Singleton() => FrameLoop.Resetting += () => instance = null;

    /// <summary>Null only when the constructor has failed; the next use then tries again.</summary>
    public static T Instance => instance ?? Create()!;

    public virtual bool Init()
    {
        SingletonManager.Regist(this);
        return true;
    }

    public virtual void Clear() => ((IReplaceableSingleton)this).Drop();

    void IReplaceableSingleton.Drop()
    {
        SingletonManager.Remove(this);
        instance = null;
    }

    private static T? Create()
    {
        try
        {
            instance = new T();
            instance.Init();
        }
        catch (Exception error)
        {
            Faults.Report($"Creating {typeof(T).Name}", error);
        }

        return instance;
    }
}
