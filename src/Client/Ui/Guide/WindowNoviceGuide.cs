namespace Kel;

/// <summary>Plays the steps of the guides. A step whose target doesn't turn up ends its guide, so that nobody is ever stuck.</summary>
public sealed class WindowNoviceGuide : WindowSingleton<WindowNoviceGuide>
{
    private const string Anywhere = "clickbg";
    private const float SearchSeconds = 3;
    private const float UsualPlaceSize = 2;

    private readonly Queue<int> _groups = [];
    private readonly List<int> _postponed = [];
    private readonly Queue<NoviceGuideGroupTemplate> _steps = [];
    private readonly List<Effect> _effects = [];
    private UINoviceGuideListener? _listener;
    private NoviceGuideCollider? _place;
    private float _searched;
    private bool _isLost;

    internal GuideFace Face => field ??= Find<GuideFace>("Face");

    public NoviceGuideGroupTemplate? Step { get; private set; }

    /// <summary>The last step whose target never turned up.</summary>
    public NoviceGuideGroupTemplate? MissedStep { get; private set; }

    public override void OnDisable()
    {
        _groups.Clear();
        _postponed.Clear();
        if (Step is not null) GuideOver();
    }

    /// <summary>Puts the guides aside, so that the player can fight.</summary>
    public void Postpone()
    {
        if (Step is null) return;

        _postponed.Add(Step.GroupId);
        _postponed.AddRange(_groups);
        _groups.Clear();
        GuideOver();
    }

    /// <summary>Plays what was put aside, each from its beginning.</summary>
    public void Resume()
    {
        int[] groups = [.. _postponed];
        _postponed.Clear();
        Array.ForEach(groups, OnTriggered);
    }

