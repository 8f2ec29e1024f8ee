using com.proto;

namespace Kel;

/// <summary>What windows hand on to one another during one login.</summary>
public sealed partial class Global : Singleton<Global>
{
    /// <summary>The functions that wait for their announcement.</summary>
    public readonly Queue<int> UpdateNewFunctionID = [];

    /// <summary>What the NPC shop's page and the treasure window show when they open.</summary>
    public ResShopDataMessage? NpcShopDataMsg;

    public ResShowItemMessage? TreasureGoodsMessage;

    /// <summary>False blocks the skill buttons and that of the automatic fight.</summary>
    public bool enableskillbutton = true;

    /// <summary>A roll for loot is under way.</summary>
    public bool isRoll;

    /// <summary>The medicines to choose from, and the panel under which their table hangs.</summary>
    public readonly List<Goods> uigoodtablelist = [];
    public SceneObject? uigoodstableparent;

    /// <summary>The quest of the progress window, with its target and the catches that wait to be handed in.</summary>
    public Quest? uiquestdealshow;
    public long targetid;
    public Vector3 targetpos;

    /// <summary>The beaten monsters in view, which a quest may ask to be caught.</summary>
    public readonly List<long> CatchTargetId = [];
}
