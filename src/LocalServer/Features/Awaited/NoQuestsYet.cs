/*
 * Answers requests for acceptable quests and for escorts with blank messages, and sends a blank
 * quest list to each player who enters. It reads and changes no state.
 */
using com.proto;

namespace Kel.LocalServer;

// LATER(quests): send the real lists, and delete this file
public sealed class NoQuestsYet : Feature
{
    [On]
    private void OnEntered(Entered entered) => entered.Player.Send(new ResTaskListMessage());

    [Handles(SessionState.Playing)]
    private void OnOpenQuests(Player player, ReqTaskCanAcceptListMessage request) => player.Send(new ResTaskCanAcceptListMessage());

    [Handles(SessionState.Playing, Type = DataGroup.Escort)]
    private void OnEscort(Player player, ReqLoadPlayerDataMessage request) => player.Send(new ResHuSongInfoMessage());
}
