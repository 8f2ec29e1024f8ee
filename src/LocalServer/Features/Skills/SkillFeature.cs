/*
 * Keeps the skill book and handles learning, hotkeys and the list of skills sent to the client.
 * Start loads each row once by id and level and files the first levels by occupation; a
 * character's own skills are then found by joining that book with SkillLevels, which Learned does.
 * A learn request enters at OnLearn, which raises book skills itself through TryRaise and passes
 * peak and guild skills to their features. The result is cached in Fighter.Skills, so a raise has
 * to drop that cache.
 */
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
    NotYours = 1171211,
    NotForThisButton = 1171212,
    NothingToRaise = 1171213,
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
    /// <summary>
    /// Buttons 1 to 4 can be rearranged. Keys 0, 5 and 6 are also taken as buttons, but Fits turns
    /// down a change to them.
    /// </summary>
    private const int FreeButtons = 4;
    private const int FirstButtonFunction = 100;
    private const int DodgeFunction = 237;
    private const int FirstSetting = 30;
    private const int LastSetting = 50;
    private const int AllSkills = -2;
    private const int Flag = 140;

    private readonly Dictionary<(int Id, int Level), Skill> _skills = [];

    /// <summary>The first levels, by occupation.</summary>
    private ILookup<int, Skill> _book = null!; // set in Start

    public override void Start()
    {
        // The steps of a chain stand in their order.
        Dictionary<int, int> chains = [];
        // The chain id is handed forward from row to row. If 10 leads to 11 and 11 to 12, row 10
        // files 11 under 10, and row 11 then files 12 under 10 as well. A step that stood before
        // its predecessor would start a chain of its own.
        foreach (TableRow row in Tables["SkillTemplate"])
        {
            int id = row.Int("q_skillID");
            int chain = chains.GetValueOrDefault(id, id);
            chains.TryAdd(row.Int("q_nextskillID"), chain);
            // Buff and healing are looked up by id alone, so all levels of a skill share them.
            var skill = new Skill(row, chain, Tables["srv_SkillBuff"].Find("skill", id), Tables["srv_SkillHealing"].Find("skill", id));
            // Of two rows with the same id and level the first is kept.
            _skills.TryAdd((id, skill.Level), skill);
        }

        _book = _skills.Values
            .Where(skill => skill.Level == 1 && skill.Row.Int("q_skill_user") == UsedByRoles)
            .ToLookup(skill => skill.Row.Int("q_skill_job"));
    }

    /// <summary>
    /// Null when the skill has no such level; callers use this to notice the highest one.
    /// </summary>
    public Skill? Find(int id, int level = 1) => _skills.GetValueOrDefault((id, level));

    /// <summary>The plain attack comes first.</summary>
    public IReadOnlyList<Skill> SkillsOf(Fighter fighter) => fighter.Skills ??= fighter switch
    {
        Role role => [.. Learned(role)],
        Monster { Strength: { } row } => [.. row.Numbers("skills").Select(id => Find(id)).OfType<Skill>()],
        _ => [],
    };

    /// <summary>
    /// A button's skill waits for its level, or for the quest that opens it sooner. The opening film lends them all.
    /// </summary>
    public static bool IsUnlocked(Player player, Skill skill) =>
        player.Level >= skill.UnlockLevel || player.Line?.Rules is OpeningRules
        || player.Character.OpenedFunctions.Contains(skill.IsDodge ? DodgeFunction : FirstButtonFunction + skill.Button - 1);

    public override void Describe(Player player, PlayerAttribute record) =>
        record.hotKey.AddRange(HotKeysOf(player).Select(pair => new HotKey { key = pair.Key, value = pair.Value }));

    internal OrderedDictionary<int, int> HotKeysOf(Player player)
    {
        var hotKeys = new OrderedDictionary<int, int>();
        // Where several learned skills share a button, the first in the book holds it.
        foreach (Skill skill in Learned(player)) hotKeys.TryAdd(skill.Button, skill.Id);
        // The player's own choices go over the defaults, including a 0 that empties a button.
        foreach ((int key, int value) in player.Character.FightSettings) hotKeys[key] = value;
        return hotKeys;
    }

    internal void SendLearned(Player player)
    {
        var learned = new ResLearnedSkillMessage();
        learned.skillList.AddRange(player.Character.PeakSkills.Select(pair => new SkillInfo { skillID = pair.Key, skillLv = pair.Value }));
        learned.skillList.AddRange(Learned(player).Select(skill => new SkillInfo { skillID = skill.Id, skillLv = skill.Level }));
        player.Send(learned);
    }

    /// <summary>
    /// One red point stands for both kinds of skill, so PassiveSkillFeature calls this too after a
    /// raise.
    /// </summary>
    internal void UpdateDot(Character character) =>
        character.SetRedPoint(
            Flag, NextToRaise(character) is not null || Server.Get<PassiveSkillFeature>().CanRaiseAny(character));

    /// <summary>0 while it is not learned.</summary>
    private static int LevelOf(Character character, Skill skill) =>
        character.SkillLevels.GetValueOrDefault(skill.Chain, skill.Row.Int("q_default_study"));

    /// <summary>
    /// Levels are kept by chain, so the steps of a chain are learned together. A step without a row
    /// at the chain's level falls back to its first level.
    /// </summary>
    private IEnumerable<Skill> Learned(Character character) =>
        _book[character.Job]
            .Where(first => LevelOf(character, first) > 0)
            .Select(first => Find(first.Id, LevelOf(character, first)) ?? first);

    [On(Order.Early)]
    private void OnEntered(Entered entered)
    {
        Player player = entered.Player;
        SendLearned(player);

        var cooling = new ResSkillManyCoolingMessage();
        // ReadyAt counts in uptime while the client is given a time on the server's clock. Ready
        // at 5000 with an uptime of 3000 means 2000 from now, so 2000 is added to Server.Now.
        cooling.skillCooling.AddRange(player.ReadyAt.Where(pair => pair.Value > Server.Uptime)
            .Select(pair => new SkillCooling { skillId = pair.Key, endTime = Server.Now + pair.Value - Server.Uptime }));
        if (cooling.skillCooling.Count > 0) player.Send(cooling);
    }

    /// <summary>Only the client reads the settings, so any value will do there.</summary>
    [Handles(SessionState.Playing)]
    private void OnHotKeys(Player player, ReqPlayerHotkeyMessage request)
    {
        var changed = new ResPlayerHotkeyOneMessage();
        // Taken once before the loop, so entries are compared with the buttons as they stood when
        // the request came, not with earlier entries of the same request.
        OrderedDictionary<int, int> before = HotKeysOf(player);
        foreach (HotKey hotKey in request.hotKey)
        {
            // A button that keeps its value is passed over without a refusal. A missing key reads
            // as 0, so emptying an empty button is no change either.
            bool isButton = hotKey.key is >= 0 and <= LastButton && hotKey.value != before.GetValueOrDefault(hotKey.key)
                && (Fits(player, hotKey) || player.Refuse(SkillText.NotForThisButton));
            if (isButton || hotKey.key is >= FirstSetting and <= LastSetting)
                player.Character.FightSettings[hotKey.key] = hotKey.value;
            // Buttons are reported back; the settings from 30 to 50 are stored without an answer.
            if (isButton) changed.hotKey.Add(hotKey);
        }

        if (changed.hotKey.Count > 0) player.Send(changed);
    }

    /// <summary>Only the four buttons change, and only among the skills that are made for them.</summary>
    private bool Fits(Player player, HotKey hotKey) => hotKey.key is >= 1 and <= FreeButtons && (hotKey.value == 0
        || Learned(player).Any(skill => skill.Id == hotKey.value && skill.Button is >= 1 and <= FreeButtons && IsUnlocked(player, skill)));

    [Handles(SessionState.InWorld)]
    private void OnLearn(Player player, ReqLearnSkillMessage request)
    {
        int id = request.skillId;
        // The order decides who handles an id: the book of the player's own occupation comes
        // first, then peak skills, then guild skills. What is left, such as another occupation's
        // skill, is refused.
        if (id == AllSkills) RaiseAll(player);
        else if (_book[player.Character.Job].FirstOrDefault(skill => skill.Id == id) is { } asked)
            RaiseOne(player, asked);
        else if (Server.Get<PeakFeature>().Teaches(id)) Server.Get<PeakFeature>().Learn(player, id);
        else if (Find(id)?.Row.Int("q_skill_user") == GuildSkillFeature.UsedByGuilds)
            Server.Get<GuildSkillFeature>().Learn(player, id);
        else player.Tell(SkillText.NotYours);
    }

    private void RaiseOne(Player player, Skill skill)
    {
        Skill? next = NextOf(player, skill);
        if (next is null) player.Tell(SkillText.AtHighestLevel);
        else if (!IsOfLevel(player, next)) player.Tell(SkillText.LevelTooLow);

        // Only the whole list makes the client's window draw anew.
        else if (TryRaise(player, next)) SendLearned(player);
    }

    private void RaiseAll(Player player)
    {
        // The next skill is chosen anew after each raise, as paying may put others out of reach.
        // The loop ends when nothing can be afforded or a payment fails. The full list is sent
        // once at the end.
        bool hasRaised = false;
        while (NextToRaise(player) is { } next && TryRaise(player, next)) hasRaised = true;
        if (hasRaised) SendLearned(player);
        else player.Tell(SkillText.NothingToRaise);
    }

    private bool TryRaise(Player player, Skill next)
    {
        // Nothing is changed before the payment succeeds.
        if (!Bag.TryPay(player, next.Cost)) return false;

        // Skills that are lent, as by a hero, stay until they are given back.
        if (player.Skills?.Any(skill => skill.Row.Int("q_skill_user") == UsedByRoles) == true) player.Skills = null;
        // Written under the chain's id, so raising one step lifts its fellows too; that is why the
        // loop below reports all steps of the chain.
        player.Character.SkillLevels[next.Chain] = next.Level;
        foreach (Skill step in Learned(player).Where(step => step.Chain == next.Chain))
            player.Send(new ResLearnSkillMessage { SkillID = step.Id, SkillLevel = step.Level });
        UpdateDot(player);
        Server.Raise(new SkillRaised(player, next));
        return true;
    }

    /// <summary>
    /// Both requirements must be met: unlocking at 20 with a needed grade of 25 means 25.
    /// </summary>
    private static bool IsOfLevel(Character character, Skill next) =>
        character.Level >= Math.Max(next.UnlockLevel, next.Row.Int("q_needgrade"));

    /// <summary>
    /// From level 0 this gives the first level, so learning and raising follow the same path.
    /// </summary>
    private Skill? NextOf(Character character, Skill skill) => Find(skill.Id, LevelOf(character, skill) + 1);

    /// <summary>The lowest level that can be bought now.</summary>
    private Skill? NextToRaise(Character character) =>
        _book[character.Job].Select(skill => NextOf(character, skill)).OfType<Skill>()
            .Where(next => IsOfLevel(character, next) && Bag.CanPay(character, next.Cost)).MinBy(next => next.Level);

    [On]
    private void OnBagChanged(BagChanged changed) => UpdateDot(changed.Character);

    [On]
    private void OnLevelGained(LevelGained gained) => UpdateDot(gained.Character);
}
