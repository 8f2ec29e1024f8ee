namespace Kel;

/// <summary>A pop-up of the couple's information page, for which the page hides its models.</summary>
public abstract class FoodOfLoveInfoPopUp : UIController
{
    protected UIFoodOfLoveInfo TuiFoodOfLoveInfo => field ??= Object.Parent!.Get<UIFoodOfLoveInfo>()!;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        TuiFoodOfLoveInfo.SetPlayersDisplay(false);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        TuiFoodOfLoveInfo.SetPlayersDisplay(true);
        base.Close(showLastWindow, hideBySelf);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_Close") Close();
    }
}

/// <summary>Explains the steps to a wedding, all by its template.</summary>
public sealed class UIMarryFlowTips : FoodOfLoveInfoPopUp;
