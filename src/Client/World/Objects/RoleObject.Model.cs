namespace Kel;

// Which body stands for the role: its own, that of its hero, or in a crowd none at all.
public partial class RoleObject
{
    protected HeroObject? hero;

    /// <summary>The settings have refused it a model.</summary>
    public bool GoesUnseen { get; private set; }

    /// <summary>The hero of the current or last hero form.</summary>
    public HeroTemplate? CurHero { get; private set; }

    public override bool IsBeHero => base.IsBeHero && hero.Exists();

    public override SceneObject? CurModel => IsBeHero ? hero!.MainModel : base.CurModel;

    public override Animator? Animator => ShownHero?.Animator ?? base.Animator;

    private HeroObject? ShownHero => IsBeHero && hero!.Animator.Exists() ? hero : null;

    /// <summary>Those of the hero, who brings a weapon of its own: the role's weapon and wings stay on the hidden body.</summary>
    public override SceneObject GetBindPos(int bindType) =>
        ShownHero is { } shown && bindType is not (BindPoints.Wing or BindPoints.Weapon)
            ? shown.GetBindPos(bindType)
            : base.GetBindPos(bindType);

    public override void SetHeroID(int heroID)
    {
        base.SetHeroID(heroID);
        if (heroID != 0)
        {
            hero = HangPart(hero, "Hero", Object);
            hero.Role = this;
            hero.HeroData = CurHero = HeroTemplateData.GetTemplate(heroID);
            HideModel(false);
        }
        else if (hero.Exists())
        {
            DropPart(ref hero);
            OnFormChanged();
        }
    }

    public override bool _PreLoadModel(string modelName)
    {
        GoesUnseen = !IsMainRole() && !ShowModelOnly && CrowdRules.Hides(this);
        if (!GoesUnseen) return base._PreLoadModel(modelName);

        OnModelLoadSuccess(null);
        return false;
    }

    public override void OnModelLoadSuccess(SceneObject? go)
    {
        base.OnModelLoadSuccess(go);
        HideModel(!go.Exists());
        if (go.Exists()) ShowHeadHpBar();
    }

    public override void HideCurModel(bool hide)
    {
        hide |= GoesUnseen;
        if (hero.Exists()) hero.HideCurModel(hide || !IsBeHero);
        base.HideCurModel(hide || IsBeHero);
    }

    public override void Destroy()
    {
        if (!GoesUnseen) CrowdRules.OnPlaceFreed();
        DropPart(ref hero);
        if (BeautyObject.Exists()) BeautyObject.DetroyObject();
        base.Destroy();
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        hero = null;
    }

    /// <summary>
    /// The rules for crowds now hide it. Loading anew drops the model; the head display then waits for the next one.
    /// </summary>
    internal void GoUnseen()
    {
        LoadModel();
        OnHudHeadLoad();
    }

    /// <summary>Another body stands for it from now on.</summary>
    internal void OnFormChanged()
    {
        bool hasFallen = HasFallen;
        HideModel(false);
        InitHudHead();
        InitStatusBase();
        if (hasFallen)
        {
            Die(null, 0);
        }
        else if (IsMainRole())
        {
            Idle();
        }
        else
        {
            // The other player may be on the way again by the time that the model has come.
            curStatusBase?.PlayIdle();
            ResumeCourse();
        }
    }
}
