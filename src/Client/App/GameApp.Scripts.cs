namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class GameApp
{
    public const int NormalWidth = 1024;
    public const int NormalHeight = 768;

    public bool nowIsReg;
    public bool bFirstTradeRequest;
    public bool bHaveUp;
    public string regAcc = "";
    public string regPW = "";
    public string UserID = "";
    public string PassWord = "";
    public string CurUserToken = "";
    public string UserName = "";
    public string UserPass = "";
    public string BackUserToken = "";
    public string CurUseAcc = "";
    public uint Accid;
    public uint loginTempID;

    private float screenScale = -1;

    public float ScreenScale => screenScale < 0 ? screenScale = Screen.Height / (float)NormalHeight : screenScale;
}
