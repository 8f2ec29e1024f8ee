/*
 * Walks one client through the refusals for artifacts, looks and their food, with the permitted
 * steps between them that lead up to the limits.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class ArtifactTests : RelicTest
{
    private const int Pill = 1454001;
    private const int Elixir = 190011;
    private const int PhoenixSoul = 1452001;
    private const int Phoenix = 2101;
    private const int Feather = 1451001;

    [Fact]
    public void Artifacts_refuse_what_is_not_owned_or_past_its_limit()
    {
        // Twenty of each item are in hand first, so that no refusal below stems from a lack of
        // goods.
        foreach (int item in (int[])[Feather, PhoenixSoul, Pill, Sand]) Server.Execute($"give {item} 20");
        Refused(Operate(2, Wings, Feather), ArtifactText.NotOwned);
        Refused(OperateLook(3, Elixir), ArtifactText.NotOwned);
        Refused(OperateLook(1, Phoenix), ArtifactText.Locked);
        Refused(new ReqArtifactWearMessage { wearType = 1, otherId = Wings }, ArtifactText.NotOwned);

        // A look that the character window sells.
        Refused(Operate(1, 3411), ArtifactText.Unknown);

        Client.Send(Operate(1, Wings));
        Refused(Operate(1, Wings), ArtifactText.AlreadyOwned);
        Refused(Operate(2, Wings, Sand), ArtifactText.WrongFood);
        for (int taken = 0; taken < 10; taken++) Client.Send(OperateLook(3, Elixir));
        Refused(OperateLook(3, Elixir), ArtifactText.ElixirLimit);
        Client.Send(OperateLook(1, Phoenix));
        for (int star = 2; star <= 5; star++) Client.Send(OperateLook(2, Phoenix));
        Refused(OperateLook(2, Phoenix), ArtifactText.TopStar);
        // Ten pills went on the ten elixirs, and eleven souls on the look and its four further
        // stars; the refused requests cost nothing.
        Assert.Equal((10L, 9L), (Held(Pill), Held(PhoenixSoul)));
    }
}
