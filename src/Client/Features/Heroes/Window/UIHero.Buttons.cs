/*
 * Turns the names of clicked buttons into actions. HeroPart hands the clicks of panels and cells
 * to this class, so _OnClick sees names from the whole window. It tries the close button, then
 * names that end in a number, then tab names, and leaves the rest to Press. The numbers choose a
 * hero in the list or a slot in a panel, while changes to a hero go out as requests through
 * HeroManager.
 */
using com.proto;

namespace Kel;

public sealed partial class UIHero
{
    public override void _OnClick(string name, SceneObject? obj)
    {
        // Closing comes first because it must work with no hero selected. The branches after it
        // need one.
        if (name == "Button_close") Close();
        else if (NowClickHeroItem?.data is not { } hero) return;
        else if (NumberAfter(UiHeroListItem.NamePrefix) is { } id) Select(id);
        else if (NumberAfter(HeroSkillPanel.CellPrefix) is { } skill) upSkillPanel.ClickSkill(skill);
        else if (NumberAfter(HeroPassiveItem.LockPrefix) is { } slot) upPassivePanel.ClickLock(slot);
        else if (NumberAfter(HeroLoveItem.ButtonPrefix) is { } bond) heroLovePanel.ClickBt(bond);
        else if (Enum.TryParse(name, out HeroTotalType tab)) SetBt(tab, true);
        else Press(name, hero);

        // Takes the number only if the whole rest of the name parses: LockPassive2 gives 2, while
        // LockPassive alone gives null and the next branch is tried.
        int? NumberAfter(string prefix) =>
            name.StartsWith(prefix, StringComparison.Ordinal) && int.TryParse(name[prefix.Length..], out int number)
                ? number
                : null;
    }

    private static void SetFighting(Hero hero, int type)
    {
        Heroes.OnReqSetFightHeroMessage(hero.modelId, type);
        SoundManager.Instance.Play2DSound("ui_fuben_02");
    }

    private static void RaiseStar(Hero hero)
    {
        string items = HeroTemplateData.GetTemplate(hero.modelId)?.q_addstar ?? "";
        // The entries are indexed by the hero's present star, and the item is the second field:
        // with 5:701,6:702 a hero at star 1 sends 702. A missing, short or non-numeric entry is
        // logged, and nothing is sent.
        if (items.Split(',').ElementAtOrDefault(hero.star)?.Split(':') is [_, var field, ..]
            && int.TryParse(field, out int item))
            Heroes.OnReqHeroStarUpMessage(hero.modelId, item);
        else
            Log.Error($"神将配置表，ID={hero.modelId}，元魂升星数据：{items} 配置错误！");
    }

    private static void AskToWash(Hero hero)
    {
        // With no unsaved result there is nothing to lose, so the wash goes ahead as if confirmed.
        if (hero.unSavePassiveSkill.Count == 0) Answer(EMessageBtnClickType.Click_OK);
        else WindowMessageTips.Instance?.ShowMessageTip(EMessageBtnType.BTN_Tog_OK_CLOSE, HeroTexts.WashAgain.Format(), "ET_Hero", Answer);

        void Answer(EMessageBtnClickType answer)
        {
            if (answer != EMessageBtnClickType.Click_OK) return;

            // Set before the request, because HeroPassiveItem reads it when the result is shown
            // and plays its effect only if it is true.
            Heroes.bPlayPassiveSkillParticle = true;
            Heroes.OnReqPassiveSkillConcise(hero.modelId, WashOperation.Wash);
        }
    }

