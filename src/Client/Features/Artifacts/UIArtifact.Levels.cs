using com.proto;

namespace Kel;

// The page of a kind's main artifact.
public sealed partial class UIArtifact
{
    private const int maxLevel = 300;
    private const int FeedOnce = 2, FeedMany = 3;

    /// <summary>The rows of levels and stars have the key kind × this + number.</summary>
    internal const int RowsOfAKind = 1000;

    private SceneObject _levelInfo = null!; // bound in Init
    private SceneObject _feedButton = null!;
    private GridLayout _levelAttributes = null!;
    private GridLayout _foods = null!;
    private SceneObject _foodCheck = null!;
    private GoodsTemplate? selectGoods;
    private int selectFantasticLevel;

    public void ShowArtifactInfo(Artifact record, bool isUpdate)
    {
        if (!IsOfThisPage(record)) return;

        if (ArtifactLevelTemplateData.GetTemplate(record.level + record.artifactType * RowsOfAKind) is { } level)
        {
            ShowArtifactAttribute(level);
            if (!isUpdate) ShowArtifactConsume(level);
            ShowProgress(record, level);
            bool isRise = record.level != selectFantasticLevel && (record.level > 1 || record.exp > 0);
            if (isUpdate && isRise)
                _effects.PlayerUIEffect("E_UI_Dengji_Tisheng", clearAll: true);

            (selectFantasticLevel, _feedButton.Name) = (record.level, $"upLevelBtn{level.q_type}");
            DelegateManager.UpdateRedPointUI?.Invoke();
        }

        SetStatus(record.on ? Worn : NotWorn);
    }

    private void BindLevelPage()
    {
        _levelInfo = Find("content/artifact/artifactInfo");
        _feedButton = Find("content/artifact/artifactInfo/upLevelBtn");
        _levelAttributes = Find<GridLayout>("content/artifact/artifactInfo/top/attInfo/Panel/attGrid");
        _foods = Find<GridLayout>("content/artifact/artifactInfo/bottom/consume/Grid");
        _foodCheck = Find("content/artifact/artifactInfo/bottom/consume/check");
    }

    private void OnClickBtnItemEvent(ArtifactTemplate main)
    {
        ReqArtifactMessage(curType);
        (_illusionButton.Name, _elixirButton.Name, _grade.Text) = ($"fantasticBtn{curType}", $"elixirBtn{curType}", "");
        ForgetFood();
        ShowPiece(main);
        DelegateManager.UpdateRedPointUI?.Invoke();
    }

    /// <summary>A link has led to a kind that isn't the player's yet: it shows what the first level would give.</summary>
    private void ShowUnowned()
    {
        if (artifactTemplate is { } main) ShowArtifactInfo(new Artifact { id = main.q_id, artifactType = curType, level = 1 }, isUpdate: false);
        SetStatus(NotActivated);
    }

    private void ShowArtifactAttribute(ArtifactLevelTemplate level)
    {
        List<AddonInfo> now = DataManager.Instance.GetAddonInfoList(level.q_attribute);
        List<AddonInfo> next = DataManager.Instance.GetAddonInfoList(ArtifactLevelTemplateData.FindTemplate(level.q_id + 1)?.q_attribute);
        _levelAttributes.ShowRows(now, (row, addon) =>
        {
            (row.labelList[0].Text, row.labelList[1].Text) = (LanguageTemplateData.GetString(addon.type), Helper.Back_Addinfor(addon));
            row.labelList[2].SetActiveScale(row.Index < next.Count);
            if (row.Index < next.Count) row.labelList[2].Text = $"{next[row.Index].max - addon.max}";
        });
        _levelAttributes.ScrollToStart();
        _levelInfo.Write("top/fight", $"{DataManager.Instance.CaculateFight(now, Me.Job)}");
    }

    private void ShowProgress(Artifact record, ArtifactLevelTemplate level)
    {
        bool isTop = record.level >= maxLevel || level.q_exp == 0;
        Slider bar = _levelInfo.Part<Slider>("bottom/progress/slider");
        bar.Value = isTop ? 1 : (float)record.exp / level.q_exp;
        bar.Find<Label>("value").Text = $"{record.exp}/{level.q_exp}";
        bar.Find("value").SetActiveScale(!isTop);
        _levelInfo.Write("bottom/progress/name", ArtifactText.Level.Format(record.level));
    }

    private void ShowArtifactConsume(ArtifactLevelTemplate level)
    {
        List<PayGood> foods = PayGood.GetPayGoodNew(level.q_cosume, ',', ':');
        int first = Math.Max(0, foods.FindIndex(food => Me.GetGoodsNum(food.index) > 0));
        ForgetFood();
        Helper.Instance.ClearGridChild(_foods.Object, foods.Count);
        foreach ((int place, PayGood food) in foods.Index())
        {
            Helper.Instance.SetConsumeItemUI(_foods.Object, place, food.index, showNum: true, clickCallback: (cell, _, _) => OnClickGoodsItem(cell), callBack: cell =>
            {
                _foods.Arrange();
                cell.Get<UICostItemShow>()!.SetChekValue(false);
                if (place == first) OnClickGoodsItem(cell);
            });
        }
    }

    private void OnClickGoodsItem(SceneObject chosen)
    {
        _foodCheck.SetParentWithLayer(chosen);
        selectGoods = chosen.Get<UICostItemShow>()!.cfg;
        foreach (SceneObject cell in _foods.Object.Children) cell.Get<UICostItemShow>()!.SetChekValue(cell == chosen);
    }

    /// <summary>Also calls off the cells that are still loading, one of which would be chosen.</summary>
    private void ForgetFood()
    {
        selectGoods = null;
        Helper.Instance.ClearGridChild(_foods.Object);
        _foodCheck.SetParentWithLayer(_foods.Object.Parent);
        _foodCheck.SetActiveScale(false);
    }

    private void Feed(int type)
    {
        if (artifactTemplate is { } main && selectGoods is { } food) MsgManager.Instance.ReqArtifactOperMessage(type, main.q_id, food.q_id, curType);
    }
}
