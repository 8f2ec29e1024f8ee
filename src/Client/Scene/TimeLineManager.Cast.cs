namespace Kel;

// The current film, and the objects that take part in it.
public sealed partial class TimeLineManager
{
    public TimelineDirector? curDirector;

    public MovieTemplate? CurItem
    {
        get;
        set
        {
            field = value;
            Monsters.Clear();
        }
    }

    /// <summary>Those that have appeared during the current film.</summary>
    public List<long> Monsters { get; } = [];

    public void AddMonster2(long id)
    {
        if (CurItem is not null) Monsters.Add(id);
    }

    /// <summary>An object has died, and the running film waits for it no longer.</summary>
    public void DeathTrigger(long id)
    {
        if (FilmGroupID != 0) Monsters.Remove(id);
    }

    public void HeadUIShow(bool show)
    {
        Player.MainPlayer.HasHeadUI = show;
        GameObjectManager.Instance.InvokeMapObjects<MonsterObject>(monster => monster.HasHeadUI = show);
    }
}
