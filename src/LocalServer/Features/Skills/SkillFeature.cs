using com.proto;

namespace Kel.LocalServer;

public sealed record SkillRaised(Character Character, Skill Skill) : IDeed
{
    public Deed Deed => new(Character, Goal.RaiseSkill, Skill.Id, Skill.Level);
}

public enum SkillText
{
    AtHighestLevel = 1090501,
    LevelTooLow = 1090502,
}

public sealed partial class Character
{
    /// <summary>By hotkey: the skill buttons that the player has changed, and how the role fights by itself.</summary>
    public Dictionary<int, int> FightSettings { get; set; } = [];

    /// <summary>Of the skills that have been raised, by <see cref="Skill.Chain"/>.</summary>
    public Dictionary<int, int> SkillLevels { get; set; } = [];
}

/// <summary>The skill book: what everybody can cast, at which level, and on which button.</summary>
public sealed class SkillFeature : Feature
{
    private const int UsedByRoles = 1;
    private const int LastButton = 6;
    private const int FirstButtonFunction = 100;
    private const int DodgeFunction = 237;
    private const int FirstSetting = 30;
    private const int LastSetting = 50;
    private const int AllSkills = -2;

    private readonly Dictionary<(int Id, int Level), Skill> _skills = [];
    private ILookup<int, Skill> _inborn = null!; // set in Start

    public override void Start()
    {
        // The steps of a chain stand in their order.
        Dictionary<int, int> chains = [];
        foreach (TableRow row in Tables["SkillTemplate"])
        {
            int id = row.Int("q_skillID");
            int chain = chains.GetValueOrDefault(id, id);
            chains.TryAdd(row.Int("q_nextskillID"), chain);
            var skill = new Skill(row, chain, Tables["srv_SkillBuff"].Find("skill", id), Tables["srv_SkillHealing"].Find("skill", id));
            _skills.TryAdd((id, skill.Level), skill);
        }

        _inborn = _skills.Values
            .Where(skill => skill.Level == 1 && skill.Row.Int("q_skill_user") == UsedByRoles && skill.Row.Int("q_default_study") == 1)
            .ToLookup(skill => skill.Row.Int("q_skill_job"));
    }

    public Skill? Find(int id, int level = 1) => _skills.GetValueOrDefault((id, level));

    /// <summary>The plain attack comes first.</summary>
    public IReadOnlyList<Skill> SkillsOf(Fighter fighter) => fighter.Skills ??= fighter switch
    {
        Role role => [.. Learned(role)],
        Monster { Strength: { } row } => [.. row.Text("skills").Split(',', StringSplitOptions.RemoveEmptyEntries).Select(id => Find(int.Parse(id))).OfType<Skill>()],
        _ => [],
    };

    /// <summary>A button's skill waits for its level, or for the quest that opens it sooner. The opening film lends them all.</summary>
    public static bool IsUnlocked(Player player, Skill skill) =>
        player.Level >= skill.UnlockLevel || player.Line?.Rules is OpeningRules
        || player.Character.OpenedFunctions.Contains(skill.IsDodge ? DodgeFunction : FirstButtonFunction + skill.Button - 1);

    public override void Describe(Player player, PlayerAttribute record) =>
        record.hotKey.AddRange(HotKeysOf(player).Select(pair => new HotKey { key = pair.Key, value = pair.Value }));

    private OrderedDictionary<int, int> HotKeysOf(Player player)
    {
        var hotKeys = new OrderedDictionary<int, int>();
        foreach (Skill skill in Learned(player)) hotKeys.TryAdd(skill.Button, skill.Id);
        foreach ((int key, int value) in player.Character.FightSettings) hotKeys[key] = value;
        return hotKeys;
    }

    private IEnumerable<Skill> Learned(Character character) =>
        _inborn[character.Job].Select(first => Find(first.Id, character.SkillLevels.GetValueOrDefault(first.Chain, 1)) ?? first);

    [On(Order.Early)]
    private void OnEntered(Entered entered)
    {
        Player player = entered.Player;
        var learned = new ResLearnedSkillMessage();
        learned.skillList.AddRange(Learned(player).Select(skill => new SkillInfo { skillID = skill.Id, skillLv = skill.Level }));
        player.Send(learned);

        var cooling = new ResSkillManyCoolingMessage();
        cooling.skillCooling.AddRange(player.ReadyAt.Where(pair => pair.Value > Server.Uptime)
            .Select(pair => new SkillCooling { skillId = pair.Key, endTime = Server.Now + pair.Value - Server.Uptime }));
        if (cooling.skillCooling.Count > 0) player.Send(cooling);
    }

    /// <summary>Only the client reads the settings, so any value will do there.</summary>
    [Handles(SessionState.Playing)]
    private void OnHotKeys(Player player, ReqPlayerHotkeyMessage request)
    {
        var changed = new ResPlayerHotkeyOneMessage();
        OrderedDictionary<int, int> before = HotKeysOf(player);
        foreach (HotKey hotKey in request.hotKey)
        {
            bool isButton = hotKey.key is >= 0 and <= LastButton && hotKey.value != before.GetValueOrDefault(hotKey.key)
                && (hotKey.value == 0 || Learned(player).Any(skill => skill.Id == hotKey.value));
            if (isButton || hotKey.key is >= FirstSetting and <= LastSetting) player.Character.FightSettings[hotKey.key] = hotKey.value;
            if (isButton) changed.hotKey.Add(hotKey);
        }

        if (changed.hotKey.Count > 0) player.Send(changed);
    }

    [Handles(SessionState.InWorld)]
    private void OnLearn(Player player, ReqLearnSkillMessage request)
    {
        if (request.skillId != AllSkills)
        {
            if (Learned(player).FirstOrDefault(skill => skill.Id == request.skillId) is { } asked) TryRaise(player, asked);
            else Server.Get<GuildSkillFeature>().Learn(player, request.skillId);
            return;
        }

        // The lowest first, for as long as the purse allows.
        while (Learned(player).Where(skill => Objection(player, skill) is null && Bag.CanPay(player, CostOf(skill))).MinBy(skill => skill.Level) is { } next)
        {
            if (!TryRaise(player, next)) return;
        }
    }

    private bool TryRaise(Player player, Skill skill)
    {
        if (Objection(player, skill) is { } objection)
        {
            player.Tell(objection);
            return false;
        }

        if (!Bag.TryPay(player, CostOf(skill))) return false;

        player.Character.SkillLevels[skill.Chain] = skill.Level + 1;
        player.Skills = null;
        foreach (Skill step in Learned(player).Where(step => step.Chain == skill.Chain))
            player.Send(new ResLearnSkillMessage { SkillID = step.Id, SkillLevel = step.Level });
        Server.Raise(new SkillRaised(player, Find(skill.Id, skill.Level + 1)!));
        return true;
    }

    private SkillText? Objection(Character character, Skill skill) => Find(skill.Id, skill.Level + 1) switch
    {
        null => SkillText.AtHighestLevel,
        var next when next.Row.Int("q_needgrade") > character.Level => SkillText.LevelTooLow,
        _ => null,
    };

    private Amount[] CostOf(Skill skill) => Amount.Parse(Find(skill.Id, skill.Level + 1)!.Row.Text("q_goodxiaohao"));
}
