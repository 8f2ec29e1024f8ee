using com.proto;

namespace Kel.LocalServer;

// LATER(heroes): send the heroes' real attributes, and delete this file
public sealed class NoHeroesYet : Feature
{
    [On]
    private void OnEntered(Entered entered) => entered.Player.Send(new ResHeroAllAttributeMessage { heroAttribute = new PlayerAbilityAttribute() });
}
