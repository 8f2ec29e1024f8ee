namespace Kel;

/// <summary>The steps by which a character can change its occupation.</summary>
public sealed class ChangeJob
{
    public List<JobItem> ItemList = [];
}

public sealed class JobItem
{
    public int ModelID, TitleNameID, OccType, JobIndex, DecStrID, WpenID;
    public List<JobAttribe> AttribeList = [];
}

public sealed class JobAttribe
{
    public int Attributetype, value1, value2;

    public string GetString() => $"{Helper.Instance.GetAddionString(new AddonInfo(Attributetype, value1, value2))}\n";
}
