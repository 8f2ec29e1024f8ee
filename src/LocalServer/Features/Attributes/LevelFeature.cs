using com.proto;

namespace Kel.LocalServer;

/// <summary>A character has risen from that level to its present one, perhaps by several.</summary>
public sealed record LevelGained(Character Character, int From) : IDeed
{
    public Deed Deed => new(Character, Goal.Level, Level: Character.Level) { IsMeasure = true };
}

public sealed record ExpGained(Character Character, long Amount, Reason Reason) : IHappening;

public enum LevelText
{
    ExpGained = 1050030,
}

public sealed partial class Character
{
    /// <summary>Towards the next level.</summary>
    public long Exp { get; internal set; }
}

/// <summary>Experience and levels. Features give experience as they give items: <c>Amount.Exp</c>.</summary>
public sealed class LevelFeature : Feature
{
    private const int WorldLeaders = 5;

    public int MaxLevel { get; private set; }

    /// <summary>The mean level of the highest characters, bots included.</summary>
    public int WorldLevel => (int)Roster.All.Select(character => character.Level).OrderDescending().Take(WorldLeaders).Average();

    /// <summary>What kills give more to one who lags behind the world, in ten-thousandths.</summary>
    public int WorldBonus(Character character)
    {
        int lag = WorldLevel - character.Level;
        return Tables["WorldLevelTemplate"]
            .Where(row => character.Level >= row.Int("q_openlevel") && lag >= row.Int("q_minlevel") && lag <= row.Int("q_maxlevel"))
            .Select(row => row.Int("q_expbonus")).FirstOrDefault();
    }

    public override void Start() => MaxLevel = Tables["srv_Role"].Max(row => row.Int("level"));

    [Ranks(Measure.Level)]
    private static Rank RankOf(Character character) => new(character.Level, character.Exp);

    public override void Describe(Player player, PlayerAttribute record)
    {
        record.exp = player.Character.Exp;
        record.maxLevel = record.playerMaxLevel = MaxLevel;
    }

    /// <summary>Gives a level outright, as to a bot that keeps up with the players. The living are healed.</summary>
    public void SetLevel(Character character, int level)
    {
        int from = character.Level;
        character.Level = Math.Clamp(level, 1, MaxLevel);
        character.Exp = Math.Min(character.Exp, MostAt(character.Level));
        Attributes.Refresh(character);
        if (character.Role is { } role)
        {
            if (!role.IsDead) role.Hp = role.MaxHp;

            // First, since the client shows the gain against the maximum that it knows.
            AttributeFeature.SendAbility(role, SheetReason.Level);
            role.Announce((AttributeCode.MaxHp, role.MaxHp), (AttributeCode.Hp, role.Hp), (AttributeCode.Level, character.Level));
        }

        if (character.Level > from) Server.Raise(new LevelGained(character, from));
    }

    internal void AddExp(Character character, long amount, Reason reason)
    {
        character.Wake();
        int level = character.Level;
        long exp = character.Exp + amount;
        for (; level < MaxLevel && exp >= Needed(level); level++) exp -= Needed(level);
        exp = Math.Min(exp, MostAt(level));

        // Whoever is full gains nothing, and isn't told that he does.
        if (level != character.Level || exp != character.Exp)
        {
            character.Exp = exp;
            character.Send(new ResPlayerExpChangeMessage
            {
                currentExp = exp,
                reason = (int)reason,
                addExps = { new playerAddExp { reason = (int)LevelText.ExpGained, addExp = amount } },
            });
        }

        if (level != character.Level) SetLevel(character, level);
        Server.Raise(new ExpGained(character, amount, reason));
    }

    /// <summary>At the highest level the bar fills up and stays full.</summary>
    private long MostAt(int level) => level == MaxLevel ? Needed(level) : Needed(level) - 1;

    private long Needed(int level) => Tables["RoleLevelTemplate"].Find("q_Level", level)!.Value.Long("q_Experience");

    [On]
    private static void OnMeasuring(Measuring measuring)
    {
        if (measuring.Objective.Goal == Goal.Level) measuring.Objective.Reached = measuring.Character.Level;
    }

    [Handles(SessionState.Playing, Type = DataGroup.WorldLevel)]
    private void OnWorldLevel(Player player, ReqLoadPlayerDataMessage request) =>
        player.Send(new ResWorldLevelMessage { worldlevel = WorldLevel });

    [ConsoleCommand("level", "sets a player's level")]
    private void ChooseLevel(Player player, int level) =>
        SetLevel(player, level >= 1 && level <= MaxLevel ? level : throw new ConsoleException($"There is no level {level}."));

    [ConsoleCommand("exp", "gives a player experience")]
    private void GiveExp(Player player, long amount)
    {
        if (amount == 0 || !Bag.Give(player, [Amount.Exp(amount)], Reason.Console))
            throw new ConsoleException($"{amount} cannot be given.");
    }
}
