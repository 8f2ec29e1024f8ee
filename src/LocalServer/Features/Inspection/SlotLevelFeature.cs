using com.proto;

namespace Kel.LocalServer;

/// <summary>Tells a client how far its slots are strengthened and starred. It never asks, and without this its tips show no fight value.</summary>
public sealed class SlotLevelFeature : Feature
{
    // LATER(forge): keep each slot's level and stars, send those here, add strengThen and equiStars in AddLooks, and UpTarget and Totalstar in AddAttributes
    [On]
    private void OnBagListed(BagListed listed)
    {
        foreach (TableRow row in Tables["GoodsUpTemplate"].Where(row => row.Int("q_uplevel") == 0))
        {
            listed.Player.Send(new ResStrengthenUpInfoMessage { goodid = row.Int("q_id"), pos = row.Int("q_postionid") });
        }
    }
}
