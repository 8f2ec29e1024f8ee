using com.proto;

namespace Kel;

internal static class EventRequests
{
    /// <summary>The seconds for which the wait overlay stays at most.</summary>
    public const float Patience = 5;

    /// <summary>The seconds after which the server surely knows, too, that a time is over.</summary>
    public const float ClockTolerance = 1;

    /// <summary>What is 0 does not travel.</summary>
    public static void Claim(this EventModule module, int type1 = 0, int type2 = 0, int type3 = 0, int hid = 0, bool waits = false)
    {
        new ReqLingquMessage { moduleType = (int)module, hid = hid, type1 = type1, type2 = type2, type3 = type3 }.Send();
        if (waits) WindowWaitServer.ShowWaitUI(Patience);
    }

    /// <summary>Takes the new count or state of one entry from the answer to a claim.</summary>
    public static void Update(this KaifuKHDatas record, ResLingquMessage answer)
    {
        if (record.EntryOf(answer.hid) is { } entry) entry.value1 = answer.value1;
        else record.datas.Add(new KaifuKHData { hdid = answer.hid, value1 = answer.value1 });
    }

    public static KaifuKHData? EntryOf(this KaifuKHDatas record, int id) =>
        record.datas.Find(entry => entry.hdid == id);
}
