/*
 * Lets players learn and raise passive skills, and adds the attributes of the learned levels to
 * their sheets. Start indexes the tables, and the other methods rely on it having run. OnLearn
 * asks Objection, pays CostOf and then stores the new level, from which attributes, the client's
 * record and the next cost are read. SkillFeature calls CanRaiseAny for its red point.
 */
using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>Levels by type, of those that have been learned.</summary>
    public SortedDictionary<int, int> PassiveSkills { get; init; } = [];
}

public sealed record PassiveSkillRaised(Character Character, int Type, int Level) : IDeed
{
    public Deed Deed => new(Character, Goal.RaiseSkill, Type, Level);
}

/// <summary>
/// The passive skills of the occupations. A row holds what it takes to leave its level; the first is
/// also that of learning.
/// </summary>
public sealed class PassiveSkillFeature : Feature
{
    private const int OfRoles = 3;

    private Dictionary<(int Type, int Level), TableRow> _rows = [];
    private Dictionary<string, string> _attributes = [];
    private ILookup<int, int> _typesByJob = null!; // set in Start

    public override void Start()
    {
        // ToDictionary throws on a repeated type and level, so a doubled row stops the start.
        _rows = Tables["PassiveSkillTemplate"]
            .Where(row => row.Int("q_type") == OfRoles)
            .ToDictionary(row => (row.Int("q_skilltype"), row.Int("q_skilllevel")));
        _attributes = Tables["srv_RolePassive"].ToDictionary(row => row.Text("id"), row => row.Text("attributes"));
        // Taking just the rows of level 1 lists a type once for its occupation, however many
        // levels it has.
        _typesByJob = _rows
            .Where(pair => pair.Key.Level == 1)
            .ToLookup(pair => pair.Value.Int("q_skillprofessional"), pair => pair.Key.Type);
    }

    /// <summary>
    /// Objection must come first: it turns down what cannot be raised before a cost is looked up.
    /// </summary>
    public bool CanRaiseAny(Character character) =>
        _typesByJob[character.Job].Any(type => Objection(character, type) is null && Bag.CanPay(character, CostOf(character, type)));

    public override void Describe(Player player, PlayerAttribute record) =>
        record.passiveSkill.AddRange(player.Character.PassiveSkills.Select(pair => Key(pair.Key, pair.Value)));

    public override void AddAttributes(Character character, Sheet sheet)
    {
        foreach ((int type, int level) in character.PassiveSkills)
            sheet.Add(_attributes.GetValueOrDefault(Key(type, level), ""));
    }

    /// <summary>
    /// The same form, such as 3_2 for type 3 at level 2, is the key into srv_RolePassive and the id
    /// sent to the client.
    /// </summary>
    private static string Key(int type, int level) => $"{type}_{level}";

    /// <summary>
    /// A skill that is not learned uses the row of level 1. The indexer throws if the row is
    /// missing, so Objection checks the type against the occupation before it comes here.
    /// </summary>
    private TableRow HeldRow(Character character, int type) =>
        _rows[(type, character.PassiveSkills.GetValueOrDefault(type, 1))];

    private Amount[] CostOf(Character character, int type) =>
        Amount.Parse(HeldRow(character, type).Text("q_needstrial"));

    private SkillText? Objection(Character character, int type)
    {
        if (!_typesByJob[character.Job].Contains(type)) return SkillText.NotYours;

        TableRow row = HeldRow(character, type);
        // Here an unlearned skill counts as level 0, unlike in HeldRow, so learning passes even
        // where the highest level is 1.
        if (character.PassiveSkills.GetValueOrDefault(type) >= row.Int("q_max_level")) return SkillText.AtHighestLevel;

        return character.Level < row.Int("q_uplevel") ? SkillText.LevelTooLow : null;
    }

    // The request's level is not read: it says 1 for a skill that is not learned, too.
    [Handles(SessionState.Playing)]
    private void OnLearn(Player player, ReqLearnedPassiveSkillMessage request)
    {
        Character character = player.Character;
        int type = request.passiveSkillType;
        if (Objection(character, type) is { } objection) player.Tell(objection);
        else if (Bag.TryPay(character, CostOf(character, type)))
        {
            // Learning goes from 0 to 1. The level is stored before the calls below, since the
            // attributes and the red point are worked out from it.
            int level = character.PassiveSkills[type] = character.PassiveSkills.GetValueOrDefault(type) + 1;
            player.Send(new ResLearnedPassiveSkillMessage { passiveSkillId = Key(type, level) });
            Attributes.Recalculate(character);
            Server.Get<SkillFeature>().UpdateDot(character);
            Server.Raise(new PassiveSkillRaised(character, type, level));
        }
    }
}
