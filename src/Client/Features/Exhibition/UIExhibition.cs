/*
 * Presents a newly obtained weapon, fashion, hero or mount with its title, name, model and sounds.
 * Open stores the kind and id, and UpdateUI picks the panel method for that kind. Each panel
 * method looks up its row, has Begin wipe what the last opening left, and then fills the labels
 * and calls ShowModel. The window can be opened again while it shows something, so whatever one
 * kind switches on must be reset for the next.
 */
namespace Kel;

/// <summary>
/// Each text is formatted with the number owned first and the name second, as Write passes them.
/// </summary>
internal enum ExhibitionText
{
    Fashion = 700804,
    Hero = 740049,
    Weapon = 740647,
    Wing = 741548,
    ArtifactWeapon = 741549,
    Treasure = 741550,
}

/// <summary>Celebrates what the player has just obtained. The last opening wins.</summary>
public sealed class UIExhibition : Window
{
    /// <summary>
    /// Effect ids for PlayUIEffect.
    /// </summary>
    private const int WeaponEffect = 5505;
    private const int HeroEffect = 3022;

    // For models that the table of sizes doesn't place.
    private static readonly Placement Small = new(new Vector3(0, -40, 0), 180, 360);
    private static readonly Placement Person = new(new Vector3(0, -190, 0), 180, 222);
    private static readonly Placement Beast = new(new Vector3(0, -190, 0), 135, 140);

    private EEXhibitionType curType;
    /// <summary>
    /// Which table this id belongs to depends on curType: goods for a weapon, artifacts for a
    /// fashion, heroes or mounts.
    /// </summary>
    private int showID;
    private Label lab_show => field ??= Find<Label>("Label_show");
    private Label lab_name => field ??= Find<Label>("Label_name");
    private ModelView tra_model => field ??= Find<ModelView>("Panel_model");
    private Sprite obj_quality => field ??= Find<Sprite>("Panel_quality/Sprite_quality");
    private Sprite sdiSprite => field ??= Find<Sprite>("Panel_bg/sdiSprite");
    private Sprite titleSprite => field ??= Find<Sprite>("Panel_bg/titleSprite");
    private SceneObject TextEffect => field ??= Find("TextEffect");
    /// <summary>
    /// Looked up at each opening but read only for weapons. For other kinds the id belongs to
    /// another table, so the result means nothing there.
    /// </summary>
    private GoodsTemplate? goods;

    /// <summary>
    /// Yaw is in the unit that Rotations.Yaw takes, and Scale applies to all three axes. Being a
    /// record, it can be copied with one change: wings use Small's position and yaw with a scale of
    /// 200 instead of 360.
    /// </summary>
    private readonly record struct Placement(Vector3 Position, float Yaw, float Scale);

    public override bool Init()
    {
        Find("Label_time").SetActive(false);
        SoundManager.Instance.Play2DSound(GlobalConfigTemplateData.GetStr("compoundsound"));
        return base.Init();
    }

    /// <param name="args">The kind, and the id of its row.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        // The kind must be passed as the enum itself. A boxed plain int doesn't match the pattern.
        if (args is [EEXhibitionType type, int id, ..])
        {
            curType = type;
            showID = id;
        }
        else Log.Error("The showcase needs a kind and an id");

