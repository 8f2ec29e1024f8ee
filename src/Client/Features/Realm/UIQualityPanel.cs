/*
 * Switches between the concentration and elixir panels over the realm window. Opening starts with
 * concentration, and SwitchUI marks the chosen tab, closes the other panel and then opens the
 * chosen one. Closing closes both, so that the concentration panel stops its repeated questions.
 */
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
        // Any other number ends here with both marks off and the two panels as they were.
        if (tab is not (ConcentrationTab or ElixirTab)) return;

        (tab == ElixirTab ? Concentration : (UIController)Elixir).Close();
        (tab == ElixirTab ? Elixir : (UIController)Concentration).Open();
    }
}
