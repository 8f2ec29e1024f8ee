namespace Kel;

/// <summary>
/// The map's pairs of jump points. Some are always there; a quest or a dungeon switches the others on.
/// </summary>
public sealed partial class TriggerTransmitManager : MonoSingleton<TriggerTransmitManager>
{
    private const string RootAsset = "AutoJumpRoot";

    private readonly Dictionary<int, SceneObject> TriggerTransmitDic = [];

    /// <summary>The jump points that were asked for before they existed, which may be on a map still to come.</summary>
    private readonly List<int> ReadyToShowList = [];

    // Tells a pair that arrives late that its map is gone.
    private int _clearings;

    public override void Clear()
    {
        ClearTriggerTransmitDic();
        ReadyToShowList.Clear();
    }

    public override void Update() => DealReadyToShowList();

    public void CreateTriggerTransmitsInScene(int mapId) =>
        TriggerTransmitTemplateData.GetTriggerTransmits(mapId)?.ForEach(row => CreateTriggerTransmit(row.q_id));

    public void CreateTriggerTransmit(int id)
    {
        if (IsInTriggerTransmitDic(id)) return;

        int askedAt = _clearings;
        AssetLoader.LoadAsset<SceneObject>(RootAsset, template =>
        {
            if (template is null || askedAt != _clearings || IsInTriggerTransmitDic(id)) return;

            SceneObject root = template.Clone(PoolManager.Instance.RootObject);
            root.Find("StartCube")?.Get<AutoJumpStart>()?.Init(id, isTarget: false);
            root.Find("EndCube")?.Get<AutoJumpStart>()?.Init(id, isTarget: true);
            AddTrigerTransmit(id, root);
        });
    }

    public void AddTrigerTransmit(int id, SceneObject root)
    {
        if (!TriggerTransmitDic.TryAdd(id, root)) root.Destroy();
    }

    public bool IsInTriggerTransmitDic(int id) => TriggerTransmitDic.ContainsKey(id);

    public bool SetTriggerTransmitActive(int id, bool active)
    {
        if (!TriggerTransmitDic.TryGetValue(id, out SceneObject? root)) return false;

        root.SetActive(active);
        return true;
    }

    public bool ShowTriggerTransmit(int id) => SetTriggerTransmitActive(id, true);

    public void HideAllNotDefaultDispaly()
    {
        foreach ((int id, SceneObject root) in TriggerTransmitDic)
        {
            if (TriggerTransmitTemplateData.FindTemplate(id) is not { q_default_display: 1 }) root.SetActive(false);
        }
    }

    /// <param name="switches">The ids to show beside those that are always there, parted by commas.</param>
    public void ShowTTsByMessage(string? switches)
    {
        HideAllNotDefaultDispaly();
        foreach (string part in (switches ?? "").Split(','))
        {
            if (int.TryParse(part, out int id) && !ShowTriggerTransmit(id)) ReadyToShowList.Add(id);
        }
    }

    public void ClearTriggerTransmitDic()
    {
        foreach (SceneObject root in TriggerTransmitDic.Values.Where(root => root.Exists())) root.Destroy();
        TriggerTransmitDic.Clear();
        _clearings++;
    }

    private void DealReadyToShowList()
    {
        for (int i = ReadyToShowList.Count - 1; i >= 0; i--)
        {
            if (ShowTriggerTransmit(ReadyToShowList[i])) ReadyToShowList.RemoveAt(i);
        }
    }
}
