using com.proto;

namespace Kel.LocalServer;

/// <summary>A kind of event that is listed and claimed from through <see cref="EventFeature"/>.</summary>
/// <param name="type">The page's number within the module.</param>
public abstract class EventPage(EventKind kind, EventModule module, int type) : Feature
{
    internal EventKind Kind => kind;

    internal EventModule Module => module;

    internal int Type => type;

    protected EventFeature Events => Server.Get<EventFeature>();

    /// <summary>Adds what the player has done in this round.</summary>
    internal virtual void Describe(Character character, TimedEvent running, KaifuKHDatas record) { }

    /// <summary>Checks, pays, gives and fills in the answer. False when it has told the player why not.</summary>
    internal virtual bool Claim(Player player, TimedEvent running, ResLingquMessage answer) =>
        player.Refuse(EventText.NotEarned);

    /// <summary>Whether its window's button is to have a red dot.</summary>
    internal virtual bool HasDue(Character character, TimedEvent running) => false;
}
