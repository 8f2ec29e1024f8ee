/*
 * Steps through a list of scenes in a ring, by two buttons, and puts the test character into each.
 * Start shows the first entry, and the buttons go back or on from there; all of them go through
 * Turn, which loads the scene before it places the character. The panel and the character outlive
 * the scene change, so the same objects serve every scene.
 */
namespace Kel;

/// <param name="mapPos">Where the test character is put.</param>
public readonly record struct SMapInfo(string mapName, string mapShowName, Vector3 mapPos);

/// <summary>A tool: flips through scenes outside the game's flow, with a character to walk them.</summary>
public sealed class ChangeSceneUI : Component
{
    public List<SMapInfo> mapList = [];

    /// <summary>The panel begins with the entry after this one.</summary>
    public int curMapIndex = -1;

    public SceneObject? player;

    private Label sceneName => field ??= Find<Label>("SceneName");

    public override void OnCreate()
    {
        BindButton("beforScene", BeforeScene);
        BindButton("nextScene", NextScene);
        if (player.Exists()) player.SurvivesSceneChange = true;
        (Object.Parent ?? Object).SurvivesSceneChange = true;
    }

    public override void Start() => InitScene();

    public void InitScene() => Turn(+1);

    public void BeforeScene(SceneObject? button) => Turn(-1);

    public void NextScene(SceneObject? button) => Turn(+1);

    private void BindButton(string path, Action<SceneObject> clicked)
    {
        SceneObject button = Find(path);
        button.GetOrAdd<HitArea>().Clicked += () => clicked(button);
    }

    private void Turn(int step)
    {
        if (mapList.Count == 0) return;

        // Adding the count keeps the remainder from going negative: with three entries, a step
        // back from 0 gives (0 - 1 + 3) % 3 = 2, and the opening step from -1 gives 0.
        curMapIndex = (curMapIndex + step + mapList.Count) % mapList.Count;
        SMapInfo map = mapList[curMapIndex];
        Scenes.Load(map.mapName);
        MainCamera.Provide();
        sceneName.Text = map.mapShowName;
        // The character is optional; without one the scene is only shown.
        if (!player.Exists()) return;

        player.SetActive(true);
        player.Position = map.mapPos;
        if (player.Get<CamrigController>() is { } rig) rig.StartRoutine(rig.OnChangeScene());
    }
}
