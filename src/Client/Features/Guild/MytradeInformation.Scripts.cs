namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class MytradeInformation
{
    /// <summary>The two names, the post and the limit of credit stay.</summary>
    public void cleardate()
    {
        unFamilyID = leaderid = money = exp = contribute = Contributegold = Contributestone = 0;
        level = maxCount = rank = buffid = bufflevel = moneycount = stonecount = 0;
        notice = "";
        isJoinWar = false;
        isgetbuff = false;
    }
}
