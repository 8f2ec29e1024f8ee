using System.Collections;
using com.proto;

namespace Kel;

// Invitations and applications. They are asked one at a time, and decline themselves.
public sealed partial class TeamManagerNew
{
    /// <summary>The invitation's text names them.</summary>
    private const float SecondsToAnswer = 5;

    /// <summary>Behind other questions an invitation waits no longer than this.</summary>
    private const float SecondsInLine = 45;

    /// <summary>By the sender's id. The first is being asked.</summary>
    public readonly OrderedDictionary<long, ResClickInteractMessage> inviteTeamIdList = [];

    public void InviteJoinTeam(ResClickInteractMessage invitation)
    {
        if (invitation.playerSnap is { } sender && inviteTeamIdList.TryAdd(sender.id, invitation)
            && inviteTeamIdList.Count == 1)
        {
            ShowInviteUI(invitation);
        }
    }

    public void ShowInviteUI(ResClickInteractMessage invitation)
    {
        string sender = Markup.Escape(invitation.playerSnap!.name);
        string text = TeamText.Invitation.With(sender);
        if (invitation.target != 0 && TeamTemplateData.OfTarget(invitation.target) is not null)
        {
            text += $"\n{TargetName(invitation.target)}";
        }

        MessageQuestion? question = WindowMessageTips.Instance?.AskWhenFree(new MessageQuestion
        {
            Text = text,
            Buttons = EMessageBtnType.BTN_OK_CANEL,
            Callback = answer => AnswerInvitation(invitation, answer == EMessageBtnClickType.Click_OK),
            Holds = () => IsOfUse(invitation),
        });

        // A long fight by hand may outlast it, and its sender then hears of a refusal.
        if (WindowMessageTips.Instance?.Current != question && IsOfUse(invitation)) TeamText.InvitationWaits.ToastWith(sender);
        GameApp.Instance.StartRoutine(DeclineInTime(invitation, question));
    }

    public void ShowNextInvite()
    {
        if (inviteTeamIdList.Count > 0) ShowInviteUI(inviteTeamIdList.GetAt(0).Value);
    }

    private static void SendAnswer(ResClickInteractMessage invitation, bool accepts) =>
        new ReqClickInteractResultMessage { type = invitation.type, result = accepts, owner = invitation.playerSnap!.id }.Send();

    private bool IsOpen(ResClickInteractMessage invitation) =>
        inviteTeamIdList.GetValueOrDefault(invitation.playerSnap!.id) == invitation;

    /// <summary>Whoever has found a team meanwhile can't join another, but others can still join that team.</summary>
    private bool IsOfUse(ResClickInteractMessage invitation) => invitation.type != InteractType.InviteTeam || uti is null;

    private IEnumerator DeclineInTime(ResClickInteractMessage invitation, MessageQuestion? question)
    {
        for (float waited = 0; waited < SecondsInLine
            && IsOpen(invitation)
            && IsOfUse(invitation)
            && WindowMessageTips.Instance?.Current != question; waited += Time.DeltaTime)
        {
            yield return null;
        }

        if (WindowMessageTips.Instance?.Current == question) yield return Wait.Seconds(SecondsToAnswer);
        if (question is not null) WindowMessageTips.Instance?.CloseCurMessageTipForTeamInvite(question);

        // A box that was closed from outside has not answered.
        AnswerInvitation(invitation, accepts: false);
    }

    private void AnswerInvitation(ResClickInteractMessage invitation, bool accepts)
    {
        if (!IsOpen(invitation)) return;

        SendAnswer(invitation, accepts);
        inviteTeamIdList.Remove(invitation.playerSnap!.id);
        if (accepts)
        {
            foreach (ResClickInteractMessage other in inviteTeamIdList.Values) SendAnswer(other, accepts: false);
            inviteTeamIdList.Clear();
        }

        ShowNextInvite();
    }
}
