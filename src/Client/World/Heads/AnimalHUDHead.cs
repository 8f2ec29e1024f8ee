/*
 * Adds the lines, icon and bar of a living object to the base display. UpdateHeadUI first lets the
 * base set the owner and the name or lifetime, then passes the kinds that it handles itself to the
 * matching method, and ends with ResetPosition, which hides an empty little title and asks for a
 * new layout. Numbers of a fight take another way: OnHurt waits and calls ShowHurt, which has
 * FightText draw on the HUDText found in Init.
 */
using System.Collections;

namespace Kel;

/// <summary>
/// The display of a living thing: it adds guild, little title, camp, blood bar and the numbers of a fight.
/// </summary>
public class AnimalHUDHead : BaseHUDHead
{
    protected Label uiGuild => field ??= Find<Label>(GridPath + "GuildLabel");

    private const int GuildPrefixText = 727218;
    private const int TeammateBar = 1;
    private const int EnemyBar = 2;
    private const int CampIconX = 100;

    private static readonly Color GuildColor = Color.FromBytes(99, 207, 241);

    private Label uiLittleTitle => field ??= Find<Label>(GridPath + "LittTitleLabel");
    private HUDText? hurtText;
    private SceneObject uiBloodObj => field ??= Find(GridPath + "BloodBar");
    private Sprite uiFaction => field ??= Find<Sprite>(NameLinePath + "FactionIcon");
    private Sprite uiBloodFill => field ??= Find<Sprite>(GridPath + "BloodBar/ProgressFg");

    public override void Init()
    {
        // Has to come before base.Init, which ends in the overridden Clear, and that empties
        // hurtText.
        hurtText = Helper.FindComponent<HUDText>(Object, "HUDText");
        base.Init();
    }

    public override void Clear()
    {
        base.Clear();
        uiFaction.SetActiveScale(false);
        uiBloodObj.SetActiveScale(false);
        uiLittleTitle.Text = "";
        ShowGuildName("", GuildColor);
        hurtText?.ClearAll();
    }

    public override void UpdateHeadUI(
        MapObject mapObject, string? disName, Hud_Type type, int value = 0, float value1 = 0, bool bshow = false,
        Snapshot? serMapObj = null, MonsterTemplate? mobj = null)
    {
        // The value, the fill and bshow stay behind, since the base reads none of them; the switch
        // below does.
        base.UpdateHeadUI(mapObject, disName, type, serMapObj: serMapObj, mobj: mobj);
        switch (type)
        {
            case Hud_Type.HEAD_GUILD: ShowGuildName(disName, GuildColor); break;
            case Hud_Type.HEAD_FACTION: ShowFactionName(value); break;
            case Hud_Type.HEAD_BLOODBAR: SetBloodVaue(value, mapObject.curHpBarValue, bshow); break;
            case Hud_Type.HEAD_LITTITLE: ShowLittleTitleName(disName, NpcColor); break;
            case Hud_Type.HEAD_TITLELittle: ShowLittleTitleName(disName); break;
        }

        ResetPosition();
    }

    public override void ResetPosition()
    {
        ShowIfWritten(uiLittleTitle);
        base.ResetPosition();
    }

    public virtual void ShowGuildName(string? name, Color color)
    {
        EnsureInit();
        // An empty name drops the prefix too, so that ShowIfWritten finds no text and hides the
        // line.
        Write(uiGuild, string.IsNullOrEmpty(name) ? "" : LanguageTemplateData.GetString(GuildPrefixText) + Plain(name).TrimEnd(), color);
        ShowIfWritten(uiGuild);
    }

    /// <param name="value">1 for a teammate, 2 for an enemy; 0 keeps the bar's colour.</param>
    /// <param name="value1">How full it is, from 0 to 1.</param>
    public virtual void SetBloodVaue(int value, float value1, bool bshow)
    {
        EnsureInit();
        uiBloodObj.SetActiveScale(bshow);
        // A hidden bar keeps its sprite and fill, and an enemy's name isn't turned red.
        if (!bshow) return;

        // The text on the label has been through Plain already, so it is written back as it
        // stands; a second pass would escape it twice. The red lasts until the name is next
        // written in another colour.
        if (value == EnemyBar) Write(uiName, uiName.Text, Color.Red);
        if (value != 0)
            uiBloodFill.SpriteName = value switch { TeammateBar => "duiyouxuecao", EnemyBar => "guawixuecao", _ => "" };
        uiBloodFill.FillAmount = value1;
    }

    public virtual void ShowLittleTitleName(string? name, Color color)
    {
        EnsureInit();
        Write(uiLittleTitle, $"<{Plain(name)}>", color);
    }

    public virtual void ShowLittleTitleName(string? name)
    {
        EnsureInit();
        Write(uiLittleTitle, name ?? "", Color.White);
    }

    /// <summary>A routine for the owner to run, which shows one result of a hit.</summary>
    public virtual IEnumerator OnHurt(MapObject mo, int type, long value, float delay)
    {
        const float ShortestDelay = 0.01f;

        // A delay under a hundredth of a second yields nothing, so the number appears on the
        // routine's first step.
        if (delay >= ShortestDelay) yield return Yielders.WaitForSeconds(delay);
        ShowHurt(mo, type, value);
    }

    public void ShowHurt(MapObject mo, int type, long value)
    {
        EnsureInit();
        if (hurtText is null) Log.Error("hurtText:为空!!");
        else FightText.Of(type, value, mo.IsMainRole())?.ShowOn(hurtText);
    }

    public virtual void ShowRecoverInfo(int HpMp, Color showcolor = default)
    {
        EnsureInit();
        if (HpMp >= 1 && hurtText is not null) FightText.Recovery(HpMp).ShowOn(hurtText);
    }

    public virtual void ShowFactionName(int factionid)
    {
        EnsureInit();
        // Factions 1 and 2 have an icon. Another id leaves the sprite and its visibility as they
        // are; Clear is what hides it.
        if (factionid switch { 1 => "Bg_aoxian01", 2 => "Bg_kuangmo01", _ => null } is { } icon)
        {
            uiFaction.SpriteName = icon;
            uiFaction.SetActiveScale(true);
        }

        // The offset grows by one unit for each character: a name of 5 gives x = 105. So the name
        // should be written before the faction.
        uiFaction.Object.LocalPosition = new Vector3(uiName.Text.Length + CampIconX, 0, 0);
    }
}
