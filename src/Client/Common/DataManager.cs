using com.proto;

namespace Kel;

/// <summary>State that many features share. Nothing of a character survives the return to the login.</summary>
public sealed partial class DataManager : MonoSingleton<DataManager>
{
    public string loginname = "";

    /// <summary>The monsters that have said their line.</summary>
    public readonly List<long> ShowedDialogID = [];

    /// <summary>The quest mark of each NPC, by object id.</summary>
    public readonly Dictionary<long, TaskNpcHeadState> ObjectHeadIcon = [];

    /// <summary>The cards to draw from after the last dungeon.</summary>
    public ResCardsListMessage? ResCardsList;

    public readonly Queue<RollGoodsInfo> rollGoodsQunue = [];

    /// <summary>Gains that wait to be shown.</summary>
    public readonly Queue<string> bottomTipStrQueue = [];

    /// <summary>Changes of attributes that wait to be shown.</summary>
    public readonly Queue<AttributeGain> attributeTipsQueue = [];

    /// <summary>The slot last chosen in the character window.</summary>
    public EquipPos equipPos;

    public TaskValue? TaskValueList;

    /// <summary>The hits of the running combo.</summary>
    public int ComboNum { get; set; }

    /// <summary>The seconds in which the next hit still continues it.</summary>
    public float ComboRefTime { get; set; }

    public override void Clear()
    {
        ClearFunctions();
        Player.MainPlayer.CanTouchMove = true;
        ClearTrade();
        UITemplateData.ClearData();

        ShowedDialogID.Clear();
        ObjectHeadIcon.Clear();
        rollGoodsQunue.Clear();
        teamPlayerPoint.Clear();
        teamInvite.Clear();
        bottomTipStrQueue.Clear();
        attributeTipsQueue.Clear();
        ResCardsList = null;
        equipPos = 0;
        ComboNum = 0;
        ComboRefTime = 0;
        ClearsAttribute.RunAll(this);
        base.Clear();
    }

    public void LoadLocalSetting() => LocalSetting.InitSysSetting();

    public void LoadLocalData()
    {
        Log.Error("读取配置文件 ");
        LoadLocalSetting();
        ChatManagerNew.Instance.LoadChatUserList();
    }

    public void SetEquipPos(EquipPos pos) => equipPos = pos;

    internal float Getvaluefromtask(int groupid, int questid) =>
        TaskValueList?.ItemList.Find(item => item.taskid == questid)?.taskvalue ?? 0;
}
