/*
 * Steers a bot through choosing prey, fighting it and pausing after it is lost. Each Think first
 * drops prey that is no longer fit, then looks about if it is time, and leaves the blows and the
 * chase to Fight of the base class. GotOnAt, which Fight renews at each cast, measures its
 * patience.
 */
namespace Kel.LocalServer;

/// <summary>
/// A bot that hunts monsters of about its level. It leaves alone what is another's, rests when hurt, and strikes back.
/// </summary>
public sealed class HuntingBrain(Random dice) : FightingBrain
{
    private const float WholeMap = 1000;
    private const float Around = 14;
    private const int LevelsBelow = 4;
    private const float RestsBelow = 0.6f;
    private const int ShortestPause = 1000;
    private const int LongestPause = 4000;
    private const int Patience = 90_000;

    private Fighter? _prey;
    private long _lookAt;

    /// <summary>Whether a bot of that level would hunt it.</summary>
    public static bool IsGame(Fighter hunter, Fighter other) =>
        other is Monster { CanFight: true, IsBoss: false, Strength: { } row } monster
            && monster.Level <= hunter.Level && monster.Level >= hunter.Level - LevelsBelow && row.Int("rank") == 0;

    public override void Think(Fighter self, GameServer server)
    {
        // Patience ends a hunt in which no cast has succeeded for 90,000, such as one for prey it
        // cannot get at.
        bool isPreyLost = _prey is not null
            && (!server.Get<PkFeature>().MayAttack(self, _prey) || IsAnothers(self, _prey) || server.Uptime > GotOnAt + Patience);
        if (isPreyLost)
        {
            _prey = null;
            _lookAt = server.Uptime + dice.Next(ShortestPause, LongestPause);
            self.Halt();
        }

        if (server.Uptime >= _lookAt) Look(self, server);
        if (_prey is not null) Fight(self, _prey, server);
    }

    protected override bool Uses(Fighter self, Skill skill) => !skill.IsDodge && skill.UnlockLevel <= self.Level;

    /// <summary>
    /// Prey owned by somebody else is still fair once it hates the bot.
    /// </summary>
    private static bool IsAnothers(Fighter self, Fighter prey) =>
        prey is Monster { Owner: { } owner } && owner != self && !IsAfter(self, prey);

    /// <summary>
    /// A role counts without further test; NearestEnemy has yet to find that it may be attacked.
    /// </summary>
    private static bool IsAfter(Fighter self, Fighter other) =>
        other is Role || ((Monster)other).Hatred.ContainsKey(self);

    private void Look(Fighter self, GameServer server)
    {
        _lookAt = server.Uptime + ShortestPause;
        if (_prey is not null && IsAfter(self, _prey)) return;

        // An attacker close by displaces prey that isn't fighting back. Below 60% of its health,
        // as at 599 of 1000, the bot seeks no new game but still answers attackers.
        Fighter? prey = NearestEnemy(self, server, Around, IsAfter) ?? _prey;
        if (prey is null && self.Hp >= self.MaxHp * RestsBelow)
            prey = NearestEnemy(
                self, server, WholeMap, static (self, other) => IsGame(self, other) && !IsAnothers(self, other));
        if (prey != _prey)
        {
            _prey = prey;
            // New prey gets the full patience, or an old GotOnAt could end the hunt at the next
            // Think.
            GotOnAt = server.Uptime;
        }
    }
}
