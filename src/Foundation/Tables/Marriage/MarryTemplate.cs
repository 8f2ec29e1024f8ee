namespace Kel;

/// <summary>A kind of wedding, with its time slots and places.</summary>
[ConfigStructAttr]
public sealed class MarryTemplate : ITemplate<int>
{
    public int q_id;
    public string q_name = "";
    public int q_marrylevel;
    public int q_playerlevel;
    public int q_relation;
    [Holds(CellShapes.GoodsList)] public string q_gift = "";
    [Holds(CellShapes.GoodsList)] public string q_price = "";
    public int q_number;
    public int q_cooltime;
    [Holds(CellShapes.GoodsList)] public string q_weddinggift = "";
    [Holds("int:float,float,float;...")] public string finding = "";
    [Holds(CellShapes.TimeSlots)] public string q_time = "";
    public string q_gifthead = "";
    public int q_gifttitle;
    public string q_giftheart = "";
    public string q_giftword = "";
    public int q_tablenum;

    public Dictionary<int, Vector3> findingPosCache = [];

    private readonly Dictionary<DateTime, DateTime> _slots = [];
    private DateTime? _slotsDay;

    public int GetKey() => q_id;

    /// <summary>
    /// Today's slots, start → end. Dated at each call, so that a game left running past midnight counts down rightly.
    /// </summary>
    public Dictionary<DateTime, DateTime> DataTimeCache => SlotsOn(TimeSlots.Today);

    public Dictionary<DateTime, DateTime> SlotsOn(DateTime day)
    {
        // The player asks every second, and reading the text makes garbage.
        if (_slotsDay != day) TimeSlots.Fill(_slots, q_time, day);
        _slotsDay = day;
        return _slots;
    }

    public void Init()
    {
        if (q_time != "" && q_time.Split(',').Any(TimeSlots.IsTooShort))
            throw new FormatException($"'{q_time}' has a slot that is too short.");

        _slotsDay = null;
        findingPosCache.Clear();
        foreach (string[] fields in PackedText.Entries(finding, ';', ':'))
        {
            float[] axes = Array.ConvertAll(fields[1].Split(','), PackedText.FloatOrZero);
            findingPosCache[PackedText.IntOrZero(fields[0])] = axes.Length >= 3 ? new Vector3(axes) : Vector3.Zero;
        }
    }
}

public sealed class MarryTemplateData : TemplateDict<int, MarryTemplate>;
