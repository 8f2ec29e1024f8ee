namespace Kel;

// What the tables and the settings add to a map's scene: decoration models, safe zones, music and shadows.
public sealed partial class SceneManager
{
    /// <summary>The decoration models. They hang under the pools' root, so no change of scene removes them.</summary>
    public readonly List<SceneObject> SceneModelList = [];

    /// <summary>The current map's music list, as its row has it.</summary>
    public string curbgmisic = "";

    public string lastMusic = "";

    private SceneObject? _safeAreas;
    private int currentCofigModelMapId;

    // Tells a model that arrives late that its map has been left.
    private int _furnishing;

    public void InitCofigModel(int mapId)
    {
        if (mapId == currentCofigModelMapId) return;

        // Two maps may share a scene, between which nothing else clears it.
        RemoveSceneModels();
        currentCofigModelMapId = mapId;
        foreach (SceneModelTemplate row in SceneModelTemplateData.GetSceneModels(mapId) ?? []) CreateSceneModel(row);
    }

    /// <summary>Switches the sun's shadows off, or on again.</summary>
    public void SetLightOff(bool off)
    {
        if (Stage.FindWithTag(SunLight.Tag)?.Get<SunLight>() is { } sun)
        {
            sun.Enabled = true;
            sun.CastsShadows = !off;
        }
    }

    /// <summary>A quest's mirror may show the place at night.</summary>
    public void SetNight(bool isNight)
    {
        if (Stage.FindWithTag(SunLight.Tag)?.Get<SunLight>() is { } sun) sun.IsNight = isNight;
    }

    public void SetBgMusic(MapTemplate map)
    {
        curbgmisic = map.q_music;
        PlayMapMusic();
    }

    /// <summary>Starts the music of where the player is, after it has been switched off.</summary>
    public void PlaySceneMusic()
    {
        if (IsMainScene) PlayMapMusic();
        else SoundManager.Instance.PlayMusic(LoginMusic, true);
    }

    private void PlayMapMusic()
    {
        if (LocalSetting.SysSetting.CloseBgMusic || Helper.Instance.GetSceneMusicData(curbgmisic) is not [_, ..] pieces)
            return;

        lastMusic = pieces[Chance.Range(0, pieces.Count)].Name;
        SoundManager.Instance.PlayMusic(lastMusic, true);
    }

    private void SetSafeArea(MapTemplate map)
    {
        RemoveSafeAreas();
        if (map.q_anquanqu == "" || Helper.Instance.GetSafeAreaData(map.q_anquanqu) is not { } areas) return;

        SceneObject holder = _safeAreas = new SceneObject("SafeAreas");
        foreach (SafeArea area in areas)
        {
            AssetLoader.LoadAsset<SceneObject>(area.Name, template =>
            {
                if (template is not null && holder.Exists()) template.Clone(holder).Name = area.Name;
            });
        }
    }

    private void CreateSceneModel(SceneModelTemplate row)
    {
        int furnishing = _furnishing;
        ModelManager.Instance.CreateModel(row.q_ModelId, model =>
        {
            if (!model.Exists()) return;
            if (furnishing != _furnishing)
            {
                model.BackPool();
                return;
            }

            model.SetParent(PoolManager.Instance.RootObject, keepWorld: false);
            model.Position = row.q_Position.ParseVector3();
            model.Rotation = Rotations.Yaw(row.q_Rotation);
            model.LocalScale = new Vector3(row.q_Scale);
            if (model.Get<GameBaseObject>() is null) model.Add<GameBaseObject>();
            model.SetLayerRecursively(Layers.Monster);
            model.SetActive(true);
            SceneModelList.Add(model);
            ModelManager.Instance.CreateAnimatorController(null, model, null, null);
        });
    }

    private void RemoveSceneModels()
    {
        _furnishing++;
        currentCofigModelMapId = 0;
        foreach (SceneObject model in SceneModelList) model.BackPool();
        SceneModelList.Clear();
    }

    private void RemoveSafeAreas()
    {
        if (_safeAreas.Exists()) _safeAreas.DestroyNow();
    }
}
