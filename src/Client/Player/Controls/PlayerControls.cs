namespace Kel;

/// <summary>
/// Beside the player: the keys run, and a tap on the world selects what stands there, or walks there.
/// A second tap walks up to an NPC and talks to it.
/// </summary>
public sealed class PlayerControls : Component
{
    private const float TouchingDistance = 4;
    private const float TalkingDistance = 2;

    private readonly WalkMark _mark = new();
    private KeySteering KeySteps => field ??= new KeySteering(Owner);
    private Player Owner => field ??= Get<Player>()!;
    private bool _isTap;

    /// <summary>Where the stick or else the keys point, on the screen: right is x and up is z.</summary>
    public static Vector3 Steering => Joystick.GetDir == default ? Keys : Joystick.GetDir;

    private static Vector3 Keys =>
        UIManager.Instance.KeysReachWorld ? new Vector3(Input.Horizontal, 0, Input.Vertical) : default;

    public override void Update()
    {
        if (Owner.ID <= 0 || !SceneManager.Instance.IsMainScene) return;

        // Makes up for a release of the stick that came while the player couldn't be steered.
        if (Joystick.GetDir == default) Owner.OnMove(default);
        KeySteps.Step(Joystick.GetDir == default ? Keys : default);
        if (WasTapped() && !UINPCTalk.AsksAboutQuest && Camera.Main is { } camera)
            Tap(camera.ScreenPointToRay(Touch.Position));
    }

    /// <summary>
    /// Walks as near to the point as one can get, and marks that place. False while the player can't be steered.
    /// </summary>
    public bool WalkTo(Vector3 point, Action? arrived = null)
    {
        Owner.InterruptAutoFight();
        if (!Owner.CanTouchMove || !Owner.CanMoveByJoyStick) return false;

        Owner.RunByHand(point, arrived);
        if (Owner.Agent is { HasPath: true } agent) _mark.Show(agent.Destination);
        return true;
    }

    private bool WasTapped()
    {
        if (Input.WasPressed(PointerButton.Left)) _isTap = WorldPointer.PressedWorld && !Touch.IsIgnored;
        _isTap &= Touch.TotalDelta.Length() <= WorldPointer.TapSlack;
        return _isTap && Input.WasReleased(PointerButton.Left);
    }

    private void Tap(Ray ray)
    {
        if (!Physics.Raycast(ray, out RayHit ground, mask: Layers.Mask(Layers.Walk)))
            ground = ground with { Distance = float.MaxValue };

        bool hitsBody = Physics.Raycast(
            ray, out RayHit body, ground.Distance, Layers.Mask(Layers.Player, Layers.Monster));
        if (hitsBody && body.Collider.Object.GetAbove<MapObject>() is { } target) Tap(target);
        else if (ground.Distance < float.MaxValue) WalkTo(ground.Point);
    }

    private void Tap(MapObject target)
    {
        if (!target.CanBeSelect(selectObjcet: Owner))
        {
            WalkTo(target.Position);
            return;
        }

        bool isSelected = UIManager.Instance.SelectObject == target;
        UIManager.Instance.SetSelectObject(target);
        if (!TryTouch(target) && isSelected && IsWalkedUpTo(target))
        {
            Vector3 side = (Owner.Position - target.Position).Normalized();
            WalkTo(target.Position + side * TalkingDistance, () => TryTouch(target));
        }
    }

    private bool TryTouch(MapObject target)
    {
        if (!target.Exists() || Owner.Position.DistanceXZ(target.Position) > TouchingDistance) return false;

        if (IsWalkedUpTo(target))
        {
            Owner.AiTaskContainer.StopAllAI();
            Owner.Idle();
        }

        target.OnClick();
        return true;
    }

    private static bool IsWalkedUpTo(MapObject target) =>
        target is MonsterObject
        {
            MonsterType: MonsterType.NPC or MonsterType.SHOPNPC or MonsterType.GATHER or MonsterType.GRAVESTONE
                or MonsterType.WEAK,
        };
}
