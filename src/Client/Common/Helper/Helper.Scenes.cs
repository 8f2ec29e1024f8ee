namespace Kel;

public sealed class SceneBgMusic
{
    public string Name = "";

    /// <summary>Seconds; 0 when the table gives none.</summary>
    public int Time;
}

public sealed class SafeArea
{
    public string Name = "";
}

// The packed texts of maps, monsters and sounds.
public sealed partial class Helper
{
    private const int FirstGender = 1;

    private readonly Dictionary<(string Text, int Gender), (int Percent, string[] Sounds)> _shouts = [];

    /// <summary>Reads "a:120,b", up to the first entry that is wrong.</summary>
    public List<SceneBgMusic>? GetSceneMusicData(string? strs)
    {
        if (string.IsNullOrEmpty(strs))
        {
            Log.Error("背景音乐没有配置！");
            return null;
        }

        List<SceneBgMusic> pieces = [];
        foreach (string[] fields in PackedText.Entries(strs, ',', ':', minFields: 1))
        {
            int seconds = 0;
            if (fields.Length > 1 && !TryReadNumber(fields[1], strs, out seconds)) break;

            pieces.Add(new SceneBgMusic { Name = fields[0], Time = seconds });
        }

        return pieces;
    }

    public List<SafeArea>? GetSafeAreaData(string? strs)
    {
        if (!string.IsNullOrEmpty(strs)) return [.. strs.Split(':').Select(name => new SafeArea { Name = name })];

        Log.Error("安全区域没有配置");
        return null;
    }

    /// <summary>One of the comma-separated ids, by chance.</summary>
    public int GetDialogTalkID(string? strs) =>
        !string.IsNullOrEmpty(strs) && TryReadNumber(Random(strs.Split(',')), strs, out int id) ? id : 0;

    /// <summary>
    /// Of "30:a,b|c", with about that chance in a hundred, one sound of the player's gender; else empty.
    /// </summary>
    public string IsPlaySoundProbability(string? str) => IsPlaySoundProbability(str, Player.MainPlayer.Gender);

    /// <summary>The same for somebody else.</summary>
    public string IsPlaySoundProbability(string? str, int gender)
    {
        if (str is null) return "";

        // PERF: in a large fight several shout in one frame.
        if (!_shouts.TryGetValue((str, gender), out (int Percent, string[] Sounds) shout))
            _shouts[(str, gender)] = shout = ParseShout(str, gender);
        return shout.Sounds.Length > 0 && Chance.Range(0, 100) <= shout.Percent ? Random(shout.Sounds)! : "";
    }

    public int GlobalConfigIntValue(string key) => PackedText.IntOrZero(GlobalConfigTemplateData.GetStr(key));

    public float GlobalConfigFlaotValue(string key) => PackedText.FloatOrZero(GlobalConfigTemplateData.GetStr(key));

    private static (int Percent, string[] Sounds) ParseShout(string text, int gender)
    {
        if (text.Split(':') is not [var chance, var sounds, ..]) return (0, []);

        string? own = sounds.Split('|').ElementAtOrDefault(gender == FirstGender ? 0 : 1);
        if (own is not null && int.TryParse(chance, out int percent)) return (percent, own.Split(','));

        Log.Error($"声音数据数据异常！{text}");
        return (0, []);
    }

    private static bool TryReadNumber(string? field, string whole, out int number)
    {
        if (int.TryParse(field, out number)) return true;

        Log.Warning($"发现异常:'{field}' is no whole number");
        Log.Warning($"原始数据:{whole}");
        return false;
    }
}
