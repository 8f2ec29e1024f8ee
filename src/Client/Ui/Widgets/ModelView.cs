using com.proto;

namespace Kel;

/// <summary>
/// Shows one model under its widget, which dragging turns. The last request wins, and what is shown goes back to its
/// pool when the view is switched off: ask again on opening.
/// </summary>
public sealed class ModelView : Component
{
    /// <summary>Turned a little aside, so that a long weapon stays within the view.</summary>
    private const float FigureYaw = 150;

    /// <summary>
    /// For several side by side: the view's figure is its own, and not the one that windows share. All of a window take the
    /// smallest one's scale, or it would look like a child.
    /// </summary>
    public bool ownFigure;

    /// <summary>The figure may reach beyond the view, which shows it from near by.</summary>
    public bool overflows;

    private int _request;
    private string _wanted = "";
    private RoleObject? _figure;
    private readonly FigureFit _fit = new();
    private Vector3 _feet;
    private float _scale = 1;

    /// <summary>At which the view would hold it, if it stood there alone.</summary>
    private float _fitting;

    /// <summary>Null until it has arrived.</summary>
    public SceneObject? Model { get => field.Exists() ? field : null; private set; }

    /// <summary>Null also while another window has taken the figure that all share.</summary>
    public RoleObject? Figure => _figure.Exists() && _figure.Object.Parent == Pivot ? _figure : null;

    /// <summary>What the model hangs under.</summary>
    private SceneObject Pivot =>
        field ??= Object.Find("ModelPos") ?? new SceneObject("ModelPos", Object) { Layer = Layers.UI };

    /// <summary>Asking for the model that is shown or on its way changes nothing.</summary>
    /// <param name="place">The view's entry in the table of model sizes.</param>
    public void Show(string modelName, EModelUIType place, string action = "stand", Action<SceneObject>? shown = null)
    {
        if (modelName == _wanted) return;

        Clear();
        _wanted = modelName;
        int request = _request;
        ModelManager.Instance.CreateModel(modelName, model =>
        {
            if (IsDestroyed || request != _request)
            {
                model.BackPool();
                return;
            }

            Pivot.ResetLocal();
            Helper.Instance.SetModelSizePos(Pivot, modelName, place);
            _fitting = Pivot.LocalScale.X;
            Model = model;
            Hang(model);
            model.SetActive(true);
            UIManager.Instance.UIRoleAction(model, action);
            AlignRow();
            shown?.Invoke(model);
        }, activate: false);
    }

    /// <summary>Shows a player on foot and in its own shape, whole.</summary>
    /// <param name="feet">From the widget's origin.</param>
    /// <param name="scale">Units to the metre; fewer where the figure wears more than the view holds.</param>
    public void ShowRole(PlayerAttribute record, Vector3 feet, float scale, Action<RoleObject>? shown = null)
    {
        Clear();
        PlayerAttribute looks = Helper.DeepCopy(record);
        looks.horseID = 0;
        looks.battleHeroId = 0;
        looks.husongtask = 0;
        looks.fashion = record.fashion;

        // Buffs and treasure would come to life in the world, beside the real player.
        looks.buffs.Clear();
        looks.artifactWear.RemoveAll(static worn => worn.type == WornPlace.Treasure);

        _feet = feet;
        _scale = scale;
        _fitting = scale;
        Pivot.LocalPosition = feet;
        Pivot.LocalScale = new Vector3(scale);
        Pivot.LocalRotation = Rotations.Yaw(FigureYaw);
        if (ownFigure) UIManager.Instance.ShowUIPlayerForTeam<RoleObject>(looks, Take);
        else UIManager.Instance.ShowUIPlayer<RoleObject>(looks, Take);

        void Take(RoleObject figure)
        {
            if (ownFigure) UIManager.Instance.uiObjects.Remove(looks.id);
            Hang((_figure = figure).Object);
            shown?.Invoke(figure);
        }
    }

    public void Clear()
    {
        _request++;
        _wanted = "";
        Model?.BackPool();
        if (ownFigure) Figure?.Destroy();
        else Figure?.Object.SetActive(false);
        Model = null;
        _figure = null;
    }

    public override void OnDisable() => Clear();

    public override void LateUpdate()
    {
        if (Figure is not { } figure || !_fit.HasChanged(figure.Object) || Object.Get<Area>() is not { } view) return;

        // Nor is there anything to fit in a view without a size of its own.
        if (overflows || view.Size.X <= 1) return;

        _fitting = _fit.ScaleIn(Pivot, view.Bounds, _feet, _scale);
        AlignRow();
    }

    private void AlignRow()
    {
        using var views = Scratch<ModelView>.Rent();
        if (ownFigure && Object.GetAbove<Window>() is { } window) window.Object.GetAllBelow(views.Items);
        else views.Items.Add(this);
        views.Items.RemoveAll(view => view.ownFigure != ownFigure || (view.Model is null && view.Figure is null));

        float scale = views.Items.Min(static view => view._fitting);
        foreach (ModelView view in views.Items) view.TakeScale(scale);
    }

    private void TakeScale(float scale)
    {
        Pivot.LocalScale = new Vector3(scale);
        if (Figure is not null && Object.Get<Area>() is { } view) Pivot.LocalPosition = _fit.FeetIn(view.Bounds, _feet, scale);
    }

    private void Hang(SceneObject model)
    {
        Pivot.Layer = Layers.UI;
        model.SetParentWithLayer(Pivot);
        model.SetLayerRecursively(Layers.UI);
        Object.GetOrAdd<DragRotate>().Target = Pivot;
    }
}
