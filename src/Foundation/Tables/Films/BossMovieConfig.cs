/*
 * Carries the staged entrances of bosses as a list of plain records, which
 * BossMovieTemplate.ToRecord can build from table rows. Two of a record's flags can also be set
 * through a number, by way of a property that has no getter.
 */
namespace Kel;

/// <summary>The staged entrances of bosses.</summary>
public sealed class BossMovieConfig
{
    public readonly List<BossMoveInfo> BossmovieList = [];
}

/// <summary>How the boss of a map enters. Times are in seconds.</summary>
public sealed class BossMoveInfo
{
    public bool bShock;
    public bool CameraBMove;

    public int MapID { get; set; }
    public int BirthEffect { get; set; }
    public float BirthEffectLastTime { get; set; }
    public float EffectDelayTime { get; set; }
    public int ActEffectID { get; set; }
    public float ActEffectLastTime { get; set; }
    public int ActEffectbond { get; set; }
    public int MonsterIndex { get; set; }
    public float DestoryDelyTime { get; set; }
    public float DelayBirthTime { get; set; }
    /// <summary>
    /// Only 1 turns the shock on; 0, 2 or any other number turns it off. Read the result from
    /// bShock.
    /// </summary>
    public int _BShock { set => bShock = value == 1; }
    public float ShockDelayTime { get; set; }
    public int ShockFrequency { get; set; }
    public int ShockLastTime { get; set; }
    public string SoundName { get; set; } = "";
    public int MonsterSpeakStrID { get; set; }
    /// <summary>
    /// The camera's starting point; MovePosx, MovePosy and MovePosz are where it goes if
    /// CameraBMove is set.
    /// </summary>
    public float CameraPosx { get; set; }
    public float CameraPosy { get; set; }
    public float CameraPosz { get; set; }
    public float MonsterPosx { get; set; }
    public float MonsterPosy { get; set; }
    public float MonsterPosz { get; set; }
    public int _CameraBMove { set => CameraBMove = value == 1; }
    public float MovePosx { get; set; }
    public float MovePosy { get; set; }
    public float MovePosz { get; set; }
    public float MoveDelayTime { get; set; }
    public float MoveLastTime { get; set; }
}
