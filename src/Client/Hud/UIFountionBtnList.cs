namespace Kel;

/// <summary>The main menu: a button for each feature's window.</summary>
public sealed class UIFountionBtnList : MainPart
{
    private const int FirstForgeSlot = 301;
    private const int ArtifactPage = 1;
    private const int FashionPage = 4;
    private const float Margin = 8;

    private static readonly FeatureButtons Buttons = new FeatureButtons()
        .Runs("Btn_RoleInfo", () => Windows.OpenCharacterUI(Player.MainPlayer, ECharaType.ECT_CHARACTER))
        .Runs("Btn_BackPack", () => Windows.OpenCharacterUI(Player.MainPlayer, ECharaType.ECT_BACKPACKAGE))
        .Runs("Btn_Zuoqi", () => Windows.OpenMountUI(MountUIType.ADVANCE))
        .Runs("Btn_Duanzao", () => Windows.OpenForgeUI(EForgeType.EFT_STRENGTHEN, FirstForgeSlot))
        .Runs("Btn_Fuben", () => Windows.OpenDungeonMainUI(DungeonListType.HERO))
        .Runs("Btn_munekado", () => Windows.OpenClansmanUI(ClansmanUIType.NULL))
        .Runs("Btn_Rune", () => Windows.OpenRuneUI(RuneUiType.INLAY))
        .Runs("Btn_XianYuan", () => Windows.OpenFoodOfLoveUI(FoodOfLoveUiType.INFO))
        .Runs("Btn_Colse", () => Windows.OpenMainWindow())
        .Opens("Btn_Artifact", UI_ID_ENUM.UI_Artifact, ArtifactPage, EArtifactUIType.EAUT_Artifact)
        .Opens("Btn_Fashion", UI_ID_ENUM.UI_Artifact, FashionPage, EArtifactUIType.EAUT_Fashion)
        .Opens("Btn_Xianmeng", UI_ID_ENUM.UIQuest)
        .Runs("Btn_Xianfa", () => UserSkillManager.Instance.OpenUI(""))
        .Runs("Btn_Lianhun", () => Windows.OpenHeroUI(HeroTotalType.AllBt, 0))
        .Opens("Btn_SysSetting", UI_ID_ENUM.UI_SystemSet)
        .Opens("Btn_Mail", UI_ID_ENUM.UIMail)
        .Opens("Btn_UIGuild", UI_ID_ENUM.UITrade)
        .Opens("Btn_Xiangongfang", UI_ID_ENUM.UI_Incinerator)
        .Opens("Btn_PaiHangBang", UI_ID_ENUM.UI_Rank)
        .Opens("Btn_JinJie", UI_ID_ENUM.UIHoly)
        .Opens("Btn_Ach", UI_ID_ENUM.UI_Achievement)
        .Opens("Btn_friend", UI_ID_ENUM.UI_Social)
        .Opens("Btn_Zhenying", UI_ID_ENUM.UIJoinFaction)
        .Opens("Btn_Fabao", UI_ID_ENUM.UI_Weapon)
        .Opens("Btn_Chaper", UI_ID_ENUM.UIChapter)
        .Opens("Btn_Camp", UI_ID_ENUM.UIFaction)
        .Opens("Btn_Compose", UI_ID_ENUM.UI_Compose);

    private static readonly Vector3 posh = new(0, 583, 0);
    private static readonly Vector3 posl = new(0, -401, 0);

    private GridLayout btnGrid => field ??= Find<GridLayout>("mainMenu/Panel/BtnGrid");
    private Sprite Plate => field ??= Find<Sprite>("mainMenu");

    private static UIManager Windows => UIManager.Instance;

    public override bool Init()
    {
        Object.SetActive(false);
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        FitPlate();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        Close();
        Buttons.Click(name);
    }

    /// <param name="t">1 lets it slide down from above, any other up from below.</param>
    public void SetTweenPos(int t)
    {
        TweenPosition tweenpos = Get<TweenPosition>()!;
        (tweenpos.From, tweenpos.To) = t == 1 ? (posh, posl) : (posl, posh);
        Object.LocalPosition = tweenpos.From;
    }

    public void HideUIByTweenEnd() => Object.SetActive(!Object.IsActiveSelf());

    /// <summary>Lets the plate grow from its corner to hold the buttons that are there.</summary>
    public void FitPlate()
    {
        if (!Object.ActiveSelf) return;

        btnGrid.Arrange();
        Vector2 room = btnGrid.Room.Size;
        Plate.Size = room + new Vector2(2 * Margin);
        btnGrid.Object.Position = Plate.Object.ToWorld(new Vector3(-room.X - Margin, room.Y + Margin / 2 + Margin, 0));
    }
}
