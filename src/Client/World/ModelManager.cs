namespace Kel;

/// <summary>Hands out models, effects and cells from their pools.</summary>
public sealed partial class ModelManager : MonoSingleton<ModelManager>;
