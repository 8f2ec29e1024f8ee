using System.Text.Encodings.Web;
using System.Text.Json;

namespace Kel;

/// <summary>
/// The analytics record: one line of JSON for each event, in a file that never leaves the player's machine.
/// </summary>
internal static class AnalyticsLog
{
    /// <summary>A longer file is put aside, in place of the one that was put aside before.</summary>
    public const int LongestFile = 1 << 20;

    private static readonly JsonSerializerOptions Readable = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public static string FilePath => Path.Combine(Device.DataFolder, "analytics.jsonl");

    public static void Write(string eventName, Dictionary<string, object> values)
    {
        string line = JsonSerializer.Serialize(new { time = Time.UtcNow, @event = eventName, values }, Readable);
        try
        {
            Directory.CreateDirectory(Device.DataFolder);
            if (new FileInfo(FilePath) is { Exists: true, Length: > LongestFile } full)
            {
                full.MoveTo(Path.ChangeExtension(FilePath, ".previous.jsonl"), overwrite: true);
            }

            File.AppendAllText(FilePath, line + "\n");
        }
        catch (Exception error) when (SafeFile.IsFileError(error))
        {
            Log.Fault($"{FilePath}: the event {eventName} is lost: {error.Message}");
        }
    }
}
