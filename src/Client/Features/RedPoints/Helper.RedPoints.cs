namespace Kel;

// The dot that says there is something to do behind a button.
public sealed partial class Helper
{
    private const string RedPointTemplate = "redPoint";

    // Where each dot that is still loading belongs. Hiding one meanwhile takes it off the list.
    private readonly Dictionary<SceneObject, Vector3> _redPointsOnTheirWay = [];

    /// <param name="pos">The dot's local position.</param>
    public void SetRedPointShow(SceneObject? trans, Vector3 pos, bool show = true)
    {
        if (!trans.Exists()) return;

        if (trans.Find(RedPointTemplate) is { } dot)
        {
            dot.SetActive(show);
            dot.LocalPosition = pos;
        }
        else if (show) RequestRedPoint(trans, pos);
        else _redPointsOnTheirWay.Remove(trans);
    }

    public void SetRedPointShow(SceneObject? trans, float x, float y, float z, bool show = true) =>
        SetRedPointShow(trans, new Vector3(x, y, z), show);

    /// <summary>Whether the server has flagged this button, and its function is unlocked.</summary>
    public bool RedPointAvailable(string btnName) => RedPointTemplateData.FindTemplate(btnName) is { } row
        && GameObjectManager.Instance.redPointDataCache.GetValueOrDefault(row.serBtnId)
        && DataManager.Instance.FunctionCanUse(row.functionId);

    private void RequestRedPoint(SceneObject marked, Vector3 position)
    {
        _redPointsOnTheirWay[marked] = position;
        ModelManager.Instance.CreatePrefab(RedPointTemplate, dot =>
        {
            if (!_redPointsOnTheirWay.Remove(marked, out Vector3 latest) || !marked.Exists())
            {
                dot.BackPool();
                return;
            }

            // As the last child it is drawn over the object, unless some part of that is lifted.
            int highest = 0;
            foreach (SceneObject part in marked.Children) highest = Math.Max(highest, part.Get<Widget>()?.Depth ?? 0);
            dot.Find("icon")?.Get<Widget>()?.Depth = highest;
            dot.SetActive(true);
            dot.SetParentWithLayer(marked);
            dot.LocalPosition = latest;
        });
    }
}
