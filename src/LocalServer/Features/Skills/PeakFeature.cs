/*
 * Gives peak points for levels gained, sells peak skills for them and takes the skills back for a
 * fee. SkillFeature routes a learn request to Learn when Teaches knows the id, and in turn
 * supplies the skill rows and the full list sent after a reset. PeakSkills holds the levels
 * bought; PeakPaidLevel marks how far points have been given, so that no level pays twice.
 */
using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>Levels by skill.</summary>
    public SortedDictionary<int, int> PeakSkills { get; init; } = [];

    /// <summary>The highest level whose peak points have been given.</summary>
    public int PeakPaidLevel { get; set; }
}

/// <summary>
/// Every level above the ordinary ones gives points, which buy skills that are never cast, and can be
/// taken back for a fee.
/// </summary>
public sealed class PeakFeature : Feature
{
    private const int UsedAtThePeak = 5;

    /// <summary>
    /// Distinct, because the table has a row for each level of a skill.
    /// </summary>
    private int[] _ids = [];

    private SkillFeature Skills => Server.Get<SkillFeature>();

    public override void Start() =>
        _ids = [.. Tables["SkillTemplate"]
            .Where(row => row.Int("q_skill_user") == UsedAtThePeak)
            .Select(row => row.Int("q_skillID")).Distinct()];

    public bool Teaches(int skill) => _ids.Contains(skill);

    public override void AddAttributes(Character character, Sheet sheet)
    {
        foreach ((int id, int level) in character.PeakSkills)
            sheet.Add(Skills.Find(id, level)?.Row.Text("q_Bonus") ?? "");
    }

    internal void Learn(Player player, int id)
    {
        Character character = player.Character;
        Skill? next = NextOf(character, id);
        // A missing next level is itself an objection, so next is not null once there is none.
        if (Objection(character, next) is { } objection) player.Tell(objection);
        else if (Bag.TryPay(character, next!.Cost))
        {
            // Stored before the recalculation and the dot, which both read PeakSkills.
            character.PeakSkills[id] = next.Level;
            Attributes.Recalculate(character);
            player.Send(new ResLearnSkillMessage { SkillID = id, SkillLevel = next.Level });
            UpdateDot(character);
        }
    }

    private static SkillText? Objection(Character character, Skill? next) => next switch
    {
        null => SkillText.AtHighestLevel,
        _ when !next.Row.Int("q_skill_job").Allows(character.Job) => SkillText.NotYours,
        _ when character.Level < next.Row.Int("q_needgrade") => SkillText.LevelTooLow,
        _ => null,
    };

    /// <summary>
    /// An unlearned skill counts as level 0, so its next is level 1. Null when there is no such
    /// level.
    /// </summary>
    private Skill? NextOf(Character character, int id) =>
        Skills.Find(id, character.PeakSkills.GetValueOrDefault(id) + 1);

    private void UpdateDot(Character character) => character.SetCharacterDot(CharacterDot.Peak,
        _ids.Select(id => NextOf(character, id)).Any(next => Objection(character, next) is null && Bag.CanPay(character, next!.Cost)));

    [Handles(SessionState.Playing)]
    private void OnReset(Player player, ReqPeakResetMessage request) =>
        player.Send(new ResPeakResetMessage { success = TryReset(player) });

    private bool TryReset(Player player)
    {
        Character character = player.Character;
        // Adds up the peak points in the costs of all levels held: a skill at level 3 whose levels
        // cost 1, 2 and 3 points counts 6. Other items in a cost are not refunded.
        long spent = character.PeakSkills
            .SelectMany(pair => Enumerable.Range(1, pair.Value).SelectMany(level => Skills.Find(pair.Key, level)?.Cost ?? []))
            .Where(cost => cost.ItemId == ItemIds.PeakPoints).Sum(cost => cost.Count);
        if (spent == 0 || Tables["PeakresetTemplate"].Find("q_peaklevel", character.Level) is not { } row) return false;
        // The fee is per point: a fee of 10 for 6 points takes 60. Until it is paid nothing has
        // changed, so a false result leaves the skills as they were.
        if (!Bag.TryPay(character, Array.ConvertAll(Amount.Parse(row.Text("q_cost")), fee => fee * spent)))
            return false;

        character.PeakSkills.Clear();
        Bag.Give(character, [new Amount(ItemIds.PeakPoints, spent)], Reason.Refund);
        Attributes.Recalculate(character);
        // Must follow the clearing, as the list is built from PeakSkills.
        Skills.SendLearned(player);
        return true;
    }

    [On]
    private void OnLevelGained(LevelGained gained)
    {
        Character character = gained.Character;
        if (character.IsBot || character.Level <= character.PeakPaidLevel) return;

        // Covers all levels since the last payment, since one event may span several: paid up to
        // 200 and now at 203, the rows 201 to 203 are summed.
        Amount[] points = Amount.Sum(Tables["RoleLevelTemplate"]
            .Where(row => row.Int("q_Level") > character.PeakPaidLevel && row.Int("q_Level") <= character.Level)
            .SelectMany(row => Amount.Parse(row.Text("q_peakReward"))));
        // Moves on even when the rows hold no points.
        character.PeakPaidLevel = character.Level;
        if (points.Length > 0) Bag.Give(character, points, Reason.Level);
    }

    [On]
    private void OnBagChanged(BagChanged changed) => UpdateDot(changed.Character);
}
