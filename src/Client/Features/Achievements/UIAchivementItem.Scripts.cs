namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UIAchivementItem
{
    public void UpdateUIByServer(ServerAchievementInfo record)
    {
        if (record.subType == achiveServerData?.subType) SetData(record, showtype);
    }
}
