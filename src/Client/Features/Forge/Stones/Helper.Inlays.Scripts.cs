namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class Helper
{
    /// <summary>Reads "id,count"; zeros when there is no count, or one of them is no number.</summary>
    public InlayCost CompoundCost(string costStr) => ReadCost(costStr) ?? default;

    public bool ExistComposeItem(Dictionary<int, Goods> items) => ExistComposeItem(items.Values);

    /// <summary>Whether one can be composed; the search ends at the first item that has no recipe.</summary>
    public bool ExistComposeItem(IEnumerable<Goods> items) =>
        items.TakeWhile(item => CompoundTemplateData.HasTemplate(item.goodindex)).Any(ExistComposeItem);
}
