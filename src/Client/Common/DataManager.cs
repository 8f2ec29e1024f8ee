namespace Kel;

/// <summary>State that many features share. Nothing of a character survives the return to the login.</summary>
public sealed partial class DataManager : MonoSingleton<DataManager>
{
    public string loginname = "";

    /// <summary>The monsters that have said their line.</summary>
    public readonly List<long> ShowedDialogID = [];

    /// <summary>Gains that wait to be shown.</summary>
    public readonly Queue<string> bottomTipStrQueue = [];

    /// <summary>The slot last chosen in the character window.</summary>
    public EquipPos equipPos;

    /// <summary>The hits of the running combo.</summary>
    public int ComboNum { get; set; }

    /// <summary>The seconds in which the next hit still continues it.</summary>
    public float ComboRefTime { get; set; }

    public override void Clear()
    {
        Player.MainPlayer.CanTouchMove = true;
        UITemplateData.ClearData();
        ShowedDialogID.Clear();
        bottomTipStrQueue.Clear();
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
}
