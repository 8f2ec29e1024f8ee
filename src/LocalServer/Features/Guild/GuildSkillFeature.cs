using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>Levels by skill. They are kept on leaving a guild, and count again in the next.</summary>
    public Dictionary<int, int> GuildSkills { get; init; } = [];
}

/// <summary>The passive skills that members buy with their contribution.</summary>
public sealed class GuildSkillFeature : Feature
{
    internal const int UsedByGuilds = 4;

    private SkillFeature Skills => Server.Get<SkillFeature>();

    public override void AddAttributes(Character character, Sheet sheet)
    {
        if (character.Guild is null) return;

        foreach ((int id, int level) in character.GuildSkills)
            sheet.Add(Skills.Find(id, level)?.Row.Text("q_Bonus") ?? "");
    }

    /// <summary>Raises the skill by a level, if it is one of the guilds' that suits the player.</summary>
    internal void Learn(Player player, int id)
    {
        Character character = player.Character;
        int level = character.GuildSkills.GetValueOrDefault(id);

        // As in the client, a level's row says what it takes to go on from it.
        if (Skills.Find(id, Math.Max(1, level))?.Row is not { } held || held.Int("q_skill_user") != UsedByGuilds)
            return;
        if (!held.Int("q_skill_job").Allows(character.Job) || GuildFeature.Require(player) is null) return;

        if (Skills.Find(id, level + 1) is not { } next) player.Tell(SkillText.AtHighestLevel);
        else if (player.Level < held.Int("q_needgrade")) player.Tell(SkillText.LevelTooLow);
        else if (Bag.TryPay(player, Amount.Parse(next.Row.Text("q_goodxiaohao"))))
        {
            character.GuildSkills[id] = next.Level;
            Attributes.Recalculate(character);
            player.Send(new ResLearnSkillMessage { SkillID = id, SkillLevel = next.Level });
        }
    }

    [Handles(SessionState.Playing, Type = ActivityType.UNIONSKILL, By = GuildFeature.Activity)]
    private static void OnList(Player player, ReqUnionClickActivityMessage request)
    {
        if (GuildFeature.Require(player) is null) return;

        var list = new ResMyUnionSkillMessage();
        list.skillList.AddRange(player.Character.GuildSkills.Select(pair => new SkillInfo { skillID = pair.Key, skillLv = pair.Value }));
        player.Send(list);
    }

    [On]
    private void OnJoined(GuildJoined joined) => Recalculate(joined.Character);

    [On]
    private void OnLeft(GuildLeft left) => Recalculate(left.Character);

    private void Recalculate(Character character)
    {
        if (character.GuildSkills.Count > 0) Attributes.Recalculate(character);
    }
}
