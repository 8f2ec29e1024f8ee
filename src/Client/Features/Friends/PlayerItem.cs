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
        ShowAsked(Find<UIButtonEnabled>("AddBtn"), isAsked);
        bool isFriend = GameObjectManager.Instance.FriendCache.ContainsKey(player.id);
        if (!isAsked) Find("AddBtn").Offer(isFriend ? Readiness.Not(SocialText.FriendsAlready) : Readiness.Ready);
    }

    internal static void ShowAsked(UIButtonEnabled button, bool isAsked)
    {
        button.isEnabled = !isAsked;
        button.Find<Label>("Label").Text = (isAsked ? SocialText.Asked : SocialText.AddFriend).Format();
    }
}
