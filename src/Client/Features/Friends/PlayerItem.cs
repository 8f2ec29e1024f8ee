/*
 * Draws one recommended or found player and readies the button that offers friendship, a step that
 * UISocial shares through OfferFriendship.
 */
namespace Kel;

/// <summary>A player who was recommended or found. Its button reports to the panel around it.</summary>
public sealed class PlayerItem : Component
{
    public long playerID { get; private set; }

    public void SetItemInfo(RelationObject player, bool isAsked)
    {
        playerID = player.id;
        new PlayerFace(Find("Head")).Show(player, grey: !player.isOnline);
        Find<Label>("Name").Text = player.name;
        Find<Label>("Vip").Text = GameApp.HidesSensitiveUI ? "" : $"VIP{player.vipLevel}";
        Find<Sprite>("Job").SpriteName = Helper.Instance.GetOccIconByOcc(player.job);
        Find<Label>("Fight").Text = NumberTexts.Plain(player.fight);
        OfferFriendship(Find("AddBtn"), player.id, isAsked);
    }

    internal static void OfferFriendship(SceneObject button, long player, bool isAsked)
    {
        // isAsked is fixed when the button is offered, while the friend list is looked up when the
        // condition is evaluated, so a changed isAsked needs another call.
        button.Offer(() => Readiness.When(!isAsked, SocialText.Asked)
            .Then(Readiness.When(!GameObjectManager.Instance.FriendCache.ContainsKey(player), SocialText.FriendsAlready)));
        button.Write("Label", (isAsked ? SocialText.Asked : SocialText.AddFriend).Format());
    }
}
