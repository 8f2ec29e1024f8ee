/*
 * Draws the fashion that the list part has selected. Select and ClickColour set selectFashion and
 * call ShowDetails, which fills the texts, the condition rows and the colour buttons and then
 * dresses the figure. ShowInformation records the look in _chosen, and ShowCharactorModel reads it
 * from there, so the texts must come before the figure. News from the server runs ShowDetails
 * again, and ForgetChoices clears the shared state when the page opens or closes.
 */
using System.Collections;
using com.proto;

namespace Kel;

// The selected fashion: its words, conditions and colours, and the figure that tries it on.
public sealed partial class UIFashion
{
    private const float TimeRefreshSeconds = 20;

    private const float FigureScale = 200;

    private static readonly Vector3 FigureFeet = new(0, -190, 0);
    private static readonly Vector3 UnlockDot = new(56, 18, 0);

    /// <summary>
    /// What is tried on, by kind. It outlasts a change of tab, so that the three can be seen together.
    /// </summary>
    private readonly Dictionary<EFashionType, int> _chosen = [];

    private ModelView Stage => field ??= Find<ModelView>("fashionModel");
    private TableLayout Conditions => field ??= Find<TableLayout>("unLockcondition/conditionPanel/Table");
    private TableLayout Colours => field ??= Find<TableLayout>("UI_Fashion/colorRoot/colorTable");
    private Sprite Unlock => field ??= Find<Sprite>("unLockcondition/unLockBtn");
    /// <summary>
    /// The colours of the selected cell, keyed by model id. Select replaces the whole group, and
    /// ShowDetails looks the selection up in it.
    /// </summary>
    private FashionGroup avatarFashionData = [];
    private FashionInfo? selectFashion;
    /// <summary>
    /// Set with the condition rows and read when the unlock button is clicked, to choose between
    /// buying and unlocking.
    /// </summary>
    private bool isBuy;
    /// <summary>
    /// The looks that the figure was last built with. ShowCharactorModel compares against them so
    /// as not to build the same figure twice.
    /// </summary>
    private (int Cloth, int Weapon, int Wing) _previewed;

    // The figure is given back whenever the page is switched off, also by a window that hides the host.
    public override void OnEnable()
    {
        if (selectFashion is not null) ShowCharactorModel();
    }

    /// <summary>
    /// Times are in milliseconds and the text takes seconds: 61500 left is written as 61. Below
    /// 1000 the label is hidden and the timer stops. An endTime of 0, or no selection, gives a
    /// negative rest and ends the same way.
    /// </summary>
    public void UpdateFashionTime()
    {
        long remaining = (selectFashion?.serverFashionInfo.endTime ?? 0) - GameApp.ServerTime;
        Find("lastTime").SetActive(remaining >= 1000);
        if (remaining >= 1000) Write("lastTime", Helper.Instance.SetLastTimeShowFormat(remaining / 1000));
        else CancelTimer(nameof(UpdateFashionTime));
    }

    /// <summary>
    /// The loop counts on Destroy lowering ChildCount at once; with a delayed destroy it would not
    /// end.
    /// </summary>
    private static void Empty(TableLayout table)
    {
        while (table.Object.ChildCount > 0) table.Object.Children[0].Destroy();
    }

    private SceneObject AddRow(TableLayout table, string template)
    {
        SceneObject row = Find(template).Clone(table.Object);
        row.ResetLocal();
        row.SetActive(true);
        return row;
    }

    /// <summary>
    /// With _chosen empty, the figure falls back to the ids that getCurIDByType gives for the three
    /// kinds.
    /// </summary>
    private void ForgetChoices()
    {
        _chosen.Clear();
        selectFashion = null;
        defalutSelectObj = null;
        avatarFashionData = [];
        Find("equipBtn").SetActive(false);
        Find("unEquipBtn").SetActive(false);
        Find("unLockcondition").SetActive(false);
    }

    private void ClickColour(UIColorBtnItem button)
    {
        selectFashion = button.fashionData;
        ShowDetails();
        // Only clothes whose row names a texture are recoloured. The routine starts after
        // ShowDetails, which may have put a new figure on the stage.
        if (selectFashion?.fashionGoodsData is { q_type: (int)EFashionType.EFT_Cloth, q_color: not "" } row)
        {
            StartRoutine(Recolour(row.q_color));
        }
    }

    /// <summary>
    /// The texture goes on the figure's first child, so this waits a frame and then for as long as
    /// the figure has no child.
    /// </summary>
    private IEnumerator Recolour(string texture)
    {
        yield return null;
        while (Stage.Figure is { Object.ChildCount: 0 }) yield return null;
        Helper.Instance.ChangeMaterialTexture(Stage.Figure?.Object.Children[0], texture);
    }

    private void ShowDetails()
    {
        // With nothing selected, the page stays as it is.
        if (selectFashion is null) return;

        // A list from the server has replaced the record.
        selectFashion = avatarFashionData.GetValueOrDefault(selectFashion.serverFashionInfo.modelID) ?? selectFashion;
        ShowInformation(selectFashion, selectFashion.fashionGoodsData!);
        ShowConditions(selectFashion);
        ShowColours();
        ShowCharactorModel();
    }

