namespace Kel;

/// <summary>The local player.</summary>
public sealed partial class Player : RoleObject
{
    /// <summary>A request to be carried elsewhere awaits its answer.</summary>
    public bool isTransmiting;

    public bool CanTouchMove = true;
    public bool CanSkill = true;

    private static Player? _mainPlayer;

    /// <summary>Never null: outside the world it is an empty placeholder.</summary>
    public static Player MainPlayer => _mainPlayer.Exists() ? _mainPlayer : _mainPlayer = new SceneObject("MainPlayer_Empty").Add<Player>();

    public string DisName => GameApp.Account.SelectPlayer?.name ?? "";

    public int Job { get; set; }

    public int Gender { get; set; }

    public int VipLevel { get; set; }

    public List<Goods> PackegGoods { get; } = [];

    public long GetGoodsNum(int id) => PackegGoods.Where(goods => goods.goodindex == id).Sum(goods => goods.Amount);
}
