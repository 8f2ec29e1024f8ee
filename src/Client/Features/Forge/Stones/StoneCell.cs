namespace Kel;

/// <summary>A stone in one of the forge's lists.</summary>
public abstract class StoneCell : RowController, IStandsFor
{
    public Goods? goods { get; private set; }

    public GoodsTemplate? gData { get; private set; }

    /// <summary>The groove that it would go to.</summary>
    public int index { get; private set; }

    /// <summary>The cell stands for a stone that is inlaid already.</summary>
    public bool isInlay { get; private set; }

    long IStandsFor.Subject => goods?.ID ?? 0;

    /// <summary>There is something to draw: the player has such a stone, in the bag or inlaid.</summary>
    protected bool IsOwned => gData is not null && (isInlay || Player.MainPlayer.GetGoodsNum(gData.q_id) > 0);

    public void SetData(Goods goods, int position)
    {
        this.goods = goods;
        SetData(goods.GoodsBaseInfo, position, isInlay: false);
    }

    public void SetData(GoodsTemplate? row, int position, bool isInlay)
    {
        gData = row;
        index = position;
        this.isInlay = isInlay;
        SeleteState(false);
        UpdateItemUI();
    }

    public virtual void UpdateItemUI()
    {
        if (!IsOwned) return;

        Sprite icon = Find<Sprite>("Icon");
        icon.SetActiveScale(true);
        icon.SpriteName = gData!.c_icon;
        Find<Sprite>("quality").SpriteName = GoodsManager.GetLevelIconName(gData.s_quality);
        Find<Sprite>("bg").SpriteName = Helper.GetIconBgNameByQuality(gData.s_quality);
        Helper.Instance.SetItemEffect(icon, gData.q_showeffect);
    }

    /// <summary>A chosen stone is grey, and takes no further click.</summary>
    public void SeleteState(bool selected)
    {
        Get<HitArea>()!.Enabled = !selected;
        Find<Sprite>("bg").SetLit(!selected);
        Find<Sprite>("Icon").SetLit(!selected);
    }

    /// <summary>
    /// The look of an empty place. It forgets the stone too, which a click would otherwise still choose.
    /// </summary>
    public void ResetData()
    {
        ClearUI();
        SeleteState(false);
        gData = null;
        Find<Sprite>("quality").SpriteName = "";
        Find<Sprite>("bg").SpriteName = GoodsManager.GetPlateIconName(GoodsManager.EmptyPlate);
    }

    public void ClearUI()
    {
        goods = null;
        Find("Icon").SetActiveScale(false);
        Find("num").SetActiveScale(false);
    }
}

/// <summary>A bloodstone in the list of its tab.</summary>
public sealed class UIBloodstoneItem : StoneCell
{
    public long GoodsID => goods?.ID ?? 0;
}

/// <summary>A gem or a bloodstone that can be inlaid, with its count and its attributes.</summary>
public sealed class UIGemItem : StoneCell
{
    private const int Lines = 4;

    public override void UpdateItemUI()
    {
        if (gData is not { } row) return;

        base.UpdateItemUI();
        HideAllAtt();
        Object.Write("inlayBtn/Label", (isInlay ? ForgeTexts.TakeOut : ForgeTexts.Inlay).Format());
        if (!IsOwned) return;

        bool isBloodstone = row.Type == GoodsKind.Bloodstone;
        Find("num").SetActiveScale(!isInlay);
        Object.Write("num", $"{(isBloodstone ? goods?.Amount : Player.MainPlayer.GetGoodsNum(row.q_id))}");
        Object.Write("name", row.DisplayName);
        IEnumerable<string> lines = isBloodstone
            ? [$"{ForgeTexts.StonePower.Format()} + {goods?.GetBloodFight() ?? 0}"]
            : row.UsefulAddons().Select(Helper.BonusLine);
        foreach ((int line, string text) in lines.Take(Lines).Index())
        {
            Find($"gemAtt/att{line}").SetActiveScale(true);
            Object.Write($"gemAtt/att{line}", text);
        }

        Find("gemAtt").Arrange();
    }

    public void HideAllAtt() => Helper.Instance.ClearGridChild(Find("gemAtt"));

    // In the bloodstone tab the button must not reach for the equipment that the inlay tab has last shown.
    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name != "inlayBtn") base._OnClick(name, obj);
        else if (Host is not UIInlayNew tab) return;
        else if (isInlay) tab.Operate(InlayOperation.Remove, index);
        else if (goods is not null) tab.Operate(InlayOperation.Inlay, index, goods.ID);
    }
}
