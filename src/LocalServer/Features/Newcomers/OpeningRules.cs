using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// A newcomer's own ferry. The client's film says when monsters appear; <c>srv_FilmWave</c> says which ones it
/// may ask for, how many and in what order.
/// </summary>
public sealed class OpeningRules : InstanceRules
{
    private const int CreateMonster = 1;
    private const int SetRole = 3;
    private const int Release = 6;
    private const int Hold = 7;
    private const int LendHero = 10;
    private const int FillHeroPower = 11;
    private const float StageRadius = 25;
    private const float Nearby = 1;
    private const int ShowcaseMilliseconds = 10_000;

    private static readonly Vector3 Stage = new(89, 0, 207.2f);

    private readonly List<Monster> _cast = [];
    private TableRow[] _waves = [];
    private int _wave;
    private bool _hasSetHealth;
    private bool _hasLent;

    public override int DungeonId => 8011;

    public override void OnOpened() => _waves = [.. Server.Tables["srv_FilmWave"]];

    /// <summary>
    /// Each scene with the player in it ends in the middle of the stage, before the next fight has begun.
    /// </summary>
    public override bool AllowsLeap(Player player, Vector3 to) =>
        to.FlatDistanceTo(Stage) < Nearby && _wave < _waves.Length && !_cast.Exists(IsHurt);

    /// <summary>However slowly somebody finds the buttons, the first fight is not lost.</summary>
    public override void OnLoaded(Player player) => player.IsUndying = true;

    public override void OnLeft(Role role) => role.IsUndying = false;

    /// <summary>From the pier the attack button would find nobody.</summary>
    public override Vector3? RevivePoint(Role role) => Stage;

    public override void OnKilled(Killed killed)
    {
        if (_wave == _waves.Length || _cast.Count < _waves[_wave].Int("count")
            || !_cast.TrueForAll(monster => monster.IsDead)) return;

        _cast.Clear();
        _wave++;
        _hasSetHealth = false;

        // Won is won, also if the connection is lost before the client asks to leave.
        if (_wave < _waves.Length) return;

        foreach (Player player in Line.Players) player.Character.IsInOpening = false;
    }

    /// <summary>False for what the film has no business asking at this point.</summary>
    internal bool TryFollow(Player player, ReqContrlRoleMessage request)
    {
        switch (request.type)
        {
            case CreateMonster:
                return TryCast(player, request);
            case SetRole:
                return request.id == player.Id && TrySetHealth(player, request.attribute?.hp ?? 0);
            case Hold when _wave == 0 && _cast.Count == 0:
            case Release:
                // Nobody stands on the stage while the film has the screen, so there is nobody to hold.
                return true;
            case LendHero when _wave == _waves.Length - 1 && _cast.Exists(IsHurt) && !_hasLent:
                _hasLent = true;
                Server.Get<HeroFormFeature>().Lend(player);
                _cast.ForEach(HoldBack);
                return true;
            case FillHeroPower when _hasLent:
                if (player.Form is null) Server.Get<HeroFormFeature>().FillPower(player);
                return true;
            default:
                return false;
        }
    }

    private static bool IsHurt(Monster monster) => monster.Hp < monster.MaxHp;

    /// <summary>The lent hero is presented on a screen of his own, behind which nobody should be struck.</summary>
    private void HoldBack(Monster monster)
    {
        monster.Brain = null;
        Server.After(ShowcaseMilliseconds, () => monster.Brain = new MonsterBrain(World.Dice, StageRadius));
    }

    private bool TryCast(Player player, ReqContrlRoleMessage request)
    {
        if (_wave == _waves.Length || request.position?.ToPoint() is not { } wanted
            || !float.IsFinite(request.direction)) return false;

        TableRow wave = _waves[_wave];
        bool isAllowed = request.modelID == wave.Int("monster")
            && _cast.Count < wave.Int("count")
            && Vector3.Distance(wanted, Stage) <= StageRadius;
        if (!isAllowed || !Line.Map.TryStand(wanted, out Vector3 ground)
            || World.MakeMonster(request.modelID, ground) is not { } monster)
            return false;

        monster.Sheet.AddRate(Stat.MaxHp, (wave.Int("hp") - 100) * Sheet.Whole / 100);
        monster.Sheet.AddRate(Stat.Attack, (wave.Int("attack") - 100) * Sheet.Whole / 100);
        monster.Sheet.AddRate(Stat.MagicAttack, (wave.Int("attack") - 100) * Sheet.Whole / 100);
        monster.FollowSheet();
        monster.Yaw = request.direction;
        monster.Range = 2;
        _cast.Add(monster);
        Line.Add(monster);
        Server.Get<QuestFeature>().CompleteThrough(player, wave.Int("follows"));
        return true;
    }

    private bool TrySetHealth(Player player, long hp)
    {
        if (_hasSetHealth || _cast.Count > 0 || player.IsDead || hp < 1) return false;

        player.Hp = Math.Min(hp, player.MaxHp);
        _hasSetHealth = true;
        player.Announce((AttributeCode.Hp, player.Hp));
        return true;
    }
}
