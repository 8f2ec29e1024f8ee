using com.proto;

namespace Kel;

/// <summary>What the calendar's windows ask of an activity, and the way to it.</summary>
public static class Activities
{
    public const int FoundByLevel = 3;

    private const int FoundByCamp = 2;
    private const int NoTarget = -1;

    public static bool HasHours(this ActivityInfo activity) => !PackedText.IsNone(activity.timeLimit);

    /// <summary>The activity has hours, and this is one of them.</summary>
    public static bool IsRunning(this ActivityInfo activity) =>
        activity.HasHours() && Helper.IsMeetLimitTimeNow(activity.timeLimit, out _, out _);

    /// <summary>The opening times of an activity's next round; empty for one that is always open.</summary>
    public static string HoursOf(int id) =>
        GameObjectManager.Instance.FindActivity(id) is { } activity && activity.HasHours() ? activity.timeLimit : "";

    public static bool IsUsedUp(this ActivityInfo activity, ActivityTemplate row) =>
        row.q_activenum != 0 && activity.count >= row.q_activenum;

    /// <summary>Whether the way to it is open, apart from level, hours and times, which its row tells.</summary>
    public static Readiness WayTo(ActivityTemplate row) =>
        Readiness.Unlocked(row.q_funcID)
            .Then(PackedText.IsNone(row.openui) ? WaysOut.ToElsewhere : Readiness.Ready)
            .Then(Readiness.When(row.q_id != UIEscortConfirm.EscortActivity || !Player.MainPlayer.isEscort, QuestText.StillEscorting));

    /// <summary>Opens the activity's window, or sends the player on the way to its place.</summary>
    public static void TakePart(ActivityTemplate? row)
    {
        if (row is null || UIManager.TellIfLocked(row.q_funcID)) return;

        if (!PackedText.IsNone(row.openui)) UIManager.TellIfRefused(UIManager.Instance.CommonGotoConfig(row.openui));
        else if (row.finding != "") WalkTo(row);
    }

    public static void WalkTo(ActivityTemplate row)
    {
        Player player = Player.MainPlayer;
        UIManager.Instance.ClearTheWay();
        if (player.IsAutoFight) player.SetAutoFight(AutoState.Off);
        if (ChoosePlace(row, player)?.Split(':') is not [var map, var point, .. var rest]) return;

        player.StopMove();
        int target = rest is [var id, ..] ? PackedText.IntOrZero(id) : NoTarget;

        // Addressed, an NPC would first talk about his quests, and the story would lead on from there.
        if (MonsterTemplateData.FindTemplate(target) is { q_uiType: not 0 and int window })
            player.RunTo(PackedText.IntOrZero(map), PointOf(point), () => MsgManager.OpenNpcWindow((UI_ID_ENUM)window));
        else player.RunTo(PackedText.IntOrZero(map), PointOf(point), player.StopMove, target);
    }

    /// <summary>Of entries "map:x,y,z", the first whose map's level is nearest to this one.</summary>
    public static int GetMapFitLevel(IReadOnlyList<string> entries, int level)
    {
        int best = 0;
        int least = int.MaxValue;
        for (int i = 0; i < entries.Count; i++)
        {
            if (entries[i].Split(':') is not [var map, _, ..]) Log.Error("活动寻路坐标配置错误");
            else if (MapTemplateData.FindTemplate(PackedText.IntOrZero(map)) is { } row && Math.Abs(row.s_min_level - level) < least)
            {
                best = i;
                least = Math.Abs(row.s_min_level - level);
            }
        }

        return best;
    }

    private static Vector3 PointOf(string text) =>
        text.Split(',') is [var x, var y, var z, ..]
            ? new Vector3(PackedText.FloatOrZero(x), PackedText.FloatOrZero(y), PackedText.FloatOrZero(z))
            : default;

    private static string? ChoosePlace(ActivityTemplate row, Player player)
    {
        string[] places = row.finding.Split(';');
        return row.q_finding_type switch
        {
            0 or 1 => places[0],
            FoundByCamp => PlaceOfCamp(places, player.FactionID),
            FoundByLevel => PlaceOfLevel(places, player.Level),
            _ => null,
        };
    }

    /// <summary>The nearest map may be one that is still closed to the player.</summary>
    private static string PlaceOfLevel(string[] places, int level)
    {
        string[] open = Array.FindAll(places, place =>
            MapTemplateData.FindTemplate(PackedText.IntOrZero(place.Split(':')[0])) is { } map && map.s_min_level <= level);
        string[] choice = open.Length > 0 ? open : places;
        return choice[GetMapFitLevel(choice, level)];
    }

    private static string? PlaceOfCamp(string[] places, int camp)
    {
        if (places.Length < 2) Log.Error("仙魔阵营寻路没有配两个以上坐标");
        else if (camp == 0) UINormalTips.ShowNormalTip("还没有加入阵营，快去加入阵营再来参加活动吧！");
        else if (camp is 1 or 2) return places[camp - 1];
        return null;
    }
}
