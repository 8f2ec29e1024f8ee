namespace Kel.Engine;

public sealed partial class SceneObject
{
    private Vector3 _localPosition;
    private Quaternion _localRotation = Quaternion.Identity;
    private Vector3 _localScale = Vector3.One;

    // Worked out when read. Where these are stale, those of all children are too.
    private bool _stale = true;
    private bool _hasFreshChildren;
    private Matrix4x4 _world;
    private Quaternion _worldRotation;
    private Vector3 _worldScale;
    private int _worldVersion;

    public Vector3 LocalPosition
    {
        get => _localPosition;
        set
        {
            if (_localPosition == value) return;

            _localPosition = value;
            KeptIn?.ForgetMeasures();
            MarkMoved();
        }
    }

    public Quaternion LocalRotation
    {
        get => _localRotation;
        set
        {
            if (_localRotation == value) return;

            _localRotation = value;
            MarkMoved();
        }
    }

    /// <summary>Scale 0 hides the tree from drawing, hit tests and layout, and lets everything in it run on.</summary>
    public Vector3 LocalScale
    {
        get => _localScale;
        set
        {
            if (_localScale == value) return;

            bool appears = IsCollapsed(value) != IsCollapsed(_localScale);
            if (appears && !IsTemplate) Stage.StructureVersion++;
            if (appears) KeptIn?.Forget();
            else KeptIn?.ForgetMeasures();
            _localScale = value;
            MarkMoved();
        }
    }

    public Vector3 LocalEuler
    {
        get => _localRotation.ToEuler();
        set => LocalRotation = Rotations.Euler(value);
    }

    /// <summary>In the world. Under a parent at scale 0 no place can be reached, and setting it does nothing.</summary>
    public Vector3 Position
    {
        get => Parent is null ? _localPosition : WorldMatrix.Translation;
        set => LocalPosition = Parent is null ? value : Parent.TryToLocal(value) - Shift ?? _localPosition;
    }

    public Quaternion Rotation
    {
        get => Refreshed()._worldRotation;
        set => LocalRotation = Parent is null ? value : Quaternion.Conjugate(Parent.Rotation) * value;
    }

    public Vector3 Euler
    {
        get => Rotation.ToEuler();
        set => Rotation = Rotations.Euler(value);
    }

    /// <summary>The product of all scales from the top down.</summary>
    public Vector3 WorldScale => Refreshed()._worldScale;

    public Vector3 Forward => Rotation.Turn(Vector3.UnitZ);

    public Vector3 Right => Rotation.Turn(Vector3.UnitX);

    public Vector3 Up => Rotation.Turn(Vector3.UnitY);

    /// <summary>From local to world space, for row vectors.</summary>
    public ref readonly Matrix4x4 WorldMatrix => ref Refreshed()._world;

    /// <summary>Changes whenever <see cref="WorldMatrix"/> may have: keep it to learn that nothing has moved.</summary>
    public int WorldVersion => Refreshed()._worldVersion;

    /// <summary>The object's own scale hides it.</summary>
    public bool HiddenByScale => IsCollapsed(_localScale);

    /// <summary>Active, and neither it nor anything above it is at scale 0.</summary>
    public bool IsShown => ActiveInHierarchy && !IsCollapsed(WorldScale);

    /// <summary>
    /// Moves it beside its local position, unseen by the code that sets that: how it follows an edge of the screen.
    /// </summary>
    internal Vector3 Shift
    {
        get;
        set
        {
            if (field == value) return;

            field = value;
            KeptIn?.ForgetMeasures();
            MarkMoved();
        }
    }

    public Vector3 ToWorld(Vector3 localPoint) => Vector3.Transform(localPoint, WorldMatrix);

    /// <summary>The world point in this object's space; the origin at scale 0.</summary>
    public Vector3 ToLocal(Vector3 worldPoint) => TryToLocal(worldPoint) ?? default;

    /// <summary>Back to the parent's origin, unturned, at scale 1.</summary>
    public void ResetLocal()
    {
        LocalPosition = default;
        LocalRotation = Quaternion.Identity;
        LocalScale = Vector3.One;
    }

    /// <summary>Turns +z towards a point of the world, unless it stands on that point.</summary>
    public void LookAt(Vector3 point)
    {
        if (!point.IsNear(Position)) Rotation = Rotations.Looking(point - Position);
    }

    public void RotateAround(Vector3 point, Vector3 axis, float degrees)
    {
        Quaternion turn = Rotations.Around(axis, degrees);
        Position = point + turn.Turn(Position - point);
        Rotation = Quaternion.Normalize(turn * Rotation);
    }

    // One flat axis still leaves a face to see; two don't.
    private static bool IsCollapsed(Vector3 scale) =>
        scale.X == 0 ? scale.Y == 0 || scale.Z == 0 : scale.Y == 0 && scale.Z == 0;

    private Vector3? TryToLocal(Vector3 worldPoint)
    {
        if ((Parent is null ? worldPoint : Parent.TryToLocal(worldPoint)) is not { } point || HiddenByScale)
            return null;

        return Divide(Quaternion.Conjugate(_localRotation).Turn(point - _localPosition - Shift), _localScale, default);
    }

    private static Vector3 Divide(Vector3 value, Vector3 by, Vector3 otherwise) => new(
        by.X == 0 ? otherwise.X : value.X / by.X,
        by.Y == 0 ? otherwise.Y : value.Y / by.Y,
        by.Z == 0 ? otherwise.Z : value.Z / by.Z);

    private void KeepWorldUnder(SceneObject? parent)
    {
        Vector3 position = Position;
        Quaternion rotation = Rotation;
        Vector3 scale = WorldScale;
        _localPosition = parent is null ? position : parent.TryToLocal(position) ?? _localPosition;
        _localRotation = parent is null ? rotation : Quaternion.Conjugate(parent.Rotation) * rotation;

        // Passing through a hidden branch must not cost an object its own size.
        if (!IsCollapsed(scale)) _localScale = Divide(scale, parent?.WorldScale ?? Vector3.One, _localScale);
    }

    private void MarkMoved()
    {
        if (_stale) return;

        _stale = true;

        // PERF: most objects below a figure are never asked for their place in the world.
        if (!_hasFreshChildren) return;

        _hasFreshChildren = false;
        foreach (SceneObject child in _children) child.MarkMoved();
    }

    private SceneObject Refreshed()
    {
        if (_stale) Refresh();
        return this;
    }

    private void Refresh()
    {
        _worldVersion++;
        _stale = false;
        SceneObject? parent = Parent?.Refreshed();
        parent?._hasFreshChildren = true;

        // PERF: most objects are only moved against their parent, neither turned nor scaled.
        if (parent is not null && _localRotation.IsIdentity && _localScale == Vector3.One)
        {
            _world = parent._world;
            _world.Translation = Vector3.Transform(_localPosition + Shift, parent._world);
            _worldRotation = parent._worldRotation;
            _worldScale = parent._worldScale;
            return;
        }

        _world = Matrix4x4.CreateFromQuaternion(_localRotation);
        _world.X *= _localScale.X;
        _world.Y *= _localScale.Y;
        _world.Z *= _localScale.Z;
        _world.Translation = _localPosition + Shift;
        _worldRotation = _localRotation;
        _worldScale = _localScale;
        if (parent is null) return;

        _world *= parent._world;
        _worldRotation = parent._worldRotation * _worldRotation;
        _worldScale *= parent._worldScale;
    }
}
