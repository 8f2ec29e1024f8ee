namespace Kel;

/// <summary>The addresses and keys that an operator chooses. Each can be given as an environment variable.</summary>
public static class ClientSettings
{
    /// <summary>
    /// The root of the configuration server, such as "http://127.0.0.1:8080". The program sets it before the start.
    /// </summary>
    public static string ConfigServer { get; set; } = Read("KEL_CONFIG_SERVER", "");

    /// <summary>The gate of builds that have <see cref="GameApp.UseSettledGate"/>.</summary>
    public static string SettledGate => Read("KEL_SETTLED_GATE", "127.0.0.1");

    public static string LocationServer => Read("KEL_LOCATION_SERVER", ConfigServer);

    public static string LocationKey => Secret("KEL_LOCATION_KEY", "k3L0c4t10nK3yF0rTh3L0c4lS3rv3r00");

    public static string LocationCoordinates => Read("KEL_LOCATION_COORDINATES", "wgs84");

    /// <summary>The host of the customer service's pages.</summary>
    public static string ServiceHost => Read("KEL_SERVICE_HOST", "localhost");

    public static string ServiceKey => Secret("KEL_SERVICE_KEY", "7c1e9a04d6b35f82");

    public static string SurveyHost => Read("KEL_SURVEY_HOST", "localhost");

    public static bool HasSurvey => Read("KEL_SURVEY_HOST", "") != "";

    /// <summary>
    /// Eight characters, like the other three settings of the cipher. Changing one makes stored records unreadable.
    /// </summary>
    public static string TextKey => Secret("KEL_TEXT_KEY", "tvmoqa7c");

    public static string TextVector => Read("KEL_TEXT_VECTOR", "r4hx0dwe");

    public static string DataKey => Secret("KEL_DATA_KEY", "n8zq2kfu");

    public static string DataVector => Read("KEL_DATA_VECTOR", "j6yb1pso");

    private static string Read(string name, string unset) =>
        Environment.GetEnvironmentVariable(name) is { Length: > 0 } value ? value : unset;

    private static string Secret(string name, string unset)
    {
        string value = Read(name, unset);
        Log.HideSecret(value);
        return value;
    }
}
