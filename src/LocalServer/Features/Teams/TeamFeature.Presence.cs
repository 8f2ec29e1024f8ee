/*
 * Keeps teams and seekers in step with players who connect, drop out, leave or change. A lost
 * connection ends seeking and any running check but keeps the place in the team; only leaving
 * gives that up.
 */
using com.proto;

namespace Kel.LocalServer;

// Members come, go, rise and change their names.
public sealed partial class TeamFeature
{
    [On]
    private void OnEntered(Entered entered)
    {
        Player player = entered.Player;
        if (player.Character.Team is { } team)
        {
            // The player may be back before the absence was noticed.
            CallOff(team, player);
            // Goes out before the new snapshot, which could not take the departed off the client's
            // list.
            var gone = new ResRelationListUpdateMessage { type = RelationType.Team };
            gone.delIDs.AddRange(team.Departed);
            player.Send(gone);
            Publish(team);
        }
        else if (entered.Reconnected)
        {
            player.Send(new ResQuitRelationMessage { type = RelationType.Team, result = true });
        }

        if (entered.Reconnected) SendMatching(player, Seeking);
    }

    [On]
    private void OnDisconnected(Disconnected gone)
    {
        // A player who already has a new session is not gone.
        if (gone.Session.Player is not { Session: null, Character: var character }) return;

        _seekers.Remove(character);
        if (character.Team is not { } team) return;

        CallOff(team, character);
        // Must precede Appoint, since the notice goes to whoever leads at that moment.
        if (team.Leader == character) StopMatching(team);
        if (team.Leader == character && team.Players.FirstOrDefault(other => other.Session is not null) is { } heir)
            Appoint(team, heir);
        else Publish(team);
    }

    [On]
    private void OnLeaving(Leaving leaving)
    {
        Character character = leaving.Player;
        _seekers.Remove(character);
        // The search itself removes the applications, and returns just the teams that had one.
        foreach (Team team in _teams.FindAll(team => team.Applicants.Remove(character))) Publish(team);
        Leave(character);
    }

    [On]
    private void OnRenamed(Renamed renamed)
    {
        if (renamed.Character.Team is { } team) Publish(team);
    }

    [On]
    private void OnLevelGained(LevelGained gained)
    {
        if (gained.Character is { IsBot: false, Team: { } team }) Publish(team);
    }
}
