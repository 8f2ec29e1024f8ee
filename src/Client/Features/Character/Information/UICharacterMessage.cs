/*
 * Fills the character window's first page for one role and switches between it, the currency page
 * and the third page. SetData stores the role and opens; Open picks the page, draws the rows
 * through InitShow and puts the detail table and the world level panel away. After that InitShow
 * runs again when UpdatePlayerData is raised or when Update finds a watched value changed. _role
 * must be set before Open, which reads it to tell the local player from others.
 */
namespace Kel;

public enum EInfoType
{
    EBase = 1,
    ECurrency = 2,
    EOther = 3,
}

/// <summary>The character window's page of identity, attributes and currencies.</summary>
public sealed class UICharacterMessage : Window
{
    private const string Info = "characterInfo/info";
    private const string Details = "CharaAttDetail/detail/Table";

    private RoleObject? _role;
    private EInfoType curType = EInfoType.EBase;

    /// <summary>What the player has chosen last. Of others there is only the first page.</summary>
    private EInfoType _ownPage = EInfoType.EBase;

    private SceneObject characterAttDetail => field ??= Find("CharaAttDetail");
    private UICharaCurrency currencyUI => field ??= Find<UICharaCurrency>("currency");
    private UICharaOther otherUI => field ??= Find<UICharaOther>("other");
    private UIWorldLevel uiWorldLevel => field ??= Find<UIWorldLevel>("wordLevelInfo");
    /// <summary>
    /// Experience, level and maximum hit points as InitShow last drew them; Update compares with
    /// these so that it redraws only after a change.
    /// </summary>
    private (long Exp, int Level, long MaxHp) _shown;

    public bool IsShow => Object.ActiveSelf;

    protected override bool HearsWhileOpen => true;

    public void SetData(RoleObject data)
    {
        _role = data;
        Open();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        bool isOwn = _role?.IsMainRole() == true;
        Find("switchBtns").SetActiveScale(isOwn);
        // Another player gets the first page without touching _ownPage: after choosing currencies
        // for oneself, a look at someone else shows EBase, and the next look at oneself shows
        // currencies again. This must run before InitShow, which reads curType.
        ChangeUI(isOwn ? _ownPage : EInfoType.EBase);
        InitShow();
        ShowDetails(false);
        uiWorldLevel.Hide();
    }

    public override void Update()
    {
        // Experience, level and hit points change without a new record of attributes.
        if (_role.Exists() && _shown != (_role.Exp, _role.Level, _role.MaxHP)) InitShow();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_DetailAtt": ShowDetails(true); break;
            case "Texture" or "Btn_Close": ShowDetails(false); break;
            // The assignment inside the call is what stores the choice for the next Open; ChangeUI
            // alone switches the page without remembering it.
            case "baseBtn": ChangeUI(_ownPage = EInfoType.EBase); break;
            case "currencyBtn": ChangeUI(_ownPage = EInfoType.ECurrency); break;
            case "otherBtn": ChangeUI(_ownPage = EInfoType.EOther); break;
            case "wordLevelBtn": uiWorldLevel.SetData(); break;
        }
    }

    public void ChangeUI(EInfoType type)
    {
        curType = type;
        // Showing it is enough, because InitShow writes the rows of this page whichever page is
        // up.
        Find("characterInfo").SetActiveScale(type == EInfoType.EBase);
        Find<Toggle>(
            $"switchBtns/{type switch { EInfoType.EBase => "baseBtn", EInfoType.ECurrency => "currencyBtn", _ => "otherBtn" }}").Value =
            true;
        if (type == EInfoType.ECurrency) currencyUI.ShowUI();
        else currencyUI.Hide();

        if (type == EInfoType.EOther) otherUI.ShowUI();
        else otherUI.Hide();
    }

    [Hears(nameof(DelegateManager.UpdatePlayerData))]
    public void InitShow()
    {
        // An early return leaves _shown as it was, so Update still sees the difference later and
        // draws then.
        if (!IsShow || !_role.Exists()) return;

        _shown = (_role.Exp, _role.Level, _role.MaxHP);
        if (curType == EInfoType.EOther) otherUI.ShowUI();
        ShowIdentity(_role);
        WriteRow($"{Info}/fightValue", $"{_role.BaseAbility.Fight}");
        Find<Slider>($"{Info}/cultvation/cultSlider").Value = _role.GetExpSilder();
        Find<Label>($"{Info}/cultvation/cultSlider/Label").Text = $"{_role.Exp}/{_role.GetNextLvNeedExp()}";
        foreach ((string row, _, Func<RoleObject, long> of) in ShownAttributes.Basic) WriteRow($"{Info}/bottomInfo/{row}", $"{of(_role)}");
        foreach ((string row, float share) in ShownAttributes.Shares(_role.BaseAbility))
        {
            WriteRow($"{Details}/SecondAtt/attGrid/{row}", ShownAttributes.Percent(share));
        }

        foreach ((string element, int attack, int resistance) in ShownAttributes.Elements(_role.BaseAbility))
        {
            WriteRow($"{Details}/FiveElementAttATK/attGrid/{element}Atk", $"{attack}");
            WriteRow($"{Details}/FiveElementAttDEF/attGrid/{element}Def", $"{resistance}");
        }
    }

    private void ShowIdentity(RoleObject role)
    {
        const string Top = $"{Info}/topInfo";
        WriteRow($"{Top}/character", Helper.Instance.GetOccNameByOcc(role.Job));
        WriteRow($"{Top}/world", GameApp.Instance.ChoseServerInfo is null ? "" : GameApp.Instance.GetServerName((uint)role.createServerId));

        WriteRow($"{Top}/camp", FactionManager.GetFactionName(role.FactionID));
        // The pattern asks for at least one character, so a missing guild, a null name and an
        // empty name all show the text for none.
        WriteRow($"{Top}/Fairy", role.UnionBaseInfo?.name is [_, ..] guild ? guild : CharacterText.None.Format());
        // A peak level above 0 takes the place of the ordinary one: level 300 with peak level 5
        // shows 5 and the icon, with peak level 0 it shows 300 and no icon.
        WriteRow($"{Top}/level", CharacterText.Level.Format(role.PeakLevel > 0 ? role.PeakLevel : role.Level));
        Find($"{Top}/level/sp_icon").SetActive(role.PeakLevel > 0);
        WriteRow(
            $"{Top}/changeJob",
            RealmUpTemplateData.HasTemplate(role.Realm) ? HolyManager.GetRealmName(role.Realm, false, false, false) : "");
    }

    private void ShowDetails(bool shown)
    {
        characterAttDetail.SetActive(shown);
        // UICharacter.GoBack does nothing while this is ERT_DetailInfo, so hiding the table must
        // set it back for the back button to work again.
        UICharacter.curUItype = shown ? EReturnType.ERT_DetailInfo : EReturnType.ERT_CharaInfo;
    }

    private void WriteRow(string row, string value) => Find<Label>($"{row}/Label_value").Text = value;
}