        goods = GoodsTemplateData.FindTemplate(showID);
        UpdateUI();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name != "Button_close") return;

        Close();
        SoundManager.Instance.Play2DSound("ui_huanhua");
    }

    private void UpdateUI()
    {
        // Only the hero panel turns these two on, so they are turned off first for the other
        // kinds.
        sdiSprite.SetActiveScale(false);
        obj_quality.SetActiveScale(false);
        switch (curType)
        {
            case EEXhibitionType.EET_Weapon: ShowWeaponPanel(); break;
            case EEXhibitionType.EET_Fashion: ShowFashionPanel(); break;
            case EEXhibitionType.EET_Hero: ShowHeroPanel(); break;
            case EEXhibitionType.EET_Mount: ShowMountPanel(); break;
        }

        // Must follow the panel method, which chooses the title picture that is fitted here.
        titleSprite.FitToPicture();
    }

    private void ShowWeaponPanel()
    {
        // Comes before the null check, so an unknown weapon leaves an empty panel and not the
        // previous item.
        Begin("fabaohuode");
        if (goods is null) return;

        Write(goods.DisplayName, ExhibitionText.Weapon, MagicWeaponManager.Instance.GetAllItem().Count);
        ShowModel(ModelTemplateData.GetModelName(goods.c_artModelid), Small);
        UIManager.Instance.PlayUIEffect(WeaponEffect, Object, lab_name, new Vector3(0, 100, 0));
    }

    private void ShowFashionPanel()
    {
        Begin("waiguanhuode");
        // A fashion without a row closes the window, whereas an unknown weapon or hero leaves it
        // open with just its title.
        if (ArtifactTemplateData.GetTemplate(showID) is not { } row)
        {
            Close();
            return;
        }

        (ExhibitionText text, Placement place) = row.q_type switch
        {
            1 => (ExhibitionText.Wing, Small with { Scale = 200 }),
            2 => (ExhibitionText.ArtifactWeapon, Small with { Scale = 200 }),
            3 => (ExhibitionText.Treasure, Small),
            _ => (ExhibitionText.Fashion, Person),
        };
        // The name and model of one fashion differ by the player's job, and the model by gender
        // too.
        Player player = Player.MainPlayer;

        Write(LanguageTemplateData.GetString(row.GetNameID(player.Job)), text, UIArtifact.GetArtifactCount());
        ShowModel(ModelTemplateData.GetModelName(row.GetModleID(player.Job, player.Gender)), place);
    }

    private void ShowHeroPanel()
    {
        SoundManager.Instance.Play2DSound("ui_renwu");
        sdiSprite.SetActiveScale(true);
        Begin("shenjianghuode");
        // The quality picture is turned on only past this point, so it stays hidden for an unknown
        // hero.
        if (HeroTemplateData.GetTemplate(showID) is not { } hero) return;

        if (hero.q_voice != "") SoundManager.Instance.Play2DSound(hero.q_voice);

        Write(LanguageTemplateData.GetString(hero.q_name__), ExhibitionText.Hero, HeroTemplateData.GetCanBattleHeroList());
        // A hero plays the action from its own row, where the other kinds use "stand".
        ShowModel(ModelTemplateData.GetModelName(hero.q_featureid), Person, hero.q_action);
        UIManager.Instance.PlayUIEffect(HeroEffect, TextEffect, lab_show, new Vector3(0, 0, -1000));
        obj_quality.SetActiveScale(true);
        obj_quality.ShowFitted(Helper.Instance.GetHeroQualitySprite(hero.q_quality));
    }

    private void ShowMountPanel()
    {
        // Looked up before Begin, so nothing is redrawn for a mount without a row before the
        // window closes.
        if (MountTemplateData.GetTemplate(showID) is not { } mount)
        {
            Close();
            return;
        }

        Begin("zuoqihuode");
        // A mount shows no count, so lab_show keeps the empty text from Begin.
        lab_name.Text = mount.MountName;
        ShowModel(mount.q_model, Beast);
    }

    /// <summary>
    /// Clears the model as well as the texts, because ShowModel may return without putting a new
    /// one in its place.
    /// </summary>
    private void Begin(string title)
    {
        titleSprite.SpriteName = title;
        lab_name.Text = "";
        lab_show.Text = "";
        tra_model.Clear();
    }

    private void Write(string name, ExhibitionText text, int count)
    {
        lab_name.Text = name;
        lab_show.Text = text.Format(count, name);
    }

    /// <summary>
    /// The usual placement is a fallback, for models without an exhibition entry in the size table.
    /// </summary>
    private void ShowModel(string? name, Placement usual, string action = "stand")
    {
        if (string.IsNullOrEmpty(name)) return;

        // The placement is applied in the callback because it needs the model object, which is
        // handed over there.
        tra_model.Show(name, EModelUIType.EMUIT_Exhibition, action, model =>
        {
            // Only an entry for the exhibition counts. A model that is sized for other windows
            // alone still gets the usual placement.
            if (UIModelSizeTemplateData.FindTemplate(name)?.ModelSizePosCache.ContainsKey(EModelUIType.EMUIT_Exhibition) == true) return;

            // The parent is moved, turned and scaled, and the model's own transform is left alone.
            SceneObject pivot = model.Parent!;
            pivot.LocalPosition = usual.Position;
            pivot.LocalRotation = Rotations.Yaw(usual.Yaw);
            pivot.LocalScale = new Vector3(usual.Scale);
        });
    }
}
