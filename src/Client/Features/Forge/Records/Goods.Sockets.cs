/*
 * Keeps the sockets of a piece of equipment, with their stones and the gems set into those stones.
 * SetInlayInfo lays out the sockets from the templates and the VIP level, then has Apply enter the
 * server's records. SetInlayResultData enters the outcome of a single operation and relies on the
 * socket being there already.
 */
namespace Kel;

public sealed partial class Goods
{
    private const int NoUpperHole = -1;
    private const int StoneJewel = 2;
    private const int GemInStoneJewel = 3;
    private const int StoneOperation = 2;

    /// <summary>The sockets by number.</summary>
    public Dictionary<int, InlaysInfo> EquipInlayInfo = [];

    /// <summary>How many sockets hold a stone.</summary>
    public int FilledHoles
    {
        get
        {
            int filled = 0;
            foreach (InlaysInfo socket in EquipInlayInfo.Values) filled += socket.modeID != 0 ? 1 : 0;
            return filled;
        }
    }

    /// <summary>
    /// Updates the sockets: those of its kind, the VIP socket, and then what the server says is in them. It doesn't name
    /// those that the piece's step leaves shut.
    /// </summary>
    public void SetInlayInfo(IEnumerable<com.proto.InlaysInfo> inlayInfo)
    {
        InlaidholeTemplate? holes = InlaidholeTemplateData.FindTemplate(GoodsBaseInfo?.q_Equiptype ?? 0);
        List<int> colours = PackedText.LenientInts(holes?.q_holecolor ?? "");
        // Levels and colours are matched by position: levels 0, 3, 5 with colours 1, 2 give hole 2
        // level 5 and colour 0. A socket that exists keeps its type and stone, and only its level
        // is set.
        foreach ((int number, int level) in PackedText.LenientInts(holes?.q_jieshu ?? "").Index())
            Socket(number, colours.ElementAtOrDefault(number)).level = level;

        int vipLevel = VIPTemplateData.FindTemplate(Player.MainPlayer.VipLevel)?.q_gemstone1 ?? 0;
        // The VIP socket is made anew and empty, so its stone has to come from the records below.
        EquipInlayInfo[VipHole] = new InlaysInfo { holeNum = VipHole, level = vipLevel };
        foreach (com.proto.InlaysInfo record in inlayInfo) Apply(record);
    }

    public void SetInlayResultData(com.proto.InlayOperate msgInfo)
    {
        int number = msgInfo.inlayPos;
        if (!EquipInlayInfo.TryGetValue(number, out InlaysInfo? socket))
        {
            Log.Error($"镶嵌数据不包含该孔类型数据！：：{number}");
            return;
        }

        // For other operations only the first entry counts, and an empty list leaves the socket as
        // it was.
        if (msgInfo.inlayType != StoneOperation)
        {
            if (msgInfo.inlay is [var gem, ..])
            {
                socket.holeNum = number;
                socket.modeID = gem.modelId;
            }

            return;
        }

        // Of several entries the last one is no change.
        foreach (com.proto.Inlay entry in msgInfo.inlay.SkipLast(msgInfo.inlay.Count > 1 ? 1 : 0))
        {
            // An index of HoleType.Any means the stone itself; other indexes are gem positions
            // within it.
            if (entry.index != HoleType.Any) socket.inlay[entry.index] = new Inlays(entry.index, entry.modelId);
            else
            {
                // The local variable moves to the new socket too, so that later entries reach it.
                // Taking the stone out, with model 0, drops its gems.
                EquipInlayInfo[number] = socket = new InlaysInfo
                {
                    modeID = entry.modelId,
                    holetype = HoleType.Any,
                    holeNum = number,
                    level = socket.level,
                    inlay = entry.modelId != 0 ? socket.inlay : [],
                };
            }
        }
    }

    private void Apply(com.proto.InlaysInfo record)
    {
        int number = record.holeNum;
        // The record is for the socket itself, which is replaced with only its level kept. Gems
        // entered earlier are lost, so a socket's record has to come before those of its gems.
        if (record.upHoleNum == NoUpperHole)
        {
            int level = EquipInlayInfo.GetValueOrDefault(number)?.level ?? 0;
            EquipInlayInfo[number] = new InlaysInfo { holeNum = number, modeID = record.modeID, holetype = record.holetype, level = level };
        }
        else if (record.jewelType == StoneJewel) Socket(record.upHoleNum, HoleType.Any).modeID = record.modeID;
        else if (record.jewelType == GemInStoneJewel)
        {
            // Here upHoleNum is the socket, and the record's own number is the position within the
            // stone.
            Socket(record.upHoleNum, HoleType.Any).inlay[number] = new Inlays(number, record.modeID);
        }
    }

    private InlaysInfo Socket(int number, int holeType) => EquipInlayInfo.TryGetValue(number, out InlaysInfo? socket)
        ? socket
        : EquipInlayInfo[number] = new InlaysInfo { holeNum = number, holetype = holeType };
}
