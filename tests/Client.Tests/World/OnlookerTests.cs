namespace Kel.Tests;

public sealed class OnlookerTests : RegistryTest
{
    public OnlookerTests() => StartClient();

    [Fact]
    public void Another_player_is_seen_to_mount_to_become_a_hero_and_to_be_itself_again()
    {
        RoleObject other = Build<RoleObject>(Role(5));
        Assert.Equal(("m_120", "m_12002"), After(AttributeCode.Mount, 10002));
        Assert.Equal(("m_120", null), After(AttributeCode.Mount, 0));
        Assert.Equal(("m_1002", null), After(AttributeCode.BattleHero, 1002));
        Assert.Equal(("m_120", null), After(AttributeCode.BattleHero, 0));

        (string Body, string? Mount) After(AttributeCode code, int value)
        {
            Change(other.ID, code, value, second: value);
            Seconds(0.5f);
            Assert.True(other.CurModel!.IsShown);
            return (other.CurModel.Name, other.Mount?.MainModel?.Name);
        }
    }
}
