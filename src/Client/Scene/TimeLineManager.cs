namespace Kel;

/// <summary>Plays the cutscenes.</summary>
public sealed partial class TimeLineManager : MonoSingleton<TimeLineManager>;
