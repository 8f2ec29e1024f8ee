using com.proto;

namespace Kel.LocalServer;

// Who leads a guild whose leader is gone, or has stayed away for long.
public sealed partial class GuildFeature
{
    private const long LeadersLongestAbsence = 30 * Calendar.Day;

    private bool StillPlays(GuildMember member) =>
        Roster.Find(member.Id) is { IsBot: false } character && character.LastSeenAt >= Server.Now - LeadersLongestAbsence;

    /// <summary>A guild that nobody visits any more keeps its members, but no place from a new one.</summary>
    private bool IsAlive(Guild guild) => IsRunByBot(guild) || guild.Members.Exists(StillPlays);

    /// <summary>The highest of the people besides the leader; of equals, who has given most.</summary>
    private GuildMember? HeirOf(Guild guild, Predicate<GuildMember> mayLead) => guild.Members
        .Where(member => !member.IsLeader && !Roster.Find(member.Id)!.IsBot && mayLead(member))
        .OrderBy(member => member.Post).ThenByDescending(member => member.Contribution).FirstOrDefault();

    [On]
    private void ReplaceAbsentLeaders(DayBegan _)
    {
        foreach (Guild guild in All.Where(guild => !IsRunByBot(guild) && !StillPlays(guild.Leader)))
        {
            if (HeirOf(guild, StillPlays) is not { } heir) continue;

            Appoint(guild, guild.Leader, heir.Post);
            Appoint(guild, heir, UnionPost.UNIONBADGE);
            Publish(guild, withMembers: true);
        }
    }

    // A deleted leader's seat goes to the highest of the people left; a guild of bots alone has no reason to go on.
    [On]
    private void OnDeleting(Deleting deleting)
    {
        Character character = deleting.Character;
        WithdrawApplications(character);
        if (character.Guild is not { } guild) return;

        if (guild.Leader is var leader && leader.Id == character.Id)
        {
            if (HeirOf(guild, static _ => true) is not { } heir)
            {
                Dissolve(guild);
                return;
            }

            leader.Post = UnionPost.UNIONMEMBER;
            Appoint(guild, heir, UnionPost.UNIONBADGE);
        }

        Release(guild, character);
    }
}
