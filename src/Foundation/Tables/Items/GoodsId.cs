/*
 * Names item ids as constants, so that code can refer to them without bare numbers. They must
 * equal the ids used in the data. A const is compiled into the assemblies that use it, so those
 * need a rebuild after a change.
 */
namespace Kel;

/// <summary>The items that the code knows by name.</summary>
public static class GoodsId
{
    public const int BoundGem = 1101001;
    public const int Gem = 1102001;
    public const int Money = 1103001;
    public const int GuildContribution = 1104001;
    public const int GuildFunds = 1104002;
    public const int Cultivation = 1106001;
    public const int Exploit = 1109001;
    public const int PeakPoints = 1116001;
    public const int RuneExp = 1117001;
    public const int RuneEssence = 1118001;
    public const int RoleRenameCard = 1211109;
    public const int GuildRenameCard = 1211110;
    public const int MountEgg = 1230059;
    public const int TrialGuardian = 21102003;
}