    /// <summary>
    /// Each key serves as the text id of the row's name and as its row type, and the order here is
    /// the order on screen.
    /// </summary>
    private static (int Key, string Value)[] TotalsOf(PlayerAbilityAttribute all)
    {
        return
        [
            (400, $"{all.maxHp}"), (415, $"{all.speed}"), (401, $"{all.attackMin}"), (402, $"{all.magicAttackMin}"),
            (403, $"{all.defence}"), (404, $"{all.magicDefence}"), (405, $"{all.hit}"), (406, $"{all.dodge}"),
            (407, $"{all.crit}"), (408, $"{all.toughness}"), (409, $"{all.strCrit}"), (410, $"{all.reStrCrit}"),
            (700394, Share(all.phyStrike)),
            (700395, Share(all.phyResist)),
            (700396, Share(all.magicStrike)),
            (700397, Share(all.magicResist)),
            (700398, Share(all.phyDeep)), (700399, Share(all.phyReduce)), (700400, Share(all.magicDeep)), (700401, Share(all.magicReduce)),
        ];

        static string Share(double rate) => $"{rate / CONST.specialNummax:0.0%}";
    }

    private void Select(int id)
    {
        // An unknown id is ignored, and so is the entry already selected, which spares a redraw of
        // the open panel.
        if (EntryOf(id) is not { } entry || entry == NowClickHeroItem) return;

        NowClickHeroItem = entry;
        ClickHeroList();
    }

    private void Press(string name, Hero hero)
    {
        // A name without a case does nothing.
        switch (name)
        {
            case "heroActiveBt": Heroes.OnReqHeroCompoundMessage(hero.modelId); break;
            case "NoFightBt": SetFighting(hero, FightHeroOperation.Withdraw); break;
            case "FightBt": SetFighting(hero, FightHeroOperation.Place); break;
            case "HeroUpStarBt": RaiseStar(hero); break;
            case "HeroUpSkillBt":
                // Sends the level the skill has now, not the one it is to reach.
                Heroes.OnReqSkillUpLevelMessage(
                    hero.modelId, upSkillPanel.NowSkill.q_skillID, upSkillPanel.NowSkill.q_skill_level);
                break;
            // The guarded case has to stand before the plain one, which would otherwise take the
            // name. The hero is captured, so the answer saves the hero that was shown when the
            // question came up.
            case "SavePassiveBt" when upPassivePanel.bTips:
                WindowMessageTips.ConfirmFinal(
                    HeroTexts.WashIsWorse.Format(), () => Heroes.OnReqPassiveSkillConcise(hero.modelId, WashOperation.Save));
                break;
            case "SavePassiveBt": Heroes.OnReqPassiveSkillConcise(hero.modelId, WashOperation.Save); break;
            case "UpdatePassiveBt" or "UpdatePassiveBtC": AskToWash(hero); break;
            case "LoveAllBt":
                UIManager.Instance.OpenAllAttPanel(
                    Heroes.ActiveFormatinInfos, HeroTexts.BondsTitle.Format(), HeroTexts.BondsNote.Format());
                break;
            case "NullBt": HeroTexts.NotYet.Toast(); break;
            case "HelpBt":
                WindowMessageTips.Instance?.ShowMessageTip(HeroTexts.Help.Format(), isAutoHight: true, alignment: TextAlign.Left);
                break;
            case "Sprite_type":
                UIManager.Instance.OpenWindow(
                    UI_ID_ENUM.UI_WuXing, HeroTemplateData.GetTemplate(hero.modelId)?.q_wuxing ?? 0);
                break;
            case "BtnTotalAttribute": ShowTotals(); break;
            case "TotalAttributePanelMask": Find("TotalAttribute/TotalAttributePanel").SetActive(false); break;
        }
    }

    private void ShowTotals()
    {
        // May be null. The panel then opens with an empty total and no rows.
        PlayerAbilityAttribute? all = Player.MainPlayer.heroAttribute;
        Find("TotalAttribute/TotalAttributePanel").SetActive(true);
        Find<Label>("TotalAttribute/TotalAttributePanel/Sp_Bg/TotalFight").Text = $"{all?.fight}";
        Find<GridLayout>("TotalAttribute/TotalAttributePanel/Sp_Bg/Grid").ShowRows(all is null ? [] : TotalsOf(all), static (row, total) =>
        {
            row.SetType(total.Key);
            row.Get<Label>()!.Text = LanguageTemplateData.GetString(total.Key);
            row.Find<Label>("AttValue").Text = total.Value;
        });
    }
}
