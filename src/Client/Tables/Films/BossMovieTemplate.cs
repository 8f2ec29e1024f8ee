/*
 * Describes a boss entrance as one table row per map, keyed by q_map. ToRecord turns the row into
 * a BossMoveInfo, splitting the text points into separate coordinates and deriving the shock and
 * camera-move switches from other columns.
 */
namespace Kel;

/// <summary>The entrance of a map's boss. Times are in seconds from its beginning.</summary>
[ConfigStructAttr]
public sealed class BossMovieTemplate : ITemplate<int>
{
    public int q_map;
    [Holds("Monster")] public int q_monster;
    [Holds(CellShapes.Point)] public string q_place = "";
    /// <summary>
    /// Fills both DestoryDelyTime and MoveLastTime, so a change moves the two together.
    /// </summary>
    public float q_length;
    public float q_birthDelay;
    [Holds("Effect")] public int q_birthEffect;
    [Holds("Effect")] public int q_actEffect;
    public float q_effectDelay;
    public float q_shockDelay;
    public int q_shockFrequency;
    /// <summary>
    /// Doubles as the switch: with 0 or less bShock is false, whatever the delay and frequency say.
    /// </summary>
    public int q_shockSeconds;
    public string q_sound = "";
    [TextId] public int q_line;
    [Holds(CellShapes.Point)] public string q_camera = "";
    /// <summary>
    /// Left empty, it sets CameraBMove to false; any other text sets it to true, even a point equal
    /// to q_camera.
    /// </summary>
    [Holds(CellShapes.Point)] public string q_cameraTo = "";

    public int GetKey() => q_map;

    /// <summary>
    /// Builds a new record on each call, so changing the result leaves the row untouched.
    /// </summary>
    public BossMoveInfo ToRecord()
    {
        (Vector3 place, Vector3 from, Vector3 to) = (q_place.ParseVector3(), q_camera.ParseVector3(), q_cameraTo.ParseVector3());
        var record = new BossMoveInfo { MapID = q_map, MonsterIndex = q_monster, SoundName = q_sound, MonsterSpeakStrID = q_line };
        (record.BirthEffect, record.ActEffectID, record.EffectDelayTime) = (q_birthEffect, q_actEffect, q_effectDelay);
        (record.DelayBirthTime, record.DestoryDelyTime, record.MoveLastTime) = (q_birthDelay, q_length, q_length);
        (record.bShock, record.ShockDelayTime, record.ShockFrequency, record.ShockLastTime) = (q_shockSeconds > 0, q_shockDelay, q_shockFrequency, q_shockSeconds);
        (record.MonsterPosx, record.MonsterPosy, record.MonsterPosz) = (place.X, place.Y, place.Z);
        (record.CameraPosx, record.CameraPosy, record.CameraPosz) = (from.X, from.Y, from.Z);
        (record.CameraBMove, record.MovePosx, record.MovePosy, record.MovePosz) = (q_cameraTo != "", to.X, to.Y, to.Z);
        return record;
    }
}

public sealed class BossMovieTemplateData : TemplateDict<int, BossMovieTemplate>;
