/*
 * Holds named numbers and texts without logic: an encoding, port and length limits, quest codes,
 * bone paths, head numbers and screen sizes. Most bone paths are put together from the two private
 * prefixes at the end, so an edit there moves all that build on them. Apart from MyEncoding the
 * values are const, which the compiler copies into the code that uses them; code built separately
 * keeps an old value until it is built again.
 */
using System.Text;

namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public static partial class CONST
{
    /// <summary>
    /// Read at run time, unlike the const members. GetBytes adds no byte order mark, but a
    /// StreamWriter that is given this encoding puts one at the start of a new file.
    /// </summary>
    public static readonly Encoding MyEncoding = Encoding.UTF8;

    public const int N_SOCKET_MIN_PORTNUM = 7000;
    public const int N_SOCKET_MAX_PORTNUM = 7999;
    /// <summary>
    /// The difference of the two ports, 7999 - 7000 = 999; with both ends counted there are 1000
    /// ports. The three values have to change together.
    /// </summary>
    public const int N_SOCKET_PORTRANGE = 999;

    public const float SPEED_BASE = 4200f;

    public const int MAX_ACCNAMESIZE = 48;
    public const int MAX_PASSWORD = 16;
    public const int MAX_NAMESIZE = 32;
    public const int MAX_CHARINFO = 5;
    public const int MAX_IP_LENGTH = 16;
    public const int MaX_PACKAGEPAGENUM = 20;
    public const int MAX_PackageArrange = 20;
    public const int MaX_StoragePAGENUM = 16;
    public const int MAX_MAIL_TEXTSIZE = 256;
    public const int MAX_NUMPASSWORD = 32;
    public const int MAX_QUESTNAMESIZE = 64;

    public const int NPCQUEST_STATE_FINISH = 1;
    public const int NPCQUEST_STATE_RUNNING = 3;
    public const int NPCQUEST_STATE_ACCEPT = 2;
    public const int NPCQUEST_STATE_FAILED = 4;

    public const int TTP_COMMON = 1;
    public const int TTP_ACCEPT_QUEST = 2;
    public const int TTP_FINISH_QUEST = 3;
    public const int TTP_DETAIL_QUEST = 4;
    public const int TTP_DISBAND_QUEST = 5;

    public const float FarDistance = 50f;
    public const float NearDistance = 48f;

    public const string BINDUp = "Up";
    public const string BINDMedium = "Medium";
    public const string BINDDown = "Down";
    public const string BINDHead = "01_Head";
    public const string BINDSpine = "01_Spine";
    public const string BINDHit = "Medium";
    public const string LEFT_WEAPON_BIND = "01_L_Hand";
    public const string RIGHT_WEAPON_BIND = "01_R_Hand";

    public const string NORMAL_WEAPON_Fashi = "Bip001/Bip001_Prop1";
    public const string LM_NORMAL_BindShoulder = UpperSpine + "/Bip001_Spine2";
    public const string QS_NORMAL_BindShoulder = UpperSpine + "/Bip001_Spine2";
    public const string WS_NORMAL_BindShoulder = UpperSpine + "/Bip001_Spine2";
    public const string ZS_NORMAL_BindShoulder = NeckBone;
    /// <summary>
    /// Here the neck hangs below Bip001_Spine2, while NeckBone goes straight from Bip001_Spine1 to
    /// the neck, so NeckBone can't stand in for this path.
    /// </summary>
    public const string SM_NORMAL_BindShoulder = UpperSpine + "/Bip001_Spine2/Bip001_Neck";
    public const string NORMAL_SHIELD_KOU =
        NeckBone + "/Bip001_L_Clavicle/Bip001_L_UpperArm/Bip001_L_Forearm/Bip001_L_Hand/Bip001_L_Finger1";
    public const string DOG_HEAD_LEFT = UpperSpine + "/Bone001/Bone002/Bone003";
    public const string DOG_HEAD_RIGHT = NeckBone + "/Bip001_Head/Bip001_HeadNub";
    public const string LONG_HEAD = NeckBone + "/Bip001_Neck1/Bip001_Head";
    public const string ZHONGQUAN_LEFTHAND =
        NeckBone + "/Bip001_L_Clavicle/Bip001_L_UpperArm/Bip001_L_Forearm/Bip001_L_Hand/Bip001_L_Finger0";
    public const string ZHONGQUAN_RIGHTHAND =
        NeckBone + "/Bip001_R_Clavicle/Bip001_R_UpperArm/Bip001_R_Forearm/Bip001_R_Hand/Bip001_R_Finger0";
    public const string WING_BIND = UpperSpine + "/Bip001_Spine2/wings";
    public const string Neck = UpperSpine + "/Bip001_Spine2";

    public const byte MAX_HEAD = 3;
    public const byte DEFAULT_MALE_HEAD = 0;
    public const byte DEFAULT_FEMALE_HEAD = 100;

    public const int SCREEN_W_4x3 = 1024;
    public const int SCREEN_H_4x3 = 768;
    public const int SCREEN_W_3x2 = 1200;
    public const int SCREEN_H_3x2 = 800;
    public const int SCREEN_W_16x10 = 1280;
    public const int SCREEN_H_16x10 = 800;
    public const int SCREEN_W_16x9 = 1280;
    public const int SCREEN_H_16x9 = 720;

    /// <summary>
    /// Has no slash at its end, so whatever is appended must begin with one.
    /// </summary>
    private const string UpperSpine = "Bip001/Bip001_Pelvis/Bip001_Spine/Bip001_Spine1";
    private const string NeckBone = UpperSpine + "/Bip001_Neck";
}