    private void ShowInformation(FashionInfo fashion, FashionTemplate row)
    {
        Write("fashionName", LanguageTemplateData.GetString(row.q_name));
        Write("treasureShelf/desc", LanguageTemplateData.GetString(row.q_desc));
        Write("treasureShelf/TSDot", $"{FashionText.Treasure.Format()}+{row.q_treasure}");
        // The timer starts before the first call, because that call cancels it when no time is
        // left. In the other order, a fashion without an end would keep the timer running.
        StartTimer(nameof(UpdateFashionTime), UpdateFashionTime, TimeRefreshSeconds, TimeRefreshSeconds);
        UpdateFashionTime();

        bool isUnlocked = fashion.serverFashionInfo.unlock;
        // One of the three buttons shows at a time: unlock for a locked look, take off for an
        // unlocked one with isColor set, and wear for an unlocked one without it.
        Find("unEquipBtn").SetActive(isUnlocked && fashion.isColor);
        Find("equipBtn").SetActive(isUnlocked && !fashion.isColor);
        Unlock.Object.SetActive(!isUnlocked);
        _chosen[(EFashionType)row.q_type] = row.q_id;
    }

    private void ShowConditions(FashionInfo fashion)
    {
        Find("unLockcondition").SetActive(true);
        Empty(Conditions);
        // The result of Recount is not needed here, since the rows are built anew in any case.
        // OnHoldingsChanged uses it to decide whether to come here at all.
        fashion.Recount();
        List<AchCondition> conditions = fashion.serverFashionInfo.conditions;
        foreach (AchCondition condition in conditions)
        {
            switch (condition.type)
            {
                case FashionInfo.Fragments:
                    AddRow(Conditions, "unLockcondition/itemGoodsCond").Get<UIFashionDebrisItem>()!.SetData(condition);
                    break;
                case FashionInfo.Purchase:
                    AddRow(Conditions, "buyFashion/itemBuyFahion").Get<UIBuyFashionItem>()!.SetData(condition, fashion);
                    break;
                default:
                    AddRow(Conditions, "unLockcondition/itemLabel").Get<Label>()!.Text = Helper.Instance.GetConditionStr(condition);
                    break;
            }
        }

        isBuy = conditions.Exists(static condition => condition.type == FashionInfo.Purchase);
        Unlock.Offer(() => fashion.Unlock, UnlockDot);
        Conditions.Arrange();
    }

    private void ShowColours()
    {
        // Only looks with a colour icon get a button. Buttons are added but not removed: after a
        // group of five colours, a group of three reuses the first three and hides the other two.
        List<FashionInfo> colours = [.. avatarFashionData.Values.Where(static colour => colour.fashionGoodsData!.q_colrIcon != "")];
        while (Colours.Object.ChildCount < colours.Count)
            AddRow(Colours, "UI_Fashion/colorRoot/colorBtnItem").Name = "colorBtn";
        foreach ((int place, SceneObject button) in Colours.Object.Children.Index())
        {
            button.SetActive(place < colours.Count);
            if (place < colours.Count) button.Get<UIColorBtnItem>()!.SetData(colours[place]);
        }

        // The mark is that of the colour which is tried on.
        foreach (SceneObject button in Colours.Object.Children)
        {
            button.Get<Toggle>()!.SetSilently(button.Get<UIColorBtnItem>()!.fashionData == selectFashion);
        }

        Colours.Arrange();
    }

    private void ShowCharactorModel()
    {
        (int Cloth, int Weapon, int Wing) wanted =
            (Tried(EFashionType.EFT_Cloth), Tried(EFashionType.EFT_Weapon), Tried(EFashionType.EFT_Back));
        // Without any clothes tried or worn, the figure gets the default look of the first group
        // of clothes, provided that the cache holds one.
        if (wanted.Cloth == 0
            && Fashions.fashionDataCache.GetValueOrDefault((int)EFashionType.EFT_Cloth)?.Values.FirstOrDefault() is { } first)
        {
            wanted.Cloth = FashionManager.GetDefaultFashion(first)!.serverFashionInfo.modelID;
        }

        // While the page is hidden nothing is built and _previewed keeps its old value, so
        // OnEnable finds the difference and builds the figure then.
        if (!Object.IsShown || (wanted == _previewed && Stage.Figure is not null)) return;

        _previewed = wanted;
        // The look is changed on a copy, so that trying something on leaves the player's own
        // attributes alone.
        PlayerAttribute record = Helper.DeepCopy(Me.Attribute);
        record.fashion = new ResOnFashionPosMessage { fashion = wanted.Cloth, weapon = wanted.Weapon, wing = wanted.Wing };

        // A figure is dressed from this list alone.
        record.artifactWear.Clear();
        record.artifactWear.AddRange(
            [Worn(WornPlace.Fashion, wanted.Cloth), Worn(WornPlace.Weapon, wanted.Weapon), Worn(WornPlace.Wing, wanted.Wing)]);
        Stage.ShowRole(record, FigureFeet, FigureScale, static figure =>
        {
            figure.Type = ObType.None;
            figure.WeaponData = Me.WeaponData;
        });

        // What was tried on in this kind wins over the current id, so a weapon chosen earlier
        // stays on the figure while clothes are browsed.
        int Tried(EFashionType type) => _chosen.GetValueOrDefault(type, FashionInfo.getCurIDByType((int)type));

        static ArtifactWear Worn(int type, int id) => new() { type = type, modelId = id };
    }
}
