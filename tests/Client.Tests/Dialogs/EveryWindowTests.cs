using kel.core;

namespace Kel.Tests;

public sealed class EveryWindowTests : ClientTest
{
    /// <summary>
    /// Catches every misspelt widget path that a window looks up on opening, and every window class that
    /// no id leads to.
    /// </summary>
    [Fact]
    public void Every_window_opens_from_its_template()
    {
        EnterWorld();
        UIManager ui = UIManager.Instance;
        var unseen = typeof(Window).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Window)) && !type.IsAbstract).ToHashSet();
        IEnumerable<UI_ID_ENUM> ids = Enum.GetValues<UI_ID_ENUM>().Union(UITemplateData.Rows.Select(row => row.ID));
        foreach (UI_ID_ENUM id in ids.Where(id => AssetLoader.HasPackage(UIManager.TemplateOf(id))))
        {
            bool wasOpen = ui.isActiveWindow(id);
            Assert.True(ui.OpenWindow(id), $"{id} was refused.");
            RunUntil(() => !ui.IsLoadingWindows);
            Frames();
            Window? window = ui.GetInstantiateWindow(id);
            Assert.True(window is { IsInited: true }, $"{id} was not made.");
            if (window.uiData is { Passive: false }) AssertToastsCoverNothing(window);
            if (!wasOpen) window.Close(showLastWindow: false);
        }

        // The character window makes its pages when they are first shown.
        foreach (CharacterPage page in CharacterPage.All)
        {
            ui.OpenCharacterUI(Player.MainPlayer, page.Type);
            RunUntil(() => !ui.IsLoadingWindows);
            Assert.True(
                page.Panel is null || UICharacter.Instance!.Find<UIController>(page.Panel).Object.IsShown, page.Panel);
        }

        UICharacter.Instance!.Close(showLastWindow: false);

        // The spares have templates, but no id and no host. Two of them close by scale alone, and must
        // come back from that.
        string[] spares =
        [
            nameof(UICheckInfo), nameof(UICheckMount), nameof(UICheckPet), nameof(UIAuction), nameof(BuyAuctionPanel),
            nameof(UIAuctionSellNumber),
            nameof(UIBattleItemInfo), nameof(UIWarKillTips), nameof(LevelRewardPanel),
        ];
        foreach (string name in spares)
        {
            Window? panel = null;
            AssetLoader.LoadAsset<SceneObject>(name, template => panel = ui.Instantiate(template!).Get<Window>());
            RunUntil(() => panel is not null);
            panel!.Open();
            panel.Close(showLastWindow: false);
            Assert.Equal((name, false, panel is CheckPanel), (name, panel.Object.IsShown, panel.Object.ActiveSelf));
            panel.Open();
            Assert.True(panel.Object.IsShown, name);
        }

        foreach (Window window in Stage.FindAll<Window>(includeInactive: true))
        {
            for (Type? type = window.GetType(); type is not null; type = type.BaseType) unseen.Remove(type);
        }

        // The check of the data and the notice come before the world, and have no id.
        Exempt(typeof(WindowCheckData), typeof(UINotice));
        Assert.True(unseen.Count == 0, $"No window's template has the class {string.Join(", ", unseen.Select(type => type.Name))}.");

        void Exempt(params Type[] types) =>
            Assert.All(types, type => Assert.True(unseen.Remove(type), $"{type.Name} opens now: end its exemption."));
    }

    // The strip above all frames, as wide as most toasts.
    private static void AssertToastsCoverNothing(Window window)
    {
        var strip = new Bounds2(new Vector2(-250, 324), new Vector2(250, 360));
        HitArea? covered = window.Object.GetAllBelow<HitArea>().Find(area => area is { Enabled: true, Object.IsShown: true }
            && area.Get<Area>() is { Size.X: < 1000 } button
            && button.WorldBounds.Intersect(strip).Size is { X: > 6, Y: > 6 });
        Assert.True(covered is null, $"Toasts would cover {covered?.Object.Path}.");
    }
}
