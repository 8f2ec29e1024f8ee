/*
 * Draws the card of one team member and handles the clicks on it. ShowPanel fills the card and
 * remembers the user; UpdateState looks the same player up in the team again and redraws with the
 * newer record. Clicks also go by the team's current record, so they do nothing for someone who
 * has left.
 */
using com.proto;

namespace Kel;

/// <summary>A member's card, with its figure.</summary>
public sealed class UITeamMember : UIController
{
    private const float FigureScale = 142;

    private static readonly Vector3 FigureFeet = new(0, -128, 0);

    private ModelView tra_model => field ??= Find<ModelView>("Model");
    private RelationObject? currentUser;

    private static TeamManagerNew Teams => TeamManagerNew.Instance;

    public void ShowPanel(RelationObject user)
    {
        TryInit();
        // The figure is built again only if there is none yet or the looks have changed; a new
        // level or power redraws just the texts. The comparison needs the previous user, so it
        // must come before currentUser is replaced.
        if (tra_model.Figure is null || currentUser is null || !LookAlike(currentUser, user)) ShowFigure(user);
        currentUser = user;
        // The team's id is compared with a player's id: the member whose id equals it gets the
        // leader's mark.
        Find("Leader").SetActive(user.id == Teams.uti?.teamID);
        Find("Button_remove").SetActive(Teams.uti is { isLeader: true } && user.id != TeamManagerNew.OwnId);
        Find<Label>("Power/Label").Text = $"{user.fight}";
        Find<Label>("Name").Text = user.name;
        Find<Sprite>("Job").SpriteName = Helper.Instance.GetOccIconByOcc(user.job);
        Find<Label>("Level").Text = TeamText.Level.With(Helper.SetLevelorPeakLevel(user.level, suffix: false));
        Find<Label>("Server").Text = $"S.{user.server}{TeamText.ServerSuffix.Format()}";
        // A member without an entry in sureList keeps the mark as it stands.
        if (Teams.sureList.TryGetValue(user.id, out bool isReady)) SetFail(!isReady);
        SetOnline(user.isOnline);
    }

    public void UpdateState()
    {
        if (currentUser is not null && Teams.GetTeamMemberById(currentUser.id) is { } user) ShowPanel(user);
    }

    public void SetFail(bool hasDeclined) => Find("Declined").SetActive(hasDeclined);

    public void SetOnline(bool isOnline) => Find("Offline").SetActive(!isOnline);

    /// <summary>
    /// The player's own card takes no clicks. On other cards, everything but the remove button
    /// opens the menu.
    /// </summary>
    public override void _OnClick(string name, SceneObject? obj)
    {
        if (currentUser is null || currentUser.id == TeamManagerNew.OwnId
            || Teams.GetTeamMemberById(currentUser.id) is not { } user)
            return;

        if (name == "Button_remove") AskToRemove(user);
        else PlayerActions.OpenMenu(user, EOpenBtnListType.EOBLT_Team);
    }

    /// <summary>
    /// The name is escaped because the question is shown as markup. The id enters removeIdList only
    /// after the player confirms, just before the request goes out.
    /// </summary>
    private static void AskToRemove(RelationObject user) =>
        WindowMessageTips.Confirm(TeamText.AskRemove.With(Markup.Escape(user.name)), () =>
        {
            Teams.removeIdList.Add(user.id);
            new ReqDelRelationMessage { type = RelationType.Team, ids = { user.id } }.Send();
        });

    private static bool LookAlike(RelationObject one, RelationObject other) =>
        (one.modelId, one.equipment?.CharEuipID) == (other.modelId, other.equipment?.CharEuipID)
        && Artifacts(one).SequenceEqual(Artifacts(other));

    /// <summary>
    /// Sorted, so that the same artifacts in another order, such as 7, 3 and 3, 7, don't count as a
    /// new look. Missing data counts as no artifacts.
    /// </summary>
    private static IEnumerable<int> Artifacts(RelationObject user) =>
        (user.ArtifactData ?? []).Select(worn => worn.modelId).Order();

    private void ShowFigure(RelationObject user)
    {
        if (user.modelId == 0) tra_model.Clear();
        else tra_model.ShowRole(
            user.id == TeamManagerNew.OwnId ? Player.MainPlayer.Attribute : user.Looks(), FigureFeet, FigureScale);
    }
}
