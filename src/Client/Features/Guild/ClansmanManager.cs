namespace Kel;

public sealed class ClansmanManager : Singleton<ClansmanManager>
{
    public ClansmanUIType UiTypeWhenMainShow;
}
