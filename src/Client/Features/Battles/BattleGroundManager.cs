using com.proto;

namespace Kel;

/// <summary>
/// What the client remembers of the battlegrounds between messages: the kind at hand, the match with its
/// two sides, the result.
/// </summary>
public sealed partial class BattleGroundManager : Singleton<BattleGroundManager>
{
    /// <summary>A <see cref="BattleGroundType"/>.</summary>
    public int BattleType { get; set; }

    public int CurrentBlueScore { get; set; }

    public int CurrentRedScore { get; set; }

    /// <summary>Another match is offered when the next map outside instances has loaded.</summary>
    public bool IsRemindNextFight { get; set; }

    /// <summary>
    /// The seconds for which declining bars from matching. Kept here, since it may arrive before the
    /// ready check has opened.
    /// </summary>
    public int PunishmentTimes { get; set; }

    /// <summary>None until a match has been found.</summary>
    public ResBattleGroundMappingMessage? MatchData { get; private set; }

    public long BattleGroundId => MatchData?.battleGroundId ?? 0;

    /// <summary>The last match's result.</summary>
    public ResBattleGroundOverInfoHintMessage? ClearingInfo { get; private set; }

    /// <summary>The answers to the match's ready check so far.</summary>
    public List<ResBattleGroundPrepareAndCancelMessage> Answers { get; } = [];

    public bool IsDeclined => Answers.Exists(static answer => answer.prepareAndCancel != UIBattleGroundReady.Ready);

    public void SetMatchData(ResBattleGroundMappingMessage _data)
    {
        MatchData = _data;
        Answers.Clear();
    }

    public void SetClearingInfo(ResBattleGroundOverInfoHintMessage _data) => ClearingInfo = _data;

    /// <summary>Or a former team-mate, met on the ladder, would still count as one.</summary>
    public void ForgetMatch() => MatchData = null;

    public override void Clear()
    {
        BattleType = CurrentBlueScore = CurrentRedScore = PunishmentTimes = 0;
        IsRemindNextFight = false;
        MatchData = null;
        ClearingInfo = null;
        Answers.Clear();
        base.Clear();
    }

    public bool IsMyTeammate(long playerId)
    {
        if (MatchData is not { } match || playerId == 0 || Player.MainPlayer.ID is not (not 0 and var own))
            return false;

        return Shares(match.aBaseInfo) || Shares(match.bBaseInfo);

        bool Shares(List<PlayerAttribute> side) => Among(side, own) is not null && Among(side, playerId) is not null;
    }

    public bool GetSelf(List<PlayerAttribute> playerInfoList) =>
        Among(playerInfoList, GameApp.Account.SelectPlayerID) is not null;

    public PlayerAttribute? GetPlayerAttributeInBattle(long playerId) =>
        Among(MatchData?.aBaseInfo, playerId) ?? Among(MatchData?.bBaseInfo, playerId);

    // PERF: no lambda, since the search for a target asks about every role in every frame.
    private static PlayerAttribute? Among(List<PlayerAttribute>? side, long id)
    {
        for (int i = 0; i < side?.Count; i++)
        {
            if (side[i].id == id) return side[i];
        }

        return null;
    }
}
