/*
 * Shows the main artifact of a kind with its level, attributes, progress and foods, and sends the
 * request to feed it. Choosing a kind runs OnClickBtnItemEvent, which asks the server and shows
 * the piece at once; the answer then leads to ShowArtifactInfo, or to ShowUnowned if the list is
 * empty. The chosen food in selectGoods, together with _isOwned and _isAtTop, decides whether the
 * feed buttons are ready.
 */
using com.proto;

namespace Kel;

// The page of a kind's main artifact.
public sealed partial class UIArtifact
{
    private const int maxLevel = 300;
    private const int FeedOnce = 2, FeedMany = 3;

    /// <summary>The rows of levels and stars have the key kind × this + number.</summary>
    internal const int RowsOfAKind = 1000;

    private SceneObject LevelInfo => field ??= Find("content/artifact/artifactInfo");
    private SceneObject FeedButton => field ??= Find("content/artifact/artifactInfo/upLevelBtn");
    private GridLayout Foods => field ??= Find<GridLayout>("content/artifact/artifactInfo/bottom/consume/Grid");
    private SceneObject FoodCheck => field ??= Find("content/artifact/artifactInfo/bottom/consume/check");
    private GoodsTemplate? selectGoods;

    private bool _isAtTop;

    /// <summary>
    /// The first obstacle gives the reason: not owned, then top level, then lacking one piece of
    /// the chosen food.
    /// </summary>
    private Readiness Meal => !_isOwned ? Readiness.Not(NotReadyText.Locked)
        : _isAtTop ? Readiness.Not(NotReadyText.AtTop)
        : selectGoods is { } food ? Readiness.Holding(food.q_id, 1) : Readiness.Ready;

    private int selectFantasticLevel;

    public void ShowArtifactInfo(Artifact record, bool isUpdate)
    {
        if (!IsOfThisPage(record)) return;

        // Level 12 of kind 2 is row 2012, and the row after it supplies the gains.
        if (ArtifactLevelTemplateData.GetTemplate(record.level + record.artifactType * RowsOfAKind) is { } level)
        {
            ShowAttributes(LevelInfo.Find("top")!, AttributesOf(level), AttributesOf(ArtifactLevelTemplateData.FindTemplate(level.q_id + 1)));
            // An update leaves the food cells alone, so the player's chosen food stays chosen
            // while feeding.
            if (!isUpdate) ShowArtifactConsume(level);
            ShowProgress(record, level);
            // Compares with the level shown last, so selectFantasticLevel may be overwritten only
            // after this. Level 1 without exp doesn't count as a rise.
            bool isRise = record.level != selectFantasticLevel && (record.level > 1 || record.exp > 0);
            if (isUpdate && isRise) Effects.PlayerUIEffect("E_UI_Dengji_Tisheng", clearAll: true);

            selectFantasticLevel = record.level;
            // The added kind digit is trimmed off again in _OnClick.
            FeedButton.Name = $"upLevelBtn{level.q_type}";
        }

        SetStatus(record.on ? Worn : NotWorn);
    }

    private void OnClickBtnItemEvent(ArtifactTemplate main)
    {
        ReqArtifactMessage(curType);
        IllusionButton.Name = $"fantasticBtn{curType}";
        ElixirButton.Name = $"elixirBtn{curType}";
        IllusionButton.Offer(() => Readiness.Unlocked(IllusionFunction));
        // The grade is written by the star pages, and its label sits on the model shared with this
        // one, so an old grade must be wiped.
        Grade.Text = "";
        // Until the answer brings new foods, Feed finds none chosen and sends nothing, so the
        // former kind's food can't be used for this one.
        ForgetFood();
        ShowPiece(main);
    }

    /// <summary>
    /// A link has led to a kind that isn't the player's yet: it shows what the first level would give.
    /// </summary>
    private void ShowUnowned()
    {
        if (artifactTemplate is { } main)
        {
            // A made-up record at level 1 fills foods and progress by the usual path; the next two
            // lines then replace its attributes with a preview and its level with 0.
            ShowArtifactInfo(new Artifact { id = main.q_id, artifactType = curType, level = 1 }, isUpdate: false);
            ShowAttributes(LevelInfo.Find("top")!, [], AttributesOf(ArtifactLevelTemplateData.FindTemplate(1 + curType * RowsOfAKind)));
            LevelInfo.Write("bottom/progress/name", ArtifactText.Level.Format(0));
        }

        // Must come last, because ShowArtifactInfo has just set the status to NotWorn and so
        // marked the piece as owned.
        SetStatus(NotActivated);
    }

