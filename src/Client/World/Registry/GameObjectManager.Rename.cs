using com.proto;

namespace Kel;

public sealed partial class GameObjectManager
{
    private const int RoleRename = 1;
    private const int GuildRename = 2;
    private const int LongestName = 6;

    /// <summary>Opens the box for a new name, if the item is a card that buys one.</summary>
    public bool AskForNewName(GoodsTemplate card)
    {
        if (card.q_id is not (GoodsId.RoleRenameCard or GoodsId.GuildRenameCard)) return false;

        int type = card.q_id == GoodsId.RoleRenameCard ? RoleRename : GuildRename;
        WindowInputTips.Instance?.ShowInputTip(
            card.DisplayName, GoodsText.NewName.Format(), LongestName, name => ReqReName(type, name),
            check: static name => LoginRules.NameProblem(name)?.Format());
        return true;
    }

    /// <summary>Without the card nothing is sent.</summary>
    public void ReqReName(int type, string newName)
    {
        if (Player.MainPlayer.GetGoodsbyIndex(type == RoleRename ? GoodsId.RoleRenameCard : GoodsId.GuildRenameCard) is { } card)
            new ReqRenameMessage { goodsId = card.ID, type = type, newname = newName }.Send();
    }

    /// <summary>The local player's name has changed, or that of its guild.</summary>
    [MessageHandler]
    public void ResRename(ResRenameMessage msg)
    {
        if (msg.newname == "") return;

        Player player = Player.MainPlayer;
        if (msg.type == RoleRename)
        {
            player.Rename(msg.newname);
            UICharacter.Instance?.ReName(msg.newname);
            return;
        }

        player.UnionBaseInfo.name = msg.newname;
        player.SetUnionBaseInfo(player.UnionBaseInfo);
    }
}
