using com.proto;

namespace Kel.LocalServer;

/// <summary>The skills that an occupation is born with, each on its button. Without them the client has nothing to show there.</summary>
public sealed class SkillFeature : Feature
{
    private const int UsedByRoles = 1;
    private const int FirstSetting = 30;
    private const int LastSetting = 50;

    public override void Describe(Player player, PlayerAttribute record)
    {
        // Of the steps of a chain the first, which stands first in the table, takes the button.
        foreach (TableRow skill in InbornSkills(player).DistinctBy(skill => skill.Int("q_hotkey")))
            record.hotKey.Add(new HotKey { key = skill.Int("q_hotkey"), value = skill.Int("q_skillID") });
        foreach ((int key, int value) in player.Character.FightSettings) record.hotKey.Add(new HotKey { key = key, value = value });
    }

    [On(Order.Early)]
    private void OnEntered(Entered entered)
    {
        Player player = entered.Player;
        var learned = new ResLearnedSkillMessage();
        learned.skillList.AddRange(InbornSkills(player).Select(skill => new SkillInfo { skillID = skill.Int("q_skillID"), skillLv = 1 }));
        player.Send(learned);
    }

    /// <summary>Only the client reads the settings, so any value will do. The skill buttons follow from the occupation.</summary>
    [Handles(SessionState.InWorld)]
    private void OnHotKeys(Player player, ReqPlayerHotkeyMessage request)
    {
        foreach (HotKey hotKey in request.hotKey)
        {
            if (hotKey.key is >= FirstSetting and <= LastSetting) player.Character.FightSettings[hotKey.key] = hotKey.value;
        }
    }

    private IEnumerable<TableRow> InbornSkills(Player player) => Server.Tables["SkillTemplate"].Where(skill =>
        skill.Int("q_skill_job") == player.Character.Job
        && skill.Int("q_skill_user") == UsedByRoles
        && skill.Int("q_skill_level") == 1
        && skill.Int("q_default_study") == 1);
}

public sealed partial class Character
{
    /// <summary>How the role fights by itself, by hotkey.</summary>
    public Dictionary<int, int> FightSettings { get; set; } = [];
}
