namespace Kel;

public enum AITaskType
{
    None = 0,
    AutoStory = 1,
    AutoFight = 2,
    AutoFindPath = 3,
    AutoPickUp = 4,
}

/// <summary>Something that the player does by itself. There is one of each kind, which is used again and again.</summary>
public abstract class TaskBase
{
    public Player Owner { get; internal set; } = null!; // set by the container before any hook runs

    /// <summary>It goes on when others start, and when all are stopped.</summary>
    public virtual bool Resident => false;

    public virtual void Update()
    {
    }

    /// <summary>It has been stopped.</summary>
    public virtual void Reset()
    {
    }

    public virtual void OnSceneChange()
    {
    }

    public virtual void OnMapObjectDie(MapObject dead)
    {
    }
}
