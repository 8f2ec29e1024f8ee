/*
 * Plays the words and particle effects for quests and for a new level. ShowQuestEffect shows the
 * words at once, and the effect either from _questEffects or, after loading, through
 * KeepQuestEffect. A new level hides the quest holder while its own effect plays; pause_1,
 * SetCallback or Clear shows it again.
 */
namespace Kel;

// The flashes for a quest that is taken or done, and for a new level.
public sealed partial class WindowEffectCenter
{
    private const string FinishEffect = "E_UI_Renwu_end";
    private const string AcceptEffect = "E_UI_Renwu_jieshou";
    private const string LevelUpEffect = "L_UI_dengjitisheng";

    private static readonly Vector3 QuestEffectPlace = new(0, 195, -50);

    private readonly Dictionary<string, SceneObject> _questEffects = [];
    private SceneObject objQusetTip => field ??= Find("Quest");
    private Widget pic_hintUpdateLevelUp => field ??= Find<Widget>("pic_hintUpdateLevelUp");
    /// <summary>
    /// The effect asked for last, or null if the type has none. KeepQuestEffect compares it with
    /// what has loaded, since a newer request may have come meanwhile.
    /// </summary>
    private string? _wantedQuestEffect;

    /// <summary>The words for a quest or a new level are still to be seen.</summary>
    public bool ShowsWords =>
        pic_hintUpdateLevelUp.Object.IsShown || Find("Quest/Finished").IsShown || Find("Quest/Accepted").IsShown;

    public void ShowQuestEffect(QuestEffectType type)
    {
        // Cached effects may have been destroyed since, so those are passed over here and loaded
        // anew below.
        foreach (SceneObject earlier in _questEffects.Values.Where(effect => effect.Exists())) earlier.SetActive(false);
        _wantedQuestEffect = type switch { QuestEffectType.finish => FinishEffect, QuestEffectType.addit => AcceptEffect, _ => null };
        Find("Quest/Finished").SetActive(false);
        Find("Quest/Accepted").SetActive(false);
        if (_wantedQuestEffect is not { } name) return;

        ShowFading(Find(type == QuestEffectType.finish ? "Quest/Finished" : "Quest/Accepted"));
        if (_questEffects.GetValueOrDefault(name) is { } cached && cached.Exists()) cached.SetActive(true);
        else ModelManager.Instance.CreateEffect(name, objQusetTip, effect => KeepQuestEffect(name, effect));
    }

    /// <summary>
    /// Despite the name, true shows the holder of the quest effects and false hides it.
    /// </summary>
    public void CloseQuestEffect(bool active) => objQusetTip.SetActive(active);

    public void tipUpdateLevelUp()
    {
        ShowFading(pic_hintUpdateLevelUp.Object);
        // Has to follow ShowFading, whose own handler it replaces: the end of this fade must also
        // bring the quest effects back.
        pic_hintUpdateLevelUp.Get<TweenAlpha>()!.Finished = pause_1;
        pic_hintUpdateLevelUp.PlayerUIEffect(
            LevelUpEffect, static _ => DelegateManager.CloseEffct?.Invoke(false), clearAll: true);
    }

    /// <summary>
    /// An effect has played to its end. After that of a new level, those of quests may be seen again.
    /// </summary>
    public void SetCallback(string name)
    {
        if (name != LevelUpEffect) return;

        DelegateManager.CloseEffct?.Invoke(true);
        Log.Error("升级特效隐藏了！");
    }

    public void pause_1()
    {
        pic_hintUpdateLevelUp.Object.SetActive(false);
        CloseQuestEffect(true);
    }

    private void KeepQuestEffect(string name, Effect effect)
    {
        // The effect was asked for twice while it loaded.
        if (!objQusetTip.Exists() || _questEffects.GetValueOrDefault(name).Exists())
        {
            effect.Destroy();
            return;
        }

        SceneObject holder = _questEffects[name] = effect.Object;
        holder.SetParentWithLayer(objQusetTip, isReSetLocalInfo: false);
        holder.SetLayerBelow(objQusetTip.Layer);
        holder.Name = name;
        // Place and scale are relative to the parent, so they are set after the holder has been
        // attached.
        holder.LocalPosition = QuestEffectPlace;
        holder.LocalScale = Vector3.One;
        if (holder.ChildCount > 0) holder.Children[0].SetActive(true);
        if (holder.GetBelow<ParticleAutoHide>(includeInactive: true) is null) holder.Add<ParticleAutoHide>();
        // If a quest is finished and another accepted before the first effect has loaded, that
        // effect is cached but stays hidden.
        holder.SetActive(name == _wantedQuestEffect);
    }
}
