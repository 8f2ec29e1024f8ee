/*
 * Shows one elixir with its cost item, the number taken out of the limit and the attributes gained
 * so far. SetItemInfo stores the counts and then redraws everything from them. After Init the
 * widget also listens to ArtifactMetaOperAction, and UpdateUI passes on only a record of its own
 * elixir. OnDestroy ends the listening.
 */
using com.proto;

namespace Kel;

/// <summary>One elixir: how many are held, how many were taken, and what those have given.</summary>
public sealed class ElixirItem : UIController
{
    private Label propValue => field ??= Find<Label>("propValue/Num");
    private SceneObject propItem => field ??= Find("propAdd/propItem");
    private GridLayout propGrid => field ??= Find<GridLayout>("propAdd/propGrid");
    private Slider propShow => field ??= Find<Slider>("propValue");
    private Sprite useSprite => field ??= Find<Sprite>("useBtn");
    private Label useLabel => field ??= Find<Label>("useBtn/Label");
    private SceneObject manifest => field ??= Find("manifest");
    private int maxValue;
    private int nowValue;

    /// <summary>The elixir.</summary>
    public int modleID { get; private set; }

    /// <summary>The artifact that takes it.</summary>
    public int artID { get; private set; }

    /// <summary>
    /// This also holds for a limit of 0, and before the first SetItemInfo, when both counts are 0.
    /// </summary>
    public bool IsFull => nowValue >= maxValue;

    public override bool Init()
    {
        // The cell serves only as the pattern for propGrid, so it is hidden itself.
        propItem.SetActiveScale(false);
        DelegateManager.ArtifactMetaOperAction += UpdateUI;
        return base.Init();
    }

    public override void OnDestroy()
    {
        // Without this the delegate would keep the destroyed widget and go on calling it.
        DelegateManager.ArtifactMetaOperAction -= UpdateUI;
        base.OnDestroy();
    }

    /// <summary>
    /// A null record means that none has been taken yet and counts as 0.
    /// </summary>
    public void SetItemInfo(ArtifactDrugs? record, int id)
    {
        TryInit();
        if (ArtifactdrugsTemplateData.FindTemplate(id) is not { } elixir)
        {
            Log.Info("drug为空！");
            return;
        }

        // The id comes from the artifact window; without one the earlier id stays.
        artID = UIArtifact.Instance?.artifactTemplate?.q_id ?? artID;
        // Only the first entry of the cost is used. If it or its item is missing, the counts and
        // modleID stay as they were.
        if (PayGood.GetPayGoodNew(elixir.q_cost, ',', ':') is not [var cost, ..]
            || FindGoods(cost.index) is not { } goods) return;

        Find<UIGoodsItem>("Item").SetData(goods, 1);
        Find<Label>("Item/numInfo").ShowPrice(goods.q_id, 1, Prices.InFull);

        nowValue = record?.useNum ?? 0;
        maxValue = elixir.q_num;
        modleID = id;
        // The counts must be set by now, since the gains and the bar are computed from them.
        ShowGains(DataManager.Instance.GetAddonInfoList(elixir.q_attr));
        ShowPropValue();
        // This has to follow ShowPropValue, which shows the use button; updateButton hides it
        // again if the player's level is too low.
        updateButton(goods.q_id);
    }

    public void UpdateUI(ResArtifactMetaOperMessage msg)
    {
        if (msg.artifactDrugs is { } record && record.id == modleID) SetItemInfo(record, modleID);
    }

    public void ShowPropValue()
    {
        // Testing IsFull first also avoids dividing by a limit of 0. Below the limit, 3 of 10
        // gives 0.3.
        propShow.Value = IsFull ? 1 : (float)nowValue / maxValue;
        propValue.Text = $"{Math.Min(nowValue, maxValue)}/{maxValue}";
        useLabel.Text = ArtifactText.Use.Format();
        useSprite.SetActiveScale(true);
        manifest.SetActiveScale(false);
    }

    public void updateButton(int goodsId)
    {
        // The condition is passed as a function, so it reads the counts when it is called, not
        // when the button is set up.
        useSprite.Offer(() => IsFull ? Readiness.Not(ArtifactText.ElixirLimit) : Readiness.Holding(goodsId, 1));
        // From here on the level is too low: at level 30, an item for level 40 swaps the button
        // for the notice "40级".
        if (FindGoods(goodsId) is not { } goods || Player.MainPlayer.Level >= goods.s_level) return;

        useSprite.SetActiveScale(false);
        manifest.SetActiveScale(true);
        Find<Label>("manifest/require").Text = $"{goods.s_level}级";
        Find("manifest/limit").SetActiveScale(false);
    }

    private static GoodsTemplate? FindGoods(int id)
    {
        GoodsTemplate? goods = GoodsTemplateData.FindTemplate(id);
        if (goods is null) Log.Info("goodsData为空！");
        return goods;
    }

    private void ShowGains(List<AddonInfo> ofOne)
    {
        propGrid.ShowCells(propItem, ofOne, (cell, addon) =>
        {
            Label line = cell.Get<Label>()!;
            line.Object.Name = "propList";
            // The gain of one elixir is multiplied by the number taken: 50 with 3 taken shows
            // +150. The cast comes before the product, which is thus formed in 64 bits and can't
            // overflow an int.
            line.Text = $"+{(long)addon.min * nowValue}";
            line.Find<Label>("Tittle").Text = LanguageTemplateData.GetString(addon.type);
        });
    }
}
