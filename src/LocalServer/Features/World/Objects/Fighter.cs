namespace Kel.LocalServer;

/// <summary>Decides what a monster or a bot does. Swap it to make the same figure stroll, follow or fight.</summary>
public abstract class Brain
{
    /// <summary>The player for whom it fights, and whose kills it makes.</summary>
    public virtual Player? Master => null;

    /// <summary>
    /// Called every tick in which the fighter is alive on a line with players, after it has gone its step.
    /// </summary>
    public abstract void Think(Fighter self, GameServer server);
}

/// <summary>What has attributes and can be hurt: a role or a monster.</summary>
public abstract partial class Fighter : Entity
{
    private const float StrollingShare = 0.45f;

    /// <summary>Null for one that stands still, or that a person steers.</summary>
    public Brain? Brain { get; set; }

    public abstract int Level { get; }

    /// <summary>It takes its time, at a share of its speed.</summary>
    public bool Strolls
    {
        get;
        set
        {
            if (field == value) return;

            field = value;
            FollowSheet();
            Announce((AttributeCode.Speed, Speed));
        }
    }

    /// <summary>
    /// The fighter's attributes as they are now. A new sheet sets its speed and its maximum, and keeps
    /// the hit points that fit.
    /// </summary>
    public Sheet Sheet
    {
        get;
        set
        {
            field = value;
            FollowSheet();
        }
    } = new();

    /// <summary>Takes on what has been changed in the sheet.</summary>
    public void FollowSheet()
    {
        MaxHp = Math.Max(1, Sheet[Stat.MaxHp]);
        Speed = int.CreateSaturating(Sheet[Stat.Speed] * (Strolls ? StrollingShare : 1));
        Hp = Math.Min(Hp, MaxHp);
    }

    public override void Tick(GameServer server)
    {
        if (IsDead) return;

        Stride();
        Brain?.Think(this, server);
    }
}
