/*
 * Shows the chosen hero and fits the one shared button to its state. UpdatePanel draws the model
 * and badges, lets ShowState fill the stars, passive skills and button, and then celebrates a star
 * gained since the last update. That gain is found by comparing the record with nowHero and
 * heroStar, which OnDisable makes void.
 */
using com.proto;

namespace Kel;

/// <summary>The hero itself, with its badges, stars, passive skills and the button that its state calls for.</summary>
public sealed class HeroCenterPanel : HeroPart
{
    private const int PassiveEffect = 2105;
    private const float PassiveEffectScale = 0.7f;

    // Behind the condition, and behind the line above it that says where to find what is missing.
    private const int LowBand = 34;
    private const int TallBand = 60;

    /// <summary>
    /// Looked up on first use and kept from then on, like the button below.
    /// </summary>
    private Label fight => field ??= Find<Label>("fight");
    private SceneObject btObj => field ??= Find("Button");
    /// <summary>
    /// The model id last drawn, with its stars in heroStar; 0 when there is nothing to compare
    /// with.
    /// </summary>
    private int nowHero;
    private int heroStar;

    // Whatever has happened while the window was closed, to this character or another, is not celebrated.
    public override void OnDisable() => nowHero = 0;

    public void UpdatePanel(Hero? hero)
    {
        if (!IsThere(hero) || HeroTemplateData.GetTemplate(hero.modelId) is not { } row) return;

        SetActive(true);
        // Must be worked out before the two fields are overwritten. The same hero going from 2 to
        // 3 stars counts; choosing another hero with more stars does not, nor does the first
        // update after the window was closed.
        bool hasRisen = hero.modelId == nowHero && hero.star > heroStar;
        nowHero = hero.modelId;
        heroStar = hero.star;
        CreateHeroModel(row.q_featureid, row.q_action);

        HeroManager heroes = HeroManager.Instance;
        // A record without a fighting value gets one calculated from the hero's growth row.
        fight.Text = $"{(hero.fighter != 0 ? hero.fighter : heroes.GetHeroFightByModelId(hero.modelId))}";
        Find<Sprite>("Quality").ShowFitted(Helper.Instance.GetHeroQualitySprite(row.q_quality));
        Find<Sprite>("Type").SpriteName = Helper.Instance.GetHeroPosition(row.q_position);
        Find<Sprite>("Sprite_type").SpriteName = HeroManager.GetWuXingSprByWuXing(row.q_wuxing);
        Find<Label>("Name").Text = LanguageTemplateData.GetString(row.q_name__);
        ShowState(hero, row, heroes.GetHeroState(hero));
        // Last, because the effects sit on stars and skill cells that ShowState has just filled.
        if (hasRisen) Celebrate(hero);
    }

    /// <summary>
    /// One button serves every state, so its name, text and sprite are all replaced together.
    /// </summary>
    public void SetButton(string name, int languageId)
    {
        btObj.Name = name;
        btObj.Write("Label", LanguageTemplateData.GetString(languageId));
        btObj.Get<Sprite>()!.SpriteName = languageId == (int)HeroTexts.Withdraw ? "btn_bronze" : "btn_jade";
        btObj.SetActive(true);
        // Drops the condition left by the hero shown before; a resting hero's Placing check would
        // otherwise still govern the button. The caller sets a new one afterwards if it needs it.
        btObj.Offer(static () => Readiness.Ready);
    }

    public void SetStar(int count)
    {
        // A count of 3 lights Star0 to Star2; 0 lights none.
        for (int i = 0; i < HeroManager.MostStars; i++) Find($"Star/Star{i}/Sprite").SetActive(i < count);
        Find("Star").SetActive(true);
    }

    public void SetSkill(Hero hero)
    {
        Find("skillGrid").SetActive(true);
        Find<GridLayout>("skillGrid/Skill").ShowRows(
            hero.passiveSkillId, static (cell, passive) => cell.Get<HeroAllSkill>()!.SetPassiveSkillData(passive));
    }

    public void CreateHeroModel(int modelId, string action) =>
        Find<ModelView>("Panel_model").Show(ModelTemplateData.GetModelName(modelId), EModelUIType.EMUIT_Hero, action);

    private void ShowState(Hero hero, HeroTemplate row, HeroState state)
    {
        Find("ActiveLabel").SetActive(hero.id == 0);
        Find("Band").SetActive(hero.id == 0);
        if (hero.id != 0)
        {
            SetStar(hero.star);
            SetSkill(hero);
            if (state == HeroState.InBattle)
            {
                SetButton("NoFightBt", (int)HeroTexts.Withdraw);
                return;
            }

            SetButton("FightBt", (int)HeroTexts.Place);
            // The lambda keeps the id and not the record, so each check looks up the hero's
            // current record and its latest changeCD.
            int id = hero.modelId;
            btObj.Offer(() => HeroManager.Instance.Placing(HeroTemplateData.GetHero(id)));
            return;
        }

        Find("Star").SetActive(false);
        Find("skillGrid").SetActive(false);
        SetButton("heroActiveBt", (int)HeroTexts.Activate);
        // Follows SetButton, which always shows the button; a locked hero has it hidden again.
        btObj.SetActive(state == HeroState.Activatable);
        Find<Label>("ActiveLabel").Text = HeroManager.Instance.GetHeroActiveString(hero.modelId);
        Find<Label>("ActiveLabel/getwaylab").Text = LanguageTemplateData.GetString(row.q_getway);
        Find("ActiveLabel/getwaylab").SetActive(state == HeroState.Locked);
        // Only a locked hero shows the line on where to find what is missing, so only then is the
        // taller band needed.
        Find<Widget>("Band").Height = state == HeroState.Locked ? TallBand : LowBand;
    }

    private void Celebrate(Hero hero)
    {
        // The stars count from 0, so the third one gained is Star2. The cap keeps the index at 4
        // or below, where the last star object is.
        Sprite star = Find<Sprite>($"Star/Star{Math.Min(hero.star, HeroManager.MostStars) - 1}/Sprite");
        star.PlayerUIEffect("E_star");
        star.PlayerUIEffect("E_UI_shengxin_chenggong");
        SoundManager.Instance.Play2DSound("ui_qianghauchenggong");
        // Without passive skills the index below would be -1.
        if (hero.passiveSkillId.Count == 0) return;

        // The cell of the last passive skill: with 3 skills it is child 2. It relies on SetSkill
        // having laid out a cell for each.
        SceneObject last = Find("skillGrid/Skill").Children[hero.passiveSkillId.Count - 1];
        UIManager.Instance.PlayUIEffect(PassiveEffect, last, fight, localScale: new Vector3(PassiveEffectScale));
    }
}
