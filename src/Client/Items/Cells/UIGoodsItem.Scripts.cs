namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UIGoodsItem
{
    /// <summary>Of the owned item.</summary>
    public long GetGoodsId => _goods?.ID ?? 0;

    public int GetGoodsIndex => _goodsData?.q_id ?? 0;

    /// <inheritdoc cref="Init(int, int)"/>
    public void Init(string name, int num) => Init(GoodsTemplateData.GetTemplate(name)?.q_id ?? 0, num);

    /// <summary>Says what a click opens, and draws nothing.</summary>
    public void Init(int index, int num)
    {
        _goodsData = GoodsTemplateData.FindTemplate(index);
        _goodsNumber = num;
    }
}
