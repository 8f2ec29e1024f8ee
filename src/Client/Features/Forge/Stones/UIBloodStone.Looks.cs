/*
 * Draws the tab from its current choice and sends nothing to the server. SwitchUI opens one of two
 * pages and has RefreshList fill it through ShowList. setGemLuck redraws the slot and all grooves,
 * then lets ShowNextGroove lay the chosen gem over the first groove still to be filled. Change
 * selectBloodstone or selecGem first and call these afterwards, since they read both while
 * drawing.
 */
namespace Kel;

// The two lists, and the chosen stone with its grooves.
public sealed partial class UIBloodStone
{
    private const int LeastRows = 25;

    private static readonly Vector3 DotPlace = new(23, 23, 0);

    private void SwitchUI(UIType page)
    {
        bool showsGems = page == UIType.UI_Gem;
        foreach (string part in (string[])["gemPackage", "gemBtn/selectSprite"])
            Find($"EquipList/{part}").SetActiveScale(showsGems);
        foreach (string part in (string[])["bloodstonePackage", "bloodstoneBtn/selectSprite"])
        {
            Find($"EquipList/{part}").SetActiveScale(!showsGems);
        }

        // Comes after the switch, because RefreshList learns the open page from whether gemPackage
        // is active.
        RefreshList();
    }

    /// <summary>Of the open page.</summary>
    private void RefreshList()
    {
        if (Find("EquipList/gemPackage").IsActiveSelf())
        {
            // Stacks of one gem share a cell, which carries the first stack's record.
            ShowList("gemPackage/gemPanel", GemName, "gemPackage/noneGemTips", selecGem,
                [.. role.GetGoodsListByType(GoodsKind.Gem).DistinctBy(gem => gem.goodindex)]);
        }
        else
        {
            // The sort is stable: with BloodstoneSort off every key is 0, and the bag's order
            // stays.
            ShowList("bloodstonePackage/bloodstonePanel", StoneName, "bloodstonePackage/nobloodstoneTips", selectBloodstone,
                [.. role.PackegGoods
                    .Where(item => item.GoodsBaseInfo is { } row && TipsContext.IsBloodstone(row))
                    .OrderByDescending(stone => BloodstoneSort ? EmptyHoles(stone) : 0)]);
        }
    }

    private void ShowList(string panel, string template, string emptyNote, Goods? chosen, Goods[] stones)
    {
        SceneObject grid = Find($"EquipList/{panel}/Grid");
        grid.SetActiveScale(stones.Length > 0);
        Find($"EquipList/{emptyNote}").SetActiveScale(stones.Length == 0);
        Object.Write("EquipList/lb_num", stones.Length == 0 ? "" : $"{stones.Length}/{role.MaxPackegItem}");
        // Short lists are padded with empty cells: 3 stones give 25 cells, 30 stones give 30.
        grid.ShowCells(Find($"EquipList/{panel}/{template}"), Enumerable.Range(0, Math.Max(LeastRows, stones.Length)), (row, index) =>
        {
            // _OnClick recognises a cell by this template name in front of the index.
            row.Name = template + index;
            StoneCell cell = row.Get<StoneCell>()!;
            Goods? stone = stones.ElementAtOrDefault(index);
            if (stone is null) cell.ResetData();
            else cell.SetData(stone, 1);
            // Has to follow SetData, which lifts the selection.
            if (stone is not null && stone.ID == chosen?.ID) cell.SeleteState(true);
            Helper.Instance.SetRedPointShow(row, DotPlace, stone is not null && EmptyHoles(stone) > 0);
        });
    }

    /// <summary>Draws the chosen bloodstone, or the empty slot.</summary>
    private void setGemLuck()
    {
        GoodsTemplate? row = selectBloodstone?.GoodsBaseInfo;
        Slot.Part<Sprite>("icon").SpriteName = row?.c_icon ?? "";
        Slot.Part<Sprite>("plate").SpriteName = GoodsManager.GetPlateIconName(row?.s_quality ?? GoodsManager.EmptyPlate);
        Slot.Get<HitArea>()!.Enabled = row is not null;
        Slot.Find("DischargeBtn").SetActiveScale(row is not null);
        Find("EquipDetail/chooseTips").SetActiveScale(row is null);
        Find("EquipDetail/fullTips").SetActiveScale(IsFull);
        if (IsFull) ComposeOffer.SetActiveScale(false);

        InlaysInfo[] holes = HolesOf(selectBloodstone);
        for (int i = 0; i < Grooves; i++)
        {
            // A groove without a hole is locked: with 3 holes, grooves 0 to 2 are open, 3 and 4
            // locked.
            InlaysInfo? hole = holes.ElementAtOrDefault(i);
            GoodsTemplate? gem = GoodsTemplateData.FindTemplate(hole?.modeID ?? 0);
            setGemGrooveItemObj(i, gem, isLocked: hole is null, isNext: false);
            // Only now, since the call before it sets the plate by the gem's quality, which the
            // hole's kind is to replace.
            if (hole is not null) setSpriteName(GrooveCells[i].Part<Sprite>("quality"), hole.holetype);
        }

        ShowNextGroove();
    }

    private void ShowNextGroove()
    {
        // A full stone has no next groove; with five gems GemPos is 5, one past the last cell.
        if (selectBloodstone is not null && !IsFull)
            setGemGrooveItemObj(GemPos, selecGem?.GoodsBaseInfo, isLocked: false, isNext: true);
    }

    /// <param name="gem">Set into it or, in the next groove, only placed.</param>
    private void setGemGrooveItemObj(int index, GoodsTemplate? gem, bool isLocked, bool isNext)
    {
        SceneObject groove = GrooveCells[index];
        Sprite plate = groove.Part<Sprite>("quality");
        WidgetEffects.Clear(plate.Object);
        plate.SpriteName = GoodsManager.GetPlateIconName(gem?.s_quality ?? GoodsManager.EmptyPlate);
        groove.Part<Sprite>("Icon").SpriteName = gem?.c_icon ?? "";
        groove.Get<HitArea>()!.Enabled = gem is not null;
        groove.Find("lock").SetActiveScale(isLocked);
        groove.Find("frame").SetActiveScale(isNext);
        groove.Find("isFrame").SetActiveScale(gem is not null && !isNext);
        // Only a gem that is placed but not yet set can be taken back here.
        groove.Find("removeBtn").SetActiveScale(gem is not null && isNext);
    }

    private static void setSpriteName(Sprite plate, int holeType)
    {
        Helper.Instance.SetGemHoleQuality02(plate, holeType);
        // Played last, because setting the plate clears the sprite's effects.
        if (holeType == HoleType.Any) plate.PlayerUIEffect("E_bianse_kuang", clearAll: true);
    }
}
