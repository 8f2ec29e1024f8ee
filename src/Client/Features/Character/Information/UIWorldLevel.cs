/*
 * Shows the world level panel in two steps: SetData draws it without a world level and asks the
 * server, then the answer comes through DelegateManager.WorldLevelAction and Refresh draws it
 * again. The handler stays attached until Hide or OnDisable removes it.
 */
using com.proto;

namespace Kel;

/// <summary>The server's world level, and the experience that the shown character gains by being below it.</summary>
public sealed class UIWorldLevel : UIController
{
    private const int RuleRow = 1;

    /// <summary>In ten-thousandths; null for a character that gets none.</summary>
    public static int? BonusOf(int level, long worldLevel) =>
        level >= (WorldLevelTemplateData.FindTemplate(RuleRow)?.q_openlevel ?? 0)
            ? WorldLevelTemplateData.GetTemplateByLevel((int)worldLevel - level)?.q_expbonus
            : null;

    public void SetData()
    {
        Show();
        Refresh(null);
        // Removing first keeps a second SetData without a Hide from attaching the handler twice;
        // attaching before the request means no answer can come too early.
        DelegateManager.WorldLevelAction -= UpdateWorldLv;
        DelegateManager.WorldLevelAction += UpdateWorldLv;
        GameObjectManager.Instance.ReqWorldLv();
    }

    public override void Hide(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Hide(showLastWindow, hideBySelf);
        DelegateManager.WorldLevelAction -= UpdateWorldLv;
    }

    public override void OnDisable() => DelegateManager.WorldLevelAction -= UpdateWorldLv;

    public override void _OnClick(string name, SceneObject? obj) => Hide();

    private void UpdateWorldLv(ResWorldLevelMessage message) => Refresh(message.worldlevel);

    /// <param name="worldLevel">Null until the server has answered.</param>
    private void Refresh(long? worldLevel)
    {
        int level = UICharacter.Instance?.role?.Level ?? 0;
        // Level 100 in a world of level 120 gets the bonus of the row for 20, provided that 100
        // reaches the rule's q_openlevel.
        int? bonus = worldLevel is { } known ? BonusOf(level, known) : null;
        Find<Label>("worldLevel/value").Text = $"{worldLevel}";
        Find<Label>("myLevel/value").Text = $"{level}";
        // Blank means that no answer has come yet, 0% that it came and there is no bonus.
        Find<Label>("exp/value").Text = bonus is { } share ? ShownAttributes.Percent(share, decimals: 2) : worldLevel is null ? "" : "0%";
        Find("Sign").SetActive(bonus is not null);
        if (WorldLevelTemplateData.FindTemplate(RuleRow) is { } rule)
        {
            Find<Label>("tip").Text = CharacterText.WorldLevelRule.Format(rule.q_openlevel, rule.q_minlevel);
        }
    }
}
