/*
 * Follows another player's title, fashion and realm from the first snapshot through later changes,
 * reading them from the labels over the head and from the role's fashion ids. The title is sent
 * before the body exists, the rest comes with the snapshot, and later messages take away or
 * replace all three.
 */
using com.proto;

namespace Kel.Tests;

public sealed class SeenGrowthTests : RegistryTest
{
    private const long Other = 7;

    [Fact]
    public void Another_player_shows_title_fashion_and_realm_as_they_came_and_as_they_change()
    {
        EnterWorld();
        com.proto.MapObject snapshot = Role(Other);
        snapshot.person!.realm = 31;
        snapshot.person.artifactWear.Add(new ArtifactWear { type = 4, modelId = 3411 });
        Announce(snapshot);

        // The model isn't built yet.
        Wear(170001, show: true);
        Seconds(1.5f);
        RoleObject role = Assert.IsType<RoleObject>(Built(Other));
        Assert.Contains("初执灯火", Head());
        Assert.Contains("引萤", Head());
        Assert.Equal(3411, role.FashionID);

        Wear(170001, show: false);
        Change(Other, AttributeCode.Realm, 150);
        // A message with an empty list means that nothing is worn; together with the one below it
        // brings both fashion ids to 0.
        Registry.ResArtifactWearMessage(new ResArtifactWearMessage { player = Other });
        Fashions.Instance.TakeWorn(new ResOnFashionPosMessage { id = Other });
        Seconds(0.5f);
        Assert.DoesNotContain("初执灯火", Head());
        Assert.Contains("迎晓", Head());
        Assert.Equal((0, 0), (role.FashionID, role.FashionModelID));

        // Joins the texts of all labels, so the checks don't depend on which label holds what.
        string Head() => string.Concat(role.HudHead!.Object.GetAllBelow<Label>().Select(label => label.Text));
    }

    private static void Wear(int title, bool show) => Registry.ShowOrHideTitleMessage(
        new ResShowOrHideTitleMessage { titleInfo = { new TitleInfo { playerid = Other, titleid = title, recvTime = 1, show = show } } });
}
