/*
 * Lets a robot call up items of the overlay and unlock functions by command. Show picks the item
 * by its first argument and calls the same public methods of WindowEffectCenter that the game's
 * callbacks use, with made-up values where a battle would supply them. A missing overlay, an
 * unknown item or a lack of buffs with a hint ends in a RobotException.
 */
namespace Kel;

/// <summary>The robot's way to announcements that otherwise take a battle or hours of play.</summary>
internal static class OverlayCommands
{
    private const int Seconds = 5;

    /// <summary><c>overlay ITEM</c></summary>
    [RobotCommand("overlay")]
    public static void Show(RobotCall call)
    {
        WindowEffectCenter overlay = WindowEffectCenter.Instance
            ?? throw new RobotException("the overlay is not loaded");
        Player me = Player.MainPlayer;
        // Server time counts in milliseconds, hence the factor of 1000.
        long soon = GameApp.ServerTime + Seconds * 1000;
        switch (call.Text(0))
        {
            case "matching": overlay.SetBattleMatchingEnable(true); break;
            case "start": overlay.SetBattleStartTime(soon); break;
            case "kill":
                overlay.ShowBattleReport(
                    new ReportedFighter(me.DisName, me.Job, me.Gender), new ReportedFighter(call.Text(1), 2, 1));
                break;
            case "occupied": overlay.ShowOccupyInfoPanel(call.Text(1)); break;
            case "exit": overlay.ShowExitDungeonTime(soon); break;
            case "finish": overlay.ShowFinishCountDown(soon); break;
            case "quest": overlay.ShowQuestEffect(QuestEffectType.finish); break;
            case "buff":
                overlay.ShowEffectHint(Array.Find(BuffTemplateData.Rows, static buff => buff.q_bufftxt != "")
                    ?? throw new RobotException("no buff has a hint"));
                break;
            case "beaten":
                // The panel has to be switched on first, because the count only writes into it.
                // Switching it on also empties the text, which the count then fills.
                overlay.SetBattleBeatHintEnabel(true);
                overlay.SetBattleResurgenceRemainTime(Seconds);
                break;
            default: throw new RobotException($"the overlay has no item {call.Text(0)}");
        }
    }

    /// <summary><c>announce FUNCTION</c>: unlocks it with its showcase.</summary>
    [RobotCommand("announce")]
    public static void Announce(RobotCall call) => DataManager.Instance.ShowNewFunByType((int)call.Number(0));
}
