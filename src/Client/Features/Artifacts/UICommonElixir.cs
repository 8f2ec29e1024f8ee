using com.proto;

namespace Kel;

/// <summary>The elixirs of one kind of artifact, each of which adds attributes for good, up to a limit.</summary>
public sealed class UICommonElixir : Window
{
    private const int TakeElixir = 3;

    private readonly Dictionary<int, ArtifactDrugs> artifactDrugsDic = [];

    private GridLayout grid => field ??= Find<GridLayout>("SoulList/List/Grid");
    private SceneObject soulItem => field ??= Find("SoulList/List/SoulItem");
    private int type;

    protected override bool HearsWhileOpen => true;

    public override bool Init()
    {
        soulItem.SetActiveScale(false);
        return base.Init();
    }

    /// <param name="args">The kind.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        if (args is [int kind, ..]) type = kind;

        // Until the answer comes, no row of another kind or character can be pressed.
        artifactDrugsDic.Clear();
        Helper.Instance.ClearGridChild(grid.Object);
        grid.ScrollToStart();
        new ReqArtifactDrugsMessage { artType = type, artId = UIArtifact.MainIdOf(type) }.Send();
    }

    [MessageHandler]
    public void ResArtifactDrugsMessage(ResArtifactDrugsMessage msg)
    {
        artifactDrugsDic.Clear();
        foreach (ArtifactDrugs record in msg.artifactDrugs) artifactDrugsDic[record.id] = record;
        ReFreshSoulList();
    }

    // The rows show the answer by themselves, but are drawn again from the records whenever the bag changes.
    [Hears(nameof(DelegateManager.ArtifactMetaOperAction))]
    private void OnTaken(ResArtifactMetaOperMessage msg)
    {
        if (msg.artifactDrugs is { } record) artifactDrugsDic[record.id] = record;
    }

    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    private void OnBagChanged()
    {
        if (artifactDrugsDic.Count > 0) ReFreshSoulList();
    }

    public void ReFreshSoulList()
    {
        int[] elixirs = [.. ArtifactdrugsTemplateData.templateData.GetValueOrDefault(type)?.Keys ?? Enumerable.Empty<int>()];
        grid.ShowCells(soulItem, elixirs, (row, id) =>
        {
            SceneObject button = row.Find("useBtn")!;
            row.Name = $"{id}";
            row.GetOrAdd<ElixirItem>().SetItemInfo(artifactDrugsDic.GetValueOrDefault(id), id);
            button.Get<HoldButton>()!.Act = () => ClickUseSoulBtnEvent(button);
        });
    }

    public void ClickUseSoulBtnEvent(SceneObject button)
    {
        if (button.Parent?.Get<ElixirItem>() is not { } row) return;

        if (row.IsFull) ArtifactText.ElixirLimit.Toast();
        new ReqArtifactMetaOperMessage { type = TakeElixir, artId = row.artID, artType = type, id = row.modleID }.Send();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Soul_close") Close(showLastWindow: false);
    }
}
