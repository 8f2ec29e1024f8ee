/*
 * Holds one boss entrance for each map and converts it to the BossMoveInfo record. The row keeps
 * points as packed text and has no flags; ToRecord splits the points into axes and derives the
 * flags from other columns.
 */
namespace Kel;

/// <summary>The entrance of a map's boss. Times are in seconds from its beginning.</summary>
[ConfigStructAttr]
public sealed class BossMovieTemplate : ITemplate<int>
{
    public int q_map;
    [Holds("Monster")] public int q_monster;
    [Holds(CellShapes.Point)] public string q_place = "";
    public float q_length;
    public float q_birthDelay;
    [Holds("Effect")] public int q_birthEffect;
    [Holds("Effect")] public int q_actEffect;
    public float q_effectDelay;
    public float q_shockDelay;
    public int q_shockFrequency;
    public int q_shockSeconds;
    public string q_sound = "";
    [TextId] public int q_line;
    [Holds(CellShapes.Point)] public string q_camera = "";
    [Holds(CellShapes.Point)] public string q_cameraTo = "";

    public int GetKey() => q_map;

    /// <summary>
    /// Builds a new record on each call. Members without a column, such as MoveDelayTime and
    /// BirthEffectLastTime, keep their default of 0.
    /// </summary>
    public BossMoveInfo ToRecord()
    {
        Vector3 place = q_place.ParseVector3();
        Vector3 from = q_camera.ParseVector3();
        Vector3 to = q_cameraTo.ParseVector3();
        var record = new BossMoveInfo { MapID = q_map, MonsterIndex = q_monster, SoundName = q_sound, MonsterSpeakStrID = q_line };
        record.BirthEffect = q_birthEffect;
        record.ActEffectID = q_actEffect;
        record.EffectDelayTime = q_effectDelay;
        record.DelayBirthTime = q_birthDelay;
        // One column gives both this and MoveLastTime, so the camera's move lasts as long as the
        // whole entrance.
        record.DestoryDelyTime = q_length;
        record.MoveLastTime = q_length;
        // A duration of 0 means no shock, whatever the delay and frequency say.
        record.bShock = q_shockSeconds > 0;
        record.ShockDelayTime = q_shockDelay;
        record.ShockFrequency = q_shockFrequency;
        record.ShockLastTime = q_shockSeconds;
        record.MonsterPosx = place.X;
        record.MonsterPosy = place.Y;
        record.MonsterPosz = place.Z;
        record.CameraPosx = from.X;
        record.CameraPosy = from.Y;
        record.CameraPosz = from.Z;
        // Tests the text, not the point, so a target of "0,0,0" still counts as a move.
        record.CameraBMove = q_cameraTo != "";
        record.MovePosx = to.X;
        record.MovePosy = to.Y;
        record.MovePosz = to.Z;
        return record;
    }
}

public sealed class BossMovieTemplateData : TemplateDict<int, BossMovieTemplate>;
