/*
 * Groups the jump spots by map and tells whether a flying player moves along the lane between two
 * of them. OnFinished builds the groups, on which both lookups rely.
 */
namespace Kel;

/// <summary>A spot that carries the player to another spot of the same map.</summary>
[ConfigStructAttr]
public sealed class TriggerTransmitTemplate : ITemplate<int>
{
    public int q_id;
    [Holds("Map")] public int q_mapid;
    public int q_type;
    [Holds(CellShapes.Point)] public string q_initial_position = "";
    public string q_initial_rotation = "";
    public string q_initial_zoom = "";
    [TextId] public int q_initia_nameid;
    public int q_initia_highly;
    [Holds("EffectPlay")] public int q_initial_effectplayid;
    [Holds(CellShapes.Point)] public string q_target_position = "";
    public string q_target_rotation = "";
    public string q_target_zoom = "";
    [TextId] public int q_target_nameid;
    public int q_target_highly;
    [Holds("EffectPlay")] public int q_target_effectplayid;
    public int q_default_display;
    public int q_two_way;
    public int q_ack_popup;

    public int GetKey() => q_id;
}

public sealed class TriggerTransmitTemplateData : TemplateDict<int, TriggerTransmitTemplate>
{
    public static readonly Dictionary<int, List<TriggerTransmitTemplate>> mapTriggers = [];

    /// <summary>
    /// Null for a map without jump spots; the list is the index's own and not a copy.
    /// </summary>
    public static List<TriggerTransmitTemplate>? GetTriggerTransmits(int mapId) => mapTriggers.GetValueOrDefault(mapId);

    /// <summary>
    /// Whether somebody who flies there, that way, is on the way from one of a pair of jump points to the other.
    /// </summary>
    public static bool IsOnLane(int mapId, Vector3 place, Vector3 direction)
    {
        // How far one may be past either end. It counts twice below because overshooting by 3 adds
        // 3 to both distances.
        const float Slack = 3;
        // The cosine of about 8 degrees, the widest angle off course; the direction must have
        // length 1 for this to hold.
        const float Straight = 0.99f;
        return GetTriggerTransmits(mapId)?.Exists(row =>
        {
            Vector3 start = row.q_initial_position.ParseVector3();
            Vector3 end = row.q_target_position.ParseVector3();
            // The detour through the place may exceed the lane by 6. On a lane of 100 that allows
            // about 17.6 to the side at the middle, but only 3 beyond an end. Facing either end
            // will do, so both ways of travel count.
            return place.DistanceXZ(start) + place.DistanceXZ(end) <= start.DistanceXZ(end) + (2 * Slack)
                && (Faces(start) || Faces(end));
        }) == true;

        bool Faces(Vector3 point) => Vector3.Dot((point - place).Flat().Normalized(), direction) >= Straight;
    }

    public override void OnFinished() => mapTriggers.Regroup(Rows, row => row.q_mapid);

    public override void Clear() => mapTriggers.Clear();
}
