using com.proto;

namespace Kel;

/// <summary>A window that asks for the events of its module, stays unseen until they come, and closes when there are none.</summary>
public abstract class EventWindow<T>(EventModule module, string noEventsTip) : WindowSingleton<T> where T : EventWindow<T>
{
    private AwaitsServer Waiting => field ??= Object.GetOrAdd<AwaitsServer>();

    public override bool Init()
    {
        Waiting.Patience = EventRequests.Patience;
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        ReqKaifuKHAllMessage();
    }

    public void ReqKaifuKHAllMessage()
    {
        Waiting.Begin();
        Ask();
    }

    /// <summary>
    /// The server tells at midnight which events have a button. A page whose round is over would go on offering what is refused.
    /// </summary>
    [MessageHandler]
    public void OnResShowIconMessage(ResShowIconMessage _) => Ask();

    /// <summary>For a page whose time has just run out, in case the server's clock is a little behind.</summary>
    public void AskSoon() => StartTimer(nameof(AskSoon), Ask, EventRequests.ClockTolerance);

    [MessageHandler]
    public void OnResKaifuKHAllMessage(ResKaifuKHAllMessage msg)
    {
        if (msg.moduleType != (int)module) return;

        if (msg.infos.Count == 0)
        {
            UINormalTips.ShowNormalTip(noEventsTip);
            Close();
        }
        else if (Fill(msg.infos))
        {
            Waiting.End();
        }

        WindowWaitServer.HideWaitUI();
    }

    [MessageHandler]
    public void OnResLingquMessage(ResLingquMessage msg)
    {
        if (msg.moduleType != (int)module) return;

        OnClaimed(msg);
        WindowWaitServer.HideWaitUI();
    }

    /// <returns>Whether there is something to show.</returns>
    protected abstract bool Fill(List<KaifuKHDatas> events);

    protected abstract void OnClaimed(ResLingquMessage answer);

    private void Ask() => new ReqKaifuKHAllMessage { moduleType = (int)module }.Send();
}

/// <summary>The page of one event. It is switched off while another is shown.</summary>
public abstract class EventPanel : UIController
{
    public override void SetActive(bool active) => Object.SetActive(active);

    protected void SetTopInfo(string time, string tips)
    {
        Object.Write("TopInfo/Lb_time/Lb_value", time);
        Object.Write("TopInfo/Lb_tips/Lb_value", tips);
    }

    /// <summary>With the period and the explanation of a limited-time event.</summary>
    protected void SetTopInfo(KaifuKHDatas record, string? period, int? explanation) => SetTopInfo(
        period is null ? "" : EventLooks.PeriodText(EventLooks.Dates(record.svalue1, period)),
        explanation is { } id ? LanguageTemplateData.GetString(id) : "");
}
