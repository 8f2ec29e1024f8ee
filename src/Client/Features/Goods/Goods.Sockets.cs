/*
 * Keeps an item's sockets in EquipInlayInfo and brings them up to date from the server's records.
 * SetInlayInfo first sets levels from the equipment type's template and the VIP level, then lets
 * Apply enter the records. The order matters, because Apply takes a socket's level from what is
 * already there.
 */
namespace Kel;

public sealed partial class Goods
{
    private const int NoUpperHole = -1;
    private const int StoneJewel = 2;
    private const int GemInStoneJewel = 3;
    private const int StoneHoleType = 706;

    /// <summary>The sockets by number.</summary>
    public Dictionary<int, InlaysInfo> EquipInlayInfo = [];

    /// <summary>Updates the sockets: those of its kind, the VIP socket, and then what the server says is in them.</summary>
    public void SetInlayInfo(IEnumerable<com.proto.InlaysInfo> inlayInfo)
    {
        List<int> levels = PackedText.LenientInts(InlaidholeTemplateData.FindTemplate(GoodsBaseInfo?.q_Equiptype ?? 0)?.q_jieshu ?? "");
        // Changes just the level of a socket that exists, so its contents stay until a record
        // replaces them.
        for (int number = 0; number < levels.Count; number++) Socket(number, holeType: 0).level = levels[number];

        int vipLevel = VIPTemplateData.FindTemplate(Player.MainPlayer.VipLevel)?.q_gemstone1 ?? 0;
        EquipInlayInfo[VipHole] = new InlaysInfo { holeNum = VipHole, level = vipLevel };
        foreach (com.proto.InlaysInfo record in inlayInfo) Apply(record);
    }

    private void Apply(com.proto.InlaysInfo record)
    {
        int number = record.holeNum;
        // A record without an upper hole replaces the socket object but carries its level over.
        // The others are filed under upHoleNum, and a jewelType other than 2 or 3 is ignored.
        if (record.upHoleNum == NoUpperHole)
        {
            int level = EquipInlayInfo.GetValueOrDefault(number)?.level ?? 0;
            EquipInlayInfo[number] = new InlaysInfo { holeNum = number, modeID = record.modeID, holetype = record.holetype, level = level };
        }
        else if (record.jewelType == StoneJewel) Socket(record.upHoleNum, StoneHoleType).modeID = record.modeID;
        else if (record.jewelType == GemInStoneJewel) Socket(record.upHoleNum, StoneHoleType).inlay[number] = new Inlays(number, record.modeID);
    }

    /// <summary>
    /// holeType counts just for a socket created here; an existing one keeps its own.
    /// </summary>
    private InlaysInfo Socket(int number, int holeType) => EquipInlayInfo.TryGetValue(number, out InlaysInfo? socket)
        ? socket
        : EquipInlayInfo[number] = new InlaysInfo { holeNum = number, holetype = holeType };
}
