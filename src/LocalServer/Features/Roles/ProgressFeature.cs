using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>How far the client has come in showing newly opened features. It grants nothing.</summary>
    public int FunctionOrder { get; set; }

    public List<int> OpenedFunctions { get; set; } = [];
    public List<int> GuidesDone { get; set; } = [];
}

/// <summary>Keeps what a client reports of the features and guides that it has shown.</summary>
public sealed class ProgressFeature : Feature
{
    private const int MaxReportedIds = 512;

    public override void Describe(Player player, PlayerAttribute record)
    {
        record.functionId = player.Character.FunctionOrder;
        record.functionValue.AddRange(player.Character.OpenedFunctions);
        record.noviceGuideValue.AddRange(player.Character.GuidesDone);
    }

    [Handles(SessionState.Playing)]
    private void OnReport(Player player, ReqPersonAttributeChangeMessage request)
    {
        Character role = player.Character;
        switch (request.attr)
        {
            case { type: (int)ReportCode.OpenedFunctions, changevalue: >= 0 } report:
                role.FunctionOrder = report.changevalue;
                role.OpenedFunctions = [.. role.OpenedFunctions.Union(report.functionValue).Take(MaxReportedIds)];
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
