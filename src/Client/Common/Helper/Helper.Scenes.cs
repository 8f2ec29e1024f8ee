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

    /// <summary>The player's sound of "1:a,2:b|1:c,2:d", by gender and then occupation; the text itself when it has none.</summary>
    public string GetRunMusicData(string? strs)
    {
        if (string.IsNullOrEmpty(strs)) return "";

        // Outside the world the player is a placeholder with neither.
        Player player = Player.MainPlayer;
        int job = Math.Max((int)player.Job, 1);
        string variant = strs.Split('|') is [var first, var second, ..] ? (player.Gender <= FirstGender ? first : second) : "";
        if (!variant.Contains(',')) return strs;

        return PackedText.Entries(variant, ',', ':').FirstOrDefault(fields => PackedText.IntOrZero(fields[0]) == job)?[1] ?? strs;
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

    /// <summary>Of "30:a,b|c", with about that chance in a hundred, one sound of the player's gender; else empty.</summary>
    public string IsPlaySoundProbability(string? str)
    {
        if (str?.Split(':') is not [var chance, var sounds, ..]) return "";

        string? own = sounds.Split('|').ElementAtOrDefault(Player.MainPlayer.Gender == FirstGender ? 0 : 1);
        if (own is not null && int.TryParse(chance, out int percent)) return Chance.Range(0, 100) <= percent ? Random(own.Split(','))! : "";

        Log.Error($"声音数据数据异常！{str}");
        return "";
    }

    public int GlobalConfigIntValue(string key) => PackedText.IntOrZero(GlobalConfigTemplateData.GetStr(key));

    public float GlobalConfigFlaotValue(string key) => PackedText.FloatOrZero(GlobalConfigTemplateData.GetStr(key));

    /// <summary>The numbers of a list of at least two fields.</summary>
    public List<float> GetHookDistance(string? str)
    {
        if (str is null) Log.Info("数据异常！");

        List<float> distances = [];
        foreach (string field in str?.Split(',') is { Length: >= 2 } fields ? fields : [])
        {
            if (PackedText.TryFloat(field, out float distance)) distances.Add(distance);
            else MalformedText.Report("distance list", str!);
        }

        return distances;
    }

    private static bool TryReadNumber(string? field, string whole, out int number)
    {
        if (int.TryParse(field, out number)) return true;

        Log.Warning($"发现异常:'{field}' is no whole number");
        Log.Warning($"原始数据:{whole}");
        return false;
    }
}
