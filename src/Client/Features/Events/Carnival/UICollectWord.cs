/*
 * Lists the word exchanges of one carnival event and claims them. Show fills a row for each
 * exchange through SetItemInfo, which stores the exchange's id as the index of its button. A click
 * reads that index back and sends it with UIOnlineCarnival.ReqLingquMessage.
 */
using com.proto;

namespace Kel;

/// <summary>Sets of collected words, and what each is exchanged for.</summary>
public sealed class UICollectWord : EventPanel
{
    private GridLayout Exchanges => field ??= Find<GridLayout>("ScrollView/Grid");

    public void Show(KaifuKHDatas? kfhdData, bool listToUp)
    {
        if (kfhdData is null) return;

        Open();
        SetTopInfo(EventLooks.DaysLeftText(kfhdData.value1), EventUiText.WordsHint.Format());
        // The entry's value1 is how often the exchange was made; an exchange without an entry
        // counts as 0.
        Exchanges.ShowRows(WordcollectionTemplateData.GetWordCollectionList(kfhdData.type2),
            (row, exchange) => row.Get<UICollectWordItem>()!.SetItemInfo(exchange, kfhdData.EntryOf(exchange.q_id)?.value1 ?? 0));
        if (listToUp) Exchanges.ScrollToStart();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "GetButton" && obj?.Get<UICommonItem>() is { } exchange)
        {
            UIOnlineCarnival.ReqLingquMessage(UIOnlineCarnival.Words, 0, 0, exchange.Index);
        }
    }
}

public sealed class UICollectWordItem : RowController
{
    /// <param name="count">How often it has been made.</param>
    public void SetItemInfo(WordcollectionTemplate row, long count)
    {
        Object.Write("Lb_tips", "");
        Object.Write("Lb_remainNum", EventUiText.ExchangesLeft.Format(row.q_exchangetime - count));
        SetGoodsList(row);
        Find("GetButton").GetOrAdd<UICommonItem>().SetIndex(row.q_id);
        Find("GetButton").SetCaption(EventUiText.Exchange);
        // The limit is tested before the goods, so a used-up exchange gives that as its reason
        // even when the goods are missing too.
        Find("GetButton").Offer(
            () => Readiness.When(count < row.q_exchangetime, EventUiText.NoExchangesLeft).Then(Readiness.Holding(row.q_cost)));
    }

    /// <returns>Whether the player holds all that is to be handed in.</returns>
    public bool SetGoodsList(WordcollectionTemplate row)
    {
        List<ConfigGoodsInfo> entries = Helper.GetConfigGoods(row.q_cost);
        // The reward goes in last, because the signs and the result below read the last entry as
        // the reward.
        if (Helper.FirstConfigGoods(row.q_reward) is { } reward) entries.Add(reward);
        else Log.Error("警告：WordcollectionTemplate物品相关配置有误！");

        // Counted without the unknown ones, or the reward would be taken for a cost.
        entries.RemoveAll(static goods => !GoodsTemplateData.HasTemplate(goods.goodsId));
        Find<GridLayout>("GoodsGrid").ShowRows(entries, (cell, goods) =>
        {
            // Two costs and a reward give 2, 1 and 0: a plus after the first, an equals sign after
            // the second, and neither sign nor held number on the reward.
            int following = entries.Count - 1 - cell.Index;
            cell.Object.ShowGoods(goods);
            cell.Find("AddIcon").SetActive(following > 1);
            cell.Find("EqualIcon").SetActive(following == 1);
            cell.Find("Held").SetActive(following > 0);
            if (following > 0) cell.Find<Label>("num").ShowPrice(goods.goodsId, goods.goodsNum, Prices.InFull);
        });
        return entries.SkipLast(1).All(static goods => goods.IsHeld);
    }
}
