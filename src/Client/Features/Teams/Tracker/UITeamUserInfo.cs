/*
 * Draws one mate from a record and keeps that record for its id, by which UpdateState and a click
 * look the mate up again in TeamManagerNew.
 */
namespace Kel;

/// <summary>A team mate's row in the tracker.</summary>
public sealed class UITeamUserInfo : UIController
{
    private RelationObject? player;

    public void SetData(RelationObject? member)
    {
        // UpdateState passes null when the mate is no longer found; the row then keeps what it
        // showed.
        if (member is null) return;

        player = member;
        Find("Leader").SetActive(member.id == TeamManagerNew.Instance.uti?.teamID);
        Find<Sprite>("Job").SpriteName = Helper.Instance.GetOccIconByOcc(member.job);
        Find<Label>("Level").Text = Helper.SetLevelorPeakLevel(member.level);
        Find<Label>("Name").Text = $"{member.name}-{member.server}{(member.isOnline ? "" : TeamText.OfflineSuffix.Format())}";
        // The cast comes before the division to keep the fraction, so 50 of 200 gives 0.25; a
        // maximum of 0 gives an empty bar instead of a division by zero.
        Find<Slider>("Hp").Value = member is { hp: > 0, maxHp: > 0 } ? (float)member.hp / member.maxHp : 0;
    }

    public void UpdateState()
    {
        if (player is not null) SetData(TeamManagerNew.Instance.GetTeamMemberById(player.id));
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Panel_bg" && TeamManagerNew.Instance.GetTeamMemberById(player?.id ?? 0) is { } member)
        {
            PlayerActions.OpenMenu(member, EOpenBtnListType.EOBLT_Team);
        }
    }
}
