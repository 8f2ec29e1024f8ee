/*
 * Offers the cards listed in DungeonManager and sends the id of the chosen one to the server. Open
 * fills the grid and starts the countdown. A click and the end of the countdown both go through
 * SetSelectedCard, where SelectedId lets only the first choice through until Open or Close sets it
 * back to 0.
 */
using System.Collections;
using com.proto;

namespace Kel;

/// <summary>
/// Pictured cards, of which the player or else chance picks one. It stays open until the dungeon's result comes.
/// </summary>
public sealed class UISelectDoubleCard : Window
{
    private const string CardName = "SpCardPic";
    private const int UsualSeconds = 20;

    private GridLayout Grid => field ??= Find<GridLayout>("UIMain/CardGrid");
    private Label Countdown => field ??= Find<Label>("UIMain/Lb_AutoCountDown");
    private int AutoSelectTime = UsualSeconds;

    /// <summary>0 while none is chosen.</summary>
    public int SelectedId { get; private set; }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        SelectedId = 0;
        AutoSelectTime = (int)GlobalConfigTemplateData.GetNumber("AutoSelectDoubleCard", UsualSeconds);
        SetCardList(DungeonManager.Instance.SelectCardIdList);
        ShowChoice();
        // Otherwise a second opening would leave two routines counting down the same
        // AutoSelectTime, twice as fast.
        StopAllRoutines();
        StartRoutine(CountDown());
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        SelectedId = 0;
        base.Close(showLastWindow, hideBySelf);
    }

    public void SetCardList(IEnumerable<int> ids)
    {
        // Ids without a template give null, which OfType drops, so they get no card.
        Grid.ShowCells(
            Grid.Object.Children[0], ids.Select(FlopcardTemplateData.FindTemplate).OfType<FlopcardTemplate>(), static (card, row) =>
            {
                card.GetOrAdd<UICommonItem>().SetIndex(row.q_id);
                card.Get<Sprite>()!.SpriteName = row.q_picture;
                card.Write("Name", NameOf(row.q_picture));
                card.Find("SpSelected").SetActiveScale(false);
            });
        Grid.Centre();
    }

    public void SetSelectedCard(int id)
    {
        // The countdown runs on after a click, and this keeps its random pick from sending a
        // second choice.
        if (SelectedId != 0) return;

        SelectedId = id;
        ShowChoice();
        new ReqChooseXianYuanCardMessage { iconId = id }.Send();
    }

    public void AutoSelectCard()
    {
        // With nothing on offer there is nothing to send, so the window closes instead.
        if (DungeonManager.Instance.SelectCardIdList is [_, ..] offered) SetSelectedCard(Helper.Random(offered));
        else Close();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == CardName && obj?.Get<UICommonItem>() is { } card) SetSelectedCard(card.Index);
    }

    /// <summary>The pictures are heroes' portraits.</summary>
    private static string NameOf(string portrait) =>
        HeroTemplateData.Query(hero => hero.icon == portrait) is { } hero
            ? LanguageTemplateData.GetString(hero.q_name__)
            : "";

    private void ShowChoice()
    {
        foreach (SceneObject card in Grid.Object.Children)
        {
            card.Find("SpSelected").SetActiveScale(card.Get<UICommonItem>()?.Index == SelectedId);
        }

        Countdown.SetActiveScale(SelectedId == 0);
        Find("UIMain/Lb_SelectedTips").SetActiveScale(SelectedId != 0);
    }

    private IEnumerator CountDown()
    {
        // A setting of 20 shows 20 down to 1, a second each, and then picks. With 0 or less it
        // picks at once.
        for (; AutoSelectTime > 0; AutoSelectTime--)
        {
            Countdown.Text = DungeonUiText.PickedFor.Format(AutoSelectTime);
            yield return Yielders.WaitForSeconds(1);
        }

        AutoSelectCard();
    }
}
