/*
 * Loads a body, a weapon and wings for a wanted look, joins them into one model and turns it in
 * each frame. Show notes the wish in _look, clears the place and starts Load, which spans several
 * frames and checks _look again before it builds. Load sets Shown and the model fields together,
 * and Remove clears them together. Update chooses between the sway and the angle left by Turn, and
 * brings the pose back after ShowSkill.
 */
using System.Collections;

namespace Kel;

/// <summary>
/// The figure that stands in the login scene. It turns gently by itself until the player takes hold of it.
/// </summary>
public sealed class CreateRole : Component
{
    private const string Hand = "Bip001_Prop1";
    private const string Back = "wings";
    private const string Pose = "showstand";
    private const int FirstSkillMove = 5;
    private const float Fade = 0.12f;
    private const float ArrivalYaw = -70;
    private const float SwayDegrees = 22;
    private const float SwaySeconds = 12;
    private const float HoldSeconds = 5;
    private const float TurnStrength = 3;

    private SceneObject? _model;
    private Animator? _animator;
    private RoleLook? _look;
    private float _yaw;
    private float _swayTime;
    private float _holdLeft;
    private float _skillLeft;

    /// <summary>What stands there now; a new look takes some frames to load.</summary>
    public RoleLook? Shown { get; private set; }

    public void Show(RoleLook? look)
    {
        // LoginBackdrop may call this in each frame; without this test the load would start over
        // each time.
        if (look == _look) return;

        // The page's text changes at once, so the last figure must not stand beside it while the next one loads.
        _look = look;
        Remove();
        if (look is { } wanted) StartRoutine(Load(wanted));
    }

    public void Turn(float degrees)
    {
        _yaw += degrees;
        _holdLeft = HoldSeconds;
    }

    /// <param name="button">From 0.</param>
    public void ShowSkill(int button)
    {
        string move = $"attack{FirstSkillMove + button}";
        if (!_animator.Exists() || !_animator.HasState(move)) return;

        _animator.CrossFade(move, Fade);
        // A move of 2 seconds leaves 1.76, so the pose begins to fade in before the move has
        // ended.
        _skillLeft = _animator.LengthOf(move) * (1 - Fade);
    }

    public override void Update()
    {
        float seconds = Time.DeltaTime;
        if (_skillLeft > 0 && (_skillLeft -= seconds) <= 0) _animator?.CrossFade(Pose, Fade);
        if ((_holdLeft -= seconds) <= 0)
        {
            _swayTime += seconds;
            float sway = SwayDegrees * MathF.Sin(_swayTime / SwaySeconds * MathF.Tau);
            // The remainder picks the shorter way round: from 350 to 0 degrees it is 10 forward,
            // not 350 back. The exponential keeps the pace the same at any frame rate.
            _yaw += MathF.IEEERemainder(sway - _yaw, 360) * (1 - MathF.Exp(-TurnStrength * seconds));
        }

        _model?.LocalRotation = Rotations.Yaw(_yaw);
    }

    private static IEnumerator Fetch(int modelId, Action<SceneObject?> loaded)
    {
        // An id without a row ends the routine without calling back, so the caller's part stays
        // null.
        if (ModelTemplateData.FindTemplate(modelId) is { } row)
            yield return AssetLoader.LoadAssetAsync(row.Name, loaded);
    }

    private IEnumerator Load(RoleLook look)
    {
        CreateTemplate? job = CreateTemplateData.FindTemplate(look.Job);
        SceneObject? body = null, weapon = null, wings = null;
        yield return Fetch(look.ModelId, loaded => body = loaded);
        yield return Fetch(look.WeaponModelId != 0 ? look.WeaponModelId : job?.q_weapon ?? 0, loaded => weapon = loaded);
        yield return Fetch(look.WingModelId, loaded => wings = loaded);
        // Another look may have been wanted meanwhile. After A, B and A again, two loads of A can
        // be under way; the first to finish builds the figure, and the second stops here.
        if (look != _look || look == Shown) yield break;

        Remove();
        _model = (body ?? ModelImporter.StandIn($"model {look.ModelId}")).Clone(Object);
        if (_model.FindBelow(Hand) is { } hand) weapon?.Clone(hand);
        if (_model.FindBelow(Back) is { } back) wings?.Clone(back);
        _model.Layer = Layers.Player;
        _animator = _model.Get<Animator>();

        string flourish = (look.Sex == Sexes.Male ? job?.q_AnimatorMale : job?.q_AnimatorFemale) ?? Pose;
        if (_animator?.HasState(flourish) == true) _animator.Play(flourish);
        Shown = look;
        // The figure arrives turned by 70 degrees and, as nothing holds it, swings towards the
        // sway at once.
        _yaw = ArrivalYaw;
        _swayTime = 0;
        _holdLeft = 0;
        DelegateManager.OnCreatedRoleModel?.Invoke(this);
    }

    private void Remove()
    {
        _model?.DestroyNow();
        _model = null;
        _animator = null;
        Shown = null;
        _skillLeft = 0;
    }
}
