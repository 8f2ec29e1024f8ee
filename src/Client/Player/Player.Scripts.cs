namespace Kel;

// What only the script assembly uses.
public sealed partial class Player
{
    public readonly Dictionary<string, string> ScriptData = [];

    public void AddScripData(string key, string value) => ScriptData[key] = value;

    public void ChangeDataValue(string key, string value) => ScriptData[key] = value;

    public string GetScriptDataValue(string? key) => string.IsNullOrEmpty(key) ? "" : ScriptData.GetValueOrDefault(key, "");

    public int GetIntData(string? key) => PackedText.IntOrZero(GetScriptDataValue(key));

    // Kept for scripts that call them.
    public int GetAtckValue() => 0;

    public void StopFindWay()
    {
    }
}