    public override void Update()
    {
        if (Step is not { } step) return;
        if (_isLost) TakeDown();

        // The place to walk to has gone with its map.
        if (Face.Step is { NeedMoveTarget: true } && !_place.Exists())
        {
            GuideOver();
            return;
        }

        bool mustWait = !Object.IsShown || Attention.IsTakenFrom(Urgency.Guide) || UIManager.Instance.isActiveWindow(UI_ID_ENUM.UIWaitServer);
        Face.SetActiveScale(!mustWait && Face.Step is not null);
        if (mustWait || Face.Step is not null) return;

        // Whoever has opened a window may stay there for long. Meanwhile the guide holds up nothing.
        bool isBehindWindow = !TryShow(step) && IsBehindWindow(step);
        HoldPlayer(!isBehindWindow);
        if (isBehindWindow || Face.Step is not null) return;

        _searched += Time.UnscaledDeltaTime;
        if (_searched < SearchSeconds) return;

        Log.Warning($"Step {step.Step} of guide {step.GroupId} can't reach '{step.OperatingTarget}'");
        MissedStep = step;
        GuideOver();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == Anywhere) NextStep();
        else GuideOver();
    }

    /// <summary>
    /// A key that its target answers to does what the guide asks, before it skips anything. While the guide waits, the keys are meant
    /// for what it waits for.
    /// </summary>
    public override bool OnKey(Key key) =>
        Face.Object.IsShown
            && ((_listener.Exists() && HitArea.ClickByKey(_listener.Object, key)) || base.OnKey(key) || Face.Blocks);

    /// <summary>A window needn't wait for a guide that points into it.</summary>
    public override bool HasAttentionFrom(SceneObject? asking) => NoviceGuideManager.Instance.IsOnGuiding && !PointsInto(asking);

    public bool PointsInto(SceneObject? window) => Step is { OperatingTarget: not ("" or Anywhere) and var path }
        && (window?.Find(path) ?? window?.FindBelow(path, static (start, path) => start.Find(path) is not null)) is not null;

    /// <summary>Starts these steps, in place of any that are left.</summary>
    public void Play(IEnumerable<NoviceGuideGroupTemplate> steps)
    {
        _steps.Clear();
        foreach (NoviceGuideGroupTemplate step in steps) _steps.Enqueue(step);
        HoldPlayer(true);
        NextStep();
    }

    public void GuideOver()
    {
        TakeDown();
        _steps.Clear();
        Step = null;
        HoldPlayer(false);
        DelegateManager.OnNoviceGuideOver?.Invoke();
        if (_groups.TryDequeue(out int next)) OnTriggered(next);
    }

    /// <summary>A path from the interface's root, or from any object below it.</summary>
    private static SceneObject? FindTarget(string path) => UIManager.Instance.GetUIRoot()
        .FindBelow(path, static (start, path) => start.Find(path) is { IsShown: true })?.Find(path);

    /// <summary>The target is on the main screen, and the player has opened a window just as the guide began.</summary>
    private static bool IsBehindWindow(NoviceGuideGroupTemplate step) =>
        UIManager.Instance.IsMainScreenBehind && FindTarget(step.OperatingTarget)?.IsWithin(WindowMain.Instance!.Object) == true;

    private static void HoldPlayer(bool holds)
    {
        if (NoviceGuideManager.Instance.IsOnGuiding == holds) return;

        NoviceGuideManager.Instance.IsOnGuiding = holds;
        Player.MainPlayer.PauseAI(holds);
    }

    private static Vector3 Or(string point, float usual) => point == "" ? new Vector3(usual) : point.ParseVector3();

    [Hears(nameof(DelegateManager.OnTriggerNoviceGuide))]
    private void OnTriggered(int group)
    {
        if (Step is not null)
        {
            if (Step.GroupId != group && !_groups.Contains(group)) _groups.Enqueue(group);
            return;
        }

        Play(NoviceGuideTemplateData.GetNoviceGuideGroupItemList(group));
    }

    [Hears(nameof(DelegateManager.OnNoviceGuideTargetObjectUnreachable))]
    private void OnTargetLost() => _isLost = true;

    [Hears(nameof(DelegateManager.OnNoviceGuideListenner))]
    [Hears(nameof(DelegateManager.OnNoviceGuideCollider))]
    private void NextStep()
    {
        TakeDown();
        if (_steps.TryDequeue(out NoviceGuideGroupTemplate? step)) Step = step;
        else GuideOver();
    }

    private bool TryShow(NoviceGuideGroupTemplate step)
    {
        Widget? target = null;
        if (step.OperatingTarget is not ("" or Anywhere))
        {
            target = FindTarget(step.OperatingTarget)?.Get<Widget>();
            if (target is null) return false;

            target.Object.GetAbove<ScrollArea>()?.ScrollIntoView(target.Object);
            if (Touch.HitTest(target.WorldBounds.Centre + Screen.DesignSize / 2) != target.Object) return false;

            // Of a step with a place to walk to, the target is only the means.
            if (!step.NeedMoveTarget)
            {
                _listener = target.Object.Add<UINoviceGuideListener>(listener => listener.Operation = (GuideOperation)step.OperatingType);
            }
        }

        Face.Draw(step, target);
        Newcomers.Add(Object, isUnasked: true);
        if (step.Voice != "") SoundManager.Instance.Play2DSound(step.Voice);
        if (target is not null) MarkTarget(step);
        if (step.NeedMoveTarget) MarkPlace(step);
        return true;
    }

    private void MarkTarget(NoviceGuideGroupTemplate step)
    {
        foreach (int effect in (int[])[step.EffectId, step.EffecttwoId])
        {
            if (effect == 0) continue;

            UIManager.Instance.PlayUIEffect(
                effect, Face.Mark, null, step.EffectOffset.ParseVector3(), Or(step.EffectScale, 1), autoDestroy: false,
                rotate: step.EffectRotation.ParseVector3(), loadFinish: loaded => Keep(loaded, step), ignoreQualitySetting: true);
        }
    }

    private void MarkPlace(NoviceGuideGroupTemplate step)
    {
        _place = new SceneObject("GuidePlace") { Position = step.MoveTargetPos.ParseVector3() }.Add<NoviceGuideCollider>();
        _place.Size = Or(step.MoveTargetColliderScale, UsualPlaceSize);
        if (step.MoveTargetEffect == 0) return;

        UIManager.Instance.PlayUIEffect(
            step.MoveTargetEffect, _place.Object, null, default, Or(step.MoveTargetEffectScale, 1), autoDestroy: false,
            loadFinish: loaded => Keep(loaded, step), ignoreQualitySetting: true);
    }

    private void Keep(Effect effect, NoviceGuideGroupTemplate step)
    {
        if (Face.Step == step) _effects.Add(effect);
        else effect.Destroy();
    }

    private void TakeDown()
    {
        foreach (Effect effect in _effects) effect.Destroy();
        _effects.Clear();
        if (_listener.Exists()) _listener.DestroyNow();
        if (_place.Exists()) _place.Object.DestroyNow();
        Face.Clear();
        _listener = null;
        _place = null;
        _searched = 0;
        _isLost = false;
    }
}
