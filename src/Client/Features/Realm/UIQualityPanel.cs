namespace Kel;

/// <summary>The two ways to gain cultivation, over the realm window.</summary>
public sealed class UIQualityPanel : UIController
{
    private const int ConcentrationTab = 1;
    private const int ElixirTab = 2;

    public UIElixir Elixir => field ??= Find<UIElixir>("ElixirUI");

    private UIConcentration Concentration => field ??= Find<UIConcentration>("ConcentrationUI");

    public override void Open(params object?[] args)
    {
        base.Open(args);
        SwitchUI(ConcentrationTab);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        Concentration.Close();
        Elixir.Close();
        base.Close(showLastWindow, hideBySelf);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "CloseBt": Close(); break;
            case "Btn_concentration": SwitchUI(ConcentrationTab); break;
            case "Btn_elixir": SwitchUI(ElixirTab); break;
        }
    }

    public void SwitchUI(int tab)
    {
        Find("BtnList/Btn_concentration/Sp_selected").SetActive(tab == ConcentrationTab);
        Find("BtnList/Btn_elixir/Sp_selected").SetActive(tab == ElixirTab);
        if (tab is not (ConcentrationTab or ElixirTab)) return;

        (tab == ElixirTab ? Concentration : (UIController)Elixir).Close();
        (tab == ElixirTab ? Elixir : (UIController)Concentration).Open();
    }
}

/// <summary>A tab that stays hidden until the server has answered, and doesn't wait for ever.</summary>
public abstract class AnsweredPanel<TAnswer> : UIController where TAnswer : class, com.proto.IMessage, new()
{
    private const float PatienceSeconds = 3;

    /// <summary>Cultivation has been asked for, which the realm window must show once it has come.</summary>
    protected bool bRefreshHolyUI;

    public override void Open(params object?[] args)
    {
        WindowWaitServer.ShowWaitUI(PatienceSeconds);
        StartTimer(nameof(PatienceSeconds), static () => RealmText.NoAnswer.Toast(), PatienceSeconds);
        NetManager.RemoveOn<TAnswer>(OnAnswer);
        NetManager.On<TAnswer>(OnAnswer);
        Ask();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        bRefreshHolyUI = false;
        CancelAllTimers();
        NetManager.RemoveOn<TAnswer>(OnAnswer);
        base.Close(showLastWindow, hideBySelf);
    }

    protected abstract void Ask();

    protected abstract void Draw(TAnswer answer);

    private void OnAnswer(TAnswer answer)
    {
        CancelTimer(nameof(PatienceSeconds));
        Draw(answer);
        base.Open();
        WindowWaitServer.HideWaitUI();
        if (bRefreshHolyUI) UIHoly.Instance?.UpdatePanel(false);
        bRefreshHolyUI = false;
    }
}
