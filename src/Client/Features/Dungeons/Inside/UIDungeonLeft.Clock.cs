namespace Kel;

// The time and the stars. All moments are the server's.
public sealed partial class UIDungeonLeft
{
    private const int MostStars = 3;
    private const int NoStar = -1;
    private const string ClockTimer = "DungeonClock";

    private long challengeEndTime;
    private long endtime;
    private long starEndTime;

    /// <summary>
    /// How long the present stars last, as measured when their number changed; 0 while they don't run out.
    /// </summary>
    private long curstartime;
    private long _startedAt;
    private int preStar = NoStar;
    private int star = NoStar;
    private Slider StarBar => field ??= Find<Slider>("ProgressBar");
    private Label Running => field ??= Find<Label>("ProgressTime/Lb_Runing");
    private Label Remaining => field ??= Find<Label>("ProgressTime/Lb_Remaining");

    private static void StopClock()
    {
        if (GameApp.Instance.Exists()) GameApp.Instance.CancelTimer(ClockTimer);
    }

    private void BindClock()
    {
        Find("overtime").SetActive(false);
    }

    // On the application, so that it runs on behind the team's panel.
    private void StartClock()
    {
        ShowOvertime();
        StopClock();
        if (GameApp.ServerTime < endtime) GameApp.Instance.StartTimer(ClockTimer, ShowTime, 1, 1);
        ShowTime();
    }

    private void ShowTime()
    {
        long now = GameApp.ServerTime;
        StarBar.Value = now < starEndTime && curstartime > 0 ? (float)(starEndTime - now) / curstartime : 0;
        if (now >= endtime)
        {
            Running.Text = Remaining.Text = "";
            StopClock();
            return;
        }

        // Not a count of the timer's calls, which lags behind the stars on a slow machine.
        int running = (int)Math.Round((now - _startedAt) / 1000d);
        Running.Text = DungeonUiText.Running.Format(Helper.Instance.CheckCoolTime(running, notshowhour: true));
        Remaining.Text = DungeonUiText.Remaining.Format(Helper.Instance.ShowCoolTime(endtime, notshowhour: true));
    }

    private void ShowOvertime() =>
        Find<Label>("overtime/overt2").Text = Helper.Instance.ShowCoolTime(endtime, notshowhour: true);

    private void ShowStars()
    {
        if (GameApp.ServerTime >= starEndTime) curstartime = 0;
        else if (star != preStar)
        {
            preStar = star;
            curstartime = starEndTime - GameApp.ServerTime;
        }

        for (int slot = 1; slot <= MostStars; slot++)
        {
            Find($"ProgressBar/StarList/star{slot}/star").SetActive(slot <= star);
            Find($"ProgressBar/StarList/star{slot}/bg").SetActive(slot > star);
        }
    }
}
