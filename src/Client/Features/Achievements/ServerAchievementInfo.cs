namespace Kel;

/// <summary>How far the player has come in one chain of achievements.</summary>
public sealed partial class ServerAchievementInfo;
