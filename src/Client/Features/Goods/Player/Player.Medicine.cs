/*
 * Fills the shared uigoodtablelist from the bag. hasintable searches that same list while it
 * grows, so the first stack of a kind gets in and later ones are passed over.
 */
namespace Kel;

public sealed partial class Player
{
    private const int InstantMedicine = 210;
    private const int LastingMedicine = 211;

    /// <summary>Lists the bag's medicines other than that one, each kind once.</summary>
    public void SetAutoMedGoods(int id)
    {
        Global.Instance.uigoodtablelist.Clear();
        foreach (Goods item in PackegGoods)
        {
            // An item without a template gives null here, matches neither subtype and is left out.
            if (item.goodindex != id && item.GoodsBaseInfo?.s_subType is InstantMedicine or LastingMedicine && !hasintable(item.goodindex))
                Global.Instance.uigoodtablelist.Add(item);
        }
    }

    public bool hasintable(int id) => Global.Instance.uigoodtablelist.Exists(item => item.goodindex == id);
}
