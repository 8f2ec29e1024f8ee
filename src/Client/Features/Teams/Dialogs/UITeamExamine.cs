/*
 * Lists the applicants held by TeamManagerNew and sends the leader's answers to the server.
 * ShowPanel draws the stored list at once, then asks for fresh team info. ShowApplyList keeps the
 * list it is given in curlist, from which accepting all takes its ids. Accepting one applicant
 * leaves the panel open, while answering all of them closes it.
 */
using com.proto;

namespace Kel;

/// <summary>The players who have asked to join, for the leader to answer.</summary>
public sealed class UITeamExamine : UIController
{
    public const int Applicants = 1;

    private int curType;
    private List<PlayerSnap> curlist = [];

    public static void OnReqTeamInfoMessage() => new ReqTeamInfoMessage().Send();

    public static void OnReqCandidateMessage(IEnumerable<long> playerIds)
    {
        var request = new ReqCandidateMessage();
        request.playerList.AddRange(playerIds);
        request.Send();
    }

    public static void OnReqClearCandidateMessage() => new ReqClearCandidateMessage { type = 1 }.Send();

    public void OnReqAcceptAllMessage() => OnReqCandidateMessage(curlist.Select(applicant => applicant.id));

    public void ShowPanel(int type)
    {
        SetActive(true);
        // Must be set before ShowApplyList, which draws no rows unless curType equals Applicants.
        curType = type;
        ShowApplyList(TeamManagerNew.Instance.applyList);
        OnReqTeamInfoMessage();
    }

    public void ShowApplyList(List<PlayerSnap> applicants)
    {
        curlist = applicants;
        TeamRows.Show(Find("Box"), curType == Applicants ? applicants : [], static (row, applicant) =>
        {
            TeamRows.ShowCandidate(row, RelationObject.From(applicant), TeamText.Level.With(applicant.level));
            row.Find("Button_get").Offer(() => TeamManagerNew.Inviting);
        });
        Find("Box/Button_Accept").Offer(() => TeamManagerNew.Inviting);
    }

    /// <summary>
    /// Passes a new list instead of emptying curlist, which may be the manager's own applyList.
    /// </summary>
    public void ClearApplyList() => ShowApplyList([]);

    public void ClearPanel()
    {
        ClearApplyList();
        SetActive(false);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Button_get" && obj.Row()?.ID is { } applicant) OnReqCandidateMessage([applicant]);
        if (name == "Button_refuse") OnReqClearCandidateMessage();
        // Has to send before ClearPanel below, which swaps curlist for an empty list.
        if (name == "Button_Accept") OnReqAcceptAllMessage();
        if (name is "Button_close" or "Button_refuse" or "Button_Accept") ClearPanel();
    }
}
