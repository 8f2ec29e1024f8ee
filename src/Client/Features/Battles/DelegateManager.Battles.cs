/*
 * Declares static delegate fields through which server answers and button states reach whichever
 * windows listen, without sender and window knowing each other. A field is null while nobody is
 * subscribed, so invoking one needs a null test.
 */
using com.proto;

namespace Kel;

public sealed partial class DelegateManager
{
    public static Action<ResBattleGroundMappingTimeHintMessage>? OnResBattleGroundMappingTimeHintMessage;
    public static Action<ResBattleGroundPrepareAndCancelMessage>? OnResBattleGroundPrepareAndCancelMessage;
    public static Action<ResBattleGroundIntegralHintMessage>? OnResBattleGroundIntegralHintMessage;
    public static Action<ResBattleGroundGetRewardsMessage>? OnResBattleGroundGetRewardsMessage;
    public static Action<bool>? SetBattleMatchingEnable;
    public static Action<long, long>? ShowBattleReportInfo;
    public static Action<int, long>? SetMatchBattleBtnState;

    public static Action<ResBattleGroundInfoMessage>? OnResBattleGroundBaseInfo;
}
