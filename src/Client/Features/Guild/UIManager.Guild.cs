/*
 * Opens the guild's windows from code and from links. A wanted page is left in ClansmanManager,
 * where UIClansmanMain reads it once the player's standing arrives.
 */
using com.proto;

namespace Kel;

public sealed partial class UIManager
{
    private const int GuildSkillActivity = 4;

    public bool OpenClansmanUI(ClansmanUIType page)
    {
        ClansmanManager.Instance.UiTypeWhenMainShow = page;
        return OpenWindow(UI_ID_ENUM.UIClansman);
    }

    /// <summary>
    /// A link without an argument opens the window with 0.
    /// </summary>
    [OpensLink(UI_ID_ENUM.UIClansmanBattle)]
    private bool OpenGuildBattleLink(Link link) => OpenWindow(link.Window, link[0] ?? 0);

    // The answer opens the window.
    [OpensLink(UI_ID_ENUM.UIClansmanSkill)]
    private static bool OpenGuildSkillLink(Link _)
    {
        MsgManager.Instance.ReqUnionClickActivityMessage(ActivityType.UNIONSKILL, GuildSkillActivity);
        return true;
    }
}
