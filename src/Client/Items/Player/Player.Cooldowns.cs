using System.Collections;

namespace Kel;

// The cooldowns of items: of one kind, or of a group of kinds.
public sealed partial class Player
{
    public readonly List<CDGoods> GoodsCDList = [];
    public readonly List<CDGoods> TypeGoodsCDList = [];

    /// <param name="InType">The kind of item, or the group.</param>
    /// <param name="UseTime">On the server's clock.</param>
    public readonly record struct CDGoods(long InType, long UseTime);

    /// <summary>The server has reported a use.</summary>
    public void AddNewGoodCD(int goodsindex, long usetime)
    {
        if (GoodsTemplateData.FindTemplate(goodsindex) is not { q_goodusecd: not 0 } row) return;

        (List<CDGoods> records, long key) = CooldownsOf(row);
        KeepCooldown(records, new CDGoods(key, usetime));
        PackegGoods.ForEach(ResumeCooldown);

        bool isShared = row.q_leixingshijian != 0;
        PackageData.usetime = usetime;
        PackageData.goodname = isShared ? $"{key}" : row.q_name;
        if (isShared) DelegateManager.GoodsCDTimeEvent?.Invoke(PackageData.goodname, usetime, goodsindex);
        else DelegateManager.GoodCDTimeEvent?.Invoke(PackageData.goodname, usetime);
        DelegateManager.UseGoodsSucces?.Invoke(goodsindex);
    }

    /// <summary>The whole seconds that are left.</summary>
    public int GetGoodsCD(Goods item) => item.GoodsBaseInfo is { q_goodusecd: not 0 } row && LastUse(row) is { } used
        ? (int)Math.Max(0, (used + row.q_goodusecd - GameApp.ServerTime) / 1000)
        : 0;

    /// <summary>A routine that uses one item of that kind in the next frame, if there is one and it is ready.</summary>
    public IEnumerator UseGoods(int modelId)
    {
        yield return null;
        if (GetGoods(modelId) is not { Amount: > 0, IsCdTime: false } item) yield break;

        if (item.GoodsBaseInfo is { } row) ItemUse.PlaySoundOf(row);
        MsgManager.Instance.ReqUseGoodBackpack(item, GoodUseType.Use);
    }

    private static void KeepCooldown(List<CDGoods> records, CDGoods latest)
    {
        records.RemoveAll(record => record.InType == latest.InType);
        records.Add(latest);
    }

    private (List<CDGoods> Records, long Key) CooldownsOf(GoodsTemplate row) =>
        row.q_leixingshijian != 0 ? (TypeGoodsCDList, row.q_leixingshijian) : (GoodsCDList, row.q_id);

    private long? LastUse(GoodsTemplate row)
    {
        (List<CDGoods> records, long key) = CooldownsOf(row);
        foreach (CDGoods record in records)
        {
            if (record.InType == key) return record.UseTime;
        }

        return null;
    }

    /// <summary>A stack that is new, or listed anew, cools down with its kind.</summary>
    private void ResumeCooldown(Goods item)
    {
        if (item.GoodsBaseInfo is { } row && LastUse(row) is { } used) item.cdStartTime = used;
    }
}
