namespace Kel.LocalServer;

/// <summary>
/// A battle that anybody may walk into while it runs. Bots fill the field, and make way for the players who come.
/// </summary>
internal abstract class OpenBattle(OpenBattleKind kind) : BattleRules
{
    /// <summary>With less time left, nobody is let in.</summary>
    public const long ShortestStay = Calendar.Minute;

    private const long AssistWithin = 10 * Calendar.Second;

    // Bots waste no moment and no blow, so they are some levels below the player for whom they come.
    private const int LeastLead = 2;
    private const int GreatestLead = 8;

    /// <summary>When each last wounded each other.</summary>
    private readonly Dictionary<(Fighter Attacker, Fighter Victim), long> _blows = [];

    private long _round;
    private long _hoursEndAt;

    public OpenBattleKind Kind => kind;

    public bool HasRoom =>
        !IsOver && Line.Players.Count < kind.MostPlayers && (BeginsAt == 0 || EndsAt - Server.Now >= ShortestStay);

    /// <summary>The combatants who are there, the best first. The order stands still from the end on.</summary>
    public IReadOnlyList<Combatant> Standings =>
        Result ?? [.. Present.OrderByDescending(combatant => combatant.Points)];

    protected override double CloseExposure => 0.65;

    protected IEnumerable<Combatant> Present => Combatants.Where(combatant => !combatant.HasLeft);

    /// <summary>When everybody is sent out, on the clients' clock; 0 until the end.</summary>
    protected long LeavesAt { get; private set; }

    protected override long Length => kind.Length;

    // Within the hours, or the calendar would not count it.
    protected override long EndsAt => Math.Min(base.EndsAt, _hoursEndAt - Calendar.Second);

    protected override long Aftermath => 20 * Calendar.Second;

    protected virtual Showing ShowingOfReward => Showing.Toast;

    private List<Combatant>? Result { get; set; }

    public override void OnOpened()
    {
        base.OnOpened();
        _round = kind.Hours.Round(Server.Calendar);
        _hoursEndAt = kind.Hours.ClosesAt(Server.Calendar);
    }

    public void Admit(Player player)
    {
        bool isFirst = Combatants.Count == 0;
        Combatant newcomer = Join(player, SideOf(player));
        if (isFirst)
        {
            while (Combatants.Count < kind.Fighters) AddBot(player.Level - Dice.Next(LeastLead, GreatestLead + 1));
        }
        else if (Present.Count() > kind.Fighters
            && Present.Where(other => other.Role is Bot && MakesWayFor(other, newcomer)).MinBy(bot => bot.Points) is { } spare)
        {
            World.LeaveInstance(spare.Role);
        }
    }

    public virtual void OnWounded(Combatant attacker, Wounded wounded) =>
        _blows[(attacker.Role, wounded.Victim)] = Server.Uptime;

    /// <summary>Where all fight all, a side that nobody has had.</summary>
    protected virtual int SideOf(Role role) => Combatants.Count;

    protected virtual int CampOfNextBot() => 0;

    protected virtual bool MakesWayFor(Combatant bot, Combatant player) => true;

    protected override void OnFallen(Combatant victim, Combatant? killer)
    {
        foreach (Combatant other in Present.ToArray())
        {
            bool hasHelped = _blows.Remove((other.Role, victim.Role), out long at)
                && Server.Uptime - at <= AssistWithin;
            int points = other == killer ? kind.KillPoints : hasHelped ? kind.AssistPoints : 0;
            if (points > 0 && !IsOver) Score(other, points);
        }
    }

    protected virtual void Score(Combatant combatant, int points) => combatant.Points += points;

    /// <summary>Nobody has before the end.</summary>
    protected virtual bool HasWon(Combatant combatant) => IsOver && Standings[0] == combatant;

    /// <summary>How many times it has earned the bonus of the battle's row.</summary>
    protected abstract int BonusesOf(Combatant combatant);

    /// <summary>Sends a player the points, or after the end the result.</summary>
    protected abstract void SendPoints(Player player);

    protected override void OnEnded()
    {
        Result = [.. Standings];
        LeavesAt = Server.Now + Aftermath;
        foreach ((int index, Combatant combatant) in Result.Index())
        {
            if (combatant.Role is not Player player) continue;

            if (combatant.Points > 0) Pay(player, combatant, index + 1);
            else player.Tell(OpenBattleText.NoPoints);
        }

        SendPointsToAll();
    }

    /// <summary>
    /// Whoever goes elsewhere is paid as the last, so that it never pays better than staying. Who logs out may come again.
    /// </summary>
    protected override void OnDeserted(Combatant combatant)
    {
        if (combatant is { Points: > 0, Role: Player { Line: not null } player }) Pay(player, combatant, Combatants.Count);
    }

    /// <summary>
    /// A client that is still loading has no panel for them, and gets the whole state when it is ready.
    /// </summary>
    protected void SendPointsToAll()
    {
        foreach (Combatant combatant in Present)
        {
            if (combatant is { IsReady: true, Role: Player { HasLoadedMap: true } player }) SendPoints(player);
        }
    }

    private void AddBot(int level)
    {
        Bot bot = Server.Get<StrangerFeature>().Make(level, CampOfNextBot());
        Join(bot, SideOf(bot));
    }

    protected Amount[] RewardOf(Combatant combatant, int place)
    {
        int bonuses = BonusesOf(combatant);
        return [.. kind.RewardOf(place), .. bonuses > 0 ? kind.Bonus.Select(amount => amount * bonuses) : []];
    }

    private void Pay(Player player, Combatant combatant, int place)
    {
        player.Character.OpenBattleRounds[kind.Activity] = _round;
        Bag.Give(player, RewardOf(combatant, place), Reason.Battle, ShowingOfReward);
        Server.Raise(new OpenBattleFought(player, kind.Map));
        if (HasWon(combatant)) Server.Raise(new OpenBattleWon(player, kind.Map));
    }
}
