namespace Kel;

/// <summary>The quests that the player holds.</summary>
public sealed partial class QuestManager : MonoSingleton<QuestManager>;
