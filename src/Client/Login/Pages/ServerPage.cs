/*
 * Lists servers under tabs, an optional recommended one followed by one for each zone, and makes
 * the clicked server the chosen one. Tabs builds the data, _tab says which entry is open, and
 * Listed gives its servers to both drawing and clicking. Cells carry their tab index or server id
 * in their names, which is how _OnClick knows what was hit. Enter picks the tab, and Draw rebuilds
 * everything when news arrives.
 */
namespace Kel;

/// <summary>The choice of a server: the recommended ones, and those of each zone.</summary>
public sealed class ServerPage : LoginPage
{
    private const string ZonePrefix = "Zone_";
    private const string ServerPrefix = "Server_";

    private RecyclingList Zones => field ??= Find<RecyclingList>("Box/Zones/List");
    private RecyclingList ServerList => field ??= Find<RecyclingList>("Box/Servers/List");
    private List<(string Title, List<LoginServerInfo> Servers)> _tabs = [];
    private int _tab;

    public override LoginWindow Id => LoginWindow.SelectServer;

    /// <summary>
    /// Empty when there are no tabs, or when a rebuilt list has become too short for _tab.
    /// </summary>
    private List<LoginServerInfo> Listed => _tab < _tabs.Count ? _tabs[_tab].Servers : [];

    public override void Enter()
    {
        base.Enter();
        _tabs = Tabs();
        // Opens the first tab that holds the chosen server, so the recommended tab wins over its
        // zone. If none holds it, FindIndex gives -1, which becomes 0.
        ShowTab(Math.Max(0, _tabs.FindIndex(tab => tab.Servers.Exists(server => server.Id == App.ChoseServerInfo?.Id))));
    }

    public override void Draw()
    {
        _tabs = Tabs();
        Zones.Show(_tabs.Count, DrawTab);
        ServerList.Show(Listed.Count, (cell, index) => DrawServer(cell, Listed[index]));
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (NumberOf(name, ZonePrefix) is { } tab)
        {
            ShowTab((int)tab);
            return;
        }

        if (NumberOf(name, ServerPrefix) is { } id) App.SetChoseServerInfo(Listed.Find(server => server.Id == id));
        // Any control that isn't a tab leads back to the selected server, with or without a new
        // choice.
        Login.ShowLoginWindow(LoginWindow.SelectedServer);
    }

    private static List<(string, List<LoginServerInfo>)> Tabs()
    {
        // The title comes from the zone's first server, so a zone's list must not be empty.
        var zones = App.ServerList.OrderBy(zone => zone.Key).Select(zone => (zone.Value[0].ZoneName, zone.Value));
        return App.recomendList.Count > 0 ? [(LoginText.Recommended.Format(), App.recomendList), .. zones] : [.. zones];
    }

    private static void DrawServer(SceneObject cell, LoginServerInfo server)
    {
        // Cells are used again for other servers, so the name and each mark are set both ways, not
        // only switched on.
        cell.Name = $"{ServerPrefix}{server.Id}";
        ServerStateMark state = cell.GetBelow<ServerStateMark>()!;
        state.Show(server);
        cell.Write("Name", server.Name);
        cell.Write("Zone", server.ZoneName);
        cell.Find("Select")!.SetActive(server.Id == App.ChoseServerInfo?.Id);
        cell.Find("New")!.SetActive(server.NewState);
        // New takes precedence: a server that is both new and recommended shows only the first
        // mark.
        cell.Find("Recommended")!.SetActive(server.IsRecommended && !server.NewState);
        cell.Find("Role")!.SetActive(server.HasRole);
        if (!server.HasRole) return;

        cell.Part<Sprite>("Role/Job").SpriteName = Helper.Instance.GetOccIconByOcc(server.RoleJob);
        cell.Write("Role/Level", LoginText.LevelAndJob.Format(server.RoleLevel, Helper.Instance.GetOccNameByOcc(server.RoleJob)));
    }

    private void DrawTab(SceneObject cell, int index)
    {
        cell.Name = $"{ZonePrefix}{index}";
        cell.Find("On")!.SetActive(index == _tab);
        foreach (Label caption in cell.GetAllBelow<Label>(includeInactive: true)) caption.Text = _tabs[index].Title;
    }

    private void ShowTab(int tab)
    {
        _tab = tab;
        // Draw reads _tab through Listed, so _tab is set before it; news is then asked for the
        // servers of this tab alone.
        Draw();
        ServerList.ScrollTo(0);
        Login.Session.AskForNews(Listed);
    }
}
