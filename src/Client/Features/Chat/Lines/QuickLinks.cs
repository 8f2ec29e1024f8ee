/*
 * Turns the link number and JSON of a clicked chat line into an action: a request to the server, a
 * window to open or a walk to a place. UserQuickJump reads the JSON once and picks the branch;
 * numbers without a branch of their own, and those whose guard fails, go to the window named in
 * the link's template. Unusable data ends without an action.
 */
using System.Globalization;

namespace Kel;

/// <summary>Where a click on a line with a quick link leads.</summary>
internal static class QuickLinks
{
    private const int JoinTeam = 1;
    private const int JoinGuild = 2;
    private const int ActivityPlace = 4;
    private const int SharedPlace = 70;
    private const int ActivityFunction = 19;
    private const int LinkedActivity = 1006;

    private static Player Me => Player.MainPlayer;

    public static void UserQuickJump(int link, string json)
    {
        QuickLinkTarget target = QuickLinkTarget.Read(json);
        bool hasGuild = Me.UnionHeadName != "";
        switch (link)
        {
            case JoinTeam when target.Id != 0:
                TeamManagerNew.Instance.OnReqClickOhterInteractMessage(target.Id);
                break;

            case JoinGuild when target.Id != 0 && hasGuild:
                ChatText.InGuildAlready.Toast();
                break;
            case JoinGuild when target.Id != 0:
                MsgManager.Instance.ReqJoinUnionMessage(target.Id, isJoin: true);
                GuildText.Applied.Toast();
                break;
            case ActivityPlace:
                GoToActivity();
                break;
            // Without a guild these numbers fall through to the default branch, as do team and
            // guild invitations whose target id is 0.
            case 5 or 10 or 11 or 12 or 32 when hasGuild: // the guild's news
                UIChatNew.Instance?.SlideOut();
                UIManager.TellIfRefused(UIManager.Instance.OpenWindow(UI_ID_ENUM.UIClansman));
                break;
            case >= 65 and <= 69: // weddings
                MarriageWidgets.RunToLawn();
                break;
            case SharedPlace:
                GoToSharedPlace(target.Parts);
                break;
            default:
                OpenWindow(QuickLinkTemplateData.FindTemplate(link)?.q_link);
                break;
        }
    }

    private static void OpenWindow(string? link)
    {
        // Null when the link has no template, so an unknown number leaves the chat open.
        if (string.IsNullOrEmpty(link)) return;

        UIChatNew.Instance?.SlideOut();
        UIManager.TellIfRefused(UIManager.Instance.CommonGotoConfig(link));
    }

    private static void GoToActivity()
    {
        // A missing template makes the right side null and the comparison false, so no level is
        // demanded then. The check stands before SlideOut so that a refused player keeps the chat
        // open.
        if (Me.Level < FunctionLimitTemplateData.FindTemplate(ActivityFunction)?.UseLevel)
        {
            ChatText.ActivityLocked.Toast();
            return;
        }

        UIChatNew.Instance?.SlideOut();
        if (ActivityTemplateData.FindTemplate(LinkedActivity) is not { } activity) return;

        if (activity.q_finding_type == Activities.FoundByLevel) Activities.WalkTo(activity);
        else UIManager.TellIfRefused(UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_ActivityNew));
    }

    private static void GoToSharedPlace(string[] parts)
    {
        const float Reach = 50;
        const float FromHeight = 1000;

        // Needs at least map, east and north, in that order; further parts are ignored.
        if (parts is not [var map, var east, var north, ..] || !int.TryParse(map, out int mapId)) return;
        if (Coordinate(east) is not { } x || Coordinate(north) is not { } z) return;

        UIManager.Instance.ClearTheWay();
        Me.RunTo(mapId, new Vector3(x, 0, z).GetNavMeshPos("Walk", Reach, FromHeight), Me.StopMove);
    }

    /// <summary>
    /// The invariant culture reads "12.5" alike on every device. "NaN" and "Infinity" do parse, so
    /// IsFinite turns them into null before they can become a position.
    /// </summary>
    private static float? Coordinate(string text) =>
        float.TryParse(text, CultureInfo.InvariantCulture, out float value) && float.IsFinite(value) ? value : null;
}
