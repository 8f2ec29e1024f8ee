using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>How far the client has come in showing newly opened features. It grants nothing.</summary>
    public int FunctionOrder { get; set; }

    /// <summary>The functions that the client has reported, as far as the character had earned them.</summary>
    public List<int> OpenedFunctions { get; set; } = [];

    public List<int> GuidesDone { get; set; } = [];
}

/// <summary>Keeps what a client reports of the features and guides that it has shown.</summary>
public sealed class ProgressFeature : Feature
{
    private const int MaxReportedIds = 512;
    private const int ByLevel = 1;
    private const int ByMainQuest = 2;
    private const int ByFinishedMainQuest = 3;

    private IEnumerable<TableRow> Functions => Tables["FunctionLimitTemplate"];

    public override void Describe(Player player, PlayerAttribute record)
    {
        record.functionId = player.Character.FunctionOrder;
        record.functionValue.AddRange(player.Character.OpenedFunctions);
        record.noviceGuideValue.AddRange(player.Character.GuidesDone);
    }

    internal static void Open(Character character, IEnumerable<int> functions) =>
        character.OpenedFunctions = [.. character.OpenedFunctions.Union(functions).Take(MaxReportedIds)];

    /// <summary>
    /// Skills and artifacts go by what is open, so a client's word counts only where its level or its
    /// main line bears it out.
    /// </summary>
    private IEnumerable<int> Earned(Character character, List<int> reported)
    {
        int reached = Server.Get<QuestFeature>().MainStepOf(character);
        return reported.Except(Functions.Where(IsAhead).Select(row => row.Int("functionID")));

        bool IsAhead(TableRow row) => character.Level < row.Int("UseLevel")
            && (row.Int("Type") == ByLevel || (row.Int("Type") is ByMainQuest or ByFinishedMainQuest && reached < row.Int("NeedQuestID")));
    }

    // A client reports an unlock only after its announcement, which a lost connection may have cut short.
    [On]
    private void OnEntering(Entering entering)
    {
        Character character = entering.Player.Character;
        if (character.FinishedQuests.Count == 0) return;

        int reached = Server.Get<QuestFeature>().MainStepOf(character);
        int accepted = QuestFeature.IsOnOffer(character, reached) ? reached - 1 : reached;
        TableRow[] earned = [.. Functions.Where(IsEarned)];
        Open(character, earned.Select(row => row.Int("functionID")));

        // Or the preview of the next function would go on promising one that is open.
        character.FunctionOrder = earned.Select(row => row.Int("Order")).Append(character.FunctionOrder).Max();

        bool IsEarned(TableRow row) => row.Int("Type") switch
        {
            ByMainQuest => row.Int("NeedQuestID") <= accepted,
            ByFinishedMainQuest => row.Int("NeedQuestID") < reached,
            _ => false,
        };
    }

    [ConsoleCommand("open", "counts a function as opened for a player, whose client learns of it on entering")]
    private static void OpenByHand(Player player, int function) => Open(player.Character, [function]);

    [Handles(SessionState.Playing)]
    private void OnReport(Player player, ReqPersonAttributeChangeMessage request)
    {
        Character role = player.Character;
        switch (request.attr)
        {
            case { type: (int)ReportCode.OpenedFunctions, changevalue: >= 0 } report:
                role.FunctionOrder = report.changevalue;
                Open(role, Earned(role, report.functionValue));
                break;
            case { type: (int)ReportCode.GuideDone } report:
                role.GuidesDone = [.. role.GuidesDone.Union([report.changevalue]).Take(MaxReportedIds)];
                break;
            default:
                player.Session!.Complain(((IMessage)request).Id, "that attribute is not the client's to change");
                break;
        }
    }
}