    private static List<AddonInfo> AttributesOf(ArtifactLevelTemplate? level) => DataManager.Instance.GetAddonInfoList(level?.q_attribute);

    /// <param name="now">Empty while the piece isn't owned.</param>
    private static void ShowAttributes(SceneObject block, List<AddonInfo> now, List<AddonInfo> next)
    {
        GridLayout rows = block.Part<GridLayout>("attInfo/Panel/attGrid");
        // With only one side present, values stand alone. Otherwise the gain is shown too: 120 now
        // and 150 next give 30, and an attribute new at the next level starts from 0.
        rows.ShowUpgrade(now, next, now.Count == 0 || next.Count == 0 ? Alone : WithGain);
        rows.ScrollToStart();
        block.Write("fight", $"{DataManager.Instance.CaculateFight(now.Count == 0 ? next : now, Me.Job)}");

        static (string, string, string) Alone(string name, AddonInfo? held, AddonInfo? promised) =>
            (name, $"[079942]{Helper.Back_Addinfor((held ?? promised)!)}[-]", "");

        static (string, string, string) WithGain(string name, AddonInfo? held, AddonInfo? promised)
        {
            int type = (held ?? promised)!.type;
            int gain = (promised?.max ?? 0) - (held?.max ?? 0);
            return (
                name,
                $"[813C03]{Helper.Back_Addinfor(held ?? new AddonInfo(type, 0))}[-]",
                Helper.Back_Addinfor(new AddonInfo(type, gain, gain)));
        }
    }

    private void ShowProgress(Artifact record, ArtifactLevelTemplate level)
    {
        // A row with q_exp 0 also counts as the top, which keeps the division below from having a
        // zero divisor.
        _isAtTop = record.level >= maxLevel || level.q_exp == 0;
        Slider bar = LevelInfo.Part<Slider>("bottom/progress/slider");
        bar.Value = _isAtTop ? 1 : (float)record.exp / level.q_exp;
        bar.Find<Label>("value").Text = $"{record.exp}/{level.q_exp}";
        bar.Find("value").SetActiveScale(!_isAtTop);
        LevelInfo.Write("bottom/progress/name", ArtifactText.Level.Format(record.level));
    }

    private void ShowArtifactConsume(ArtifactLevelTemplate level)
    {
        List<PayGood> foods = PayGood.GetPayGoodNew(level.q_cosume, ',', ':');
        // Picks the first food that the player holds; FindIndex gives -1 if none is held, and then
        // the first cell is chosen.
        int first = Math.Max(0, foods.FindIndex(food => Me.GetGoodsNum(food.index) > 0));
        ForgetFood();
        foreach ((int place, PayGood food) in foods.Index())
        {
            Helper.Instance.SetConsumeItemUI(
                Foods.Object, place, food.index, showNum: true, clickCallback: (cell, _, _) => OnClickGoodsItem(cell));
        }

        Foods.Arrange();
        if (foods.Count > 0) OnClickGoodsItem(Foods.Object.Children[first]);
    }

    private void OnClickGoodsItem(SceneObject chosen)
    {
        FoodCheck.SetParentWithLayer(chosen);
        selectGoods = chosen.Get<UICostItemShow>()!.cfg;
        // Both buttons ask Meal through a lambda, so it reads the fields as they are when it is
        // called.
        FeedButton.Offer(() => Meal);
        LevelInfo.Find("upLevelsBtn")!.Offer(() => Meal);
        foreach (SceneObject cell in Foods.Object.Children) cell.Get<UICostItemShow>()!.SetChekValue(cell == chosen);
    }

    private void ForgetFood()
    {
        selectGoods = null;
        Helper.Instance.ClearGridChild(Foods.Object);
        FoodCheck.SetParentWithLayer(Foods.Object.Parent);
        FoodCheck.SetActiveScale(false);
    }

    private void Feed(int type)
    {
        if (artifactTemplate is { } main && selectGoods is { } food)
        {
            MsgManager.Instance.ReqArtifactOperMessage(type, main.q_id, food.q_id, curType);
        }
    }
}
