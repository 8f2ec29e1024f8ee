/*
 * Gives head displays, body points, effects and sounds the members that callers use, while most of
 * the method bodies are empty. What does act is small: a head is shown or hidden through its
 * scale, a body point stores one child of the model, and a wing finds its animator on its own
 * model.
 */
using System.Collections;

namespace Kel;

public enum Hud_Type
{
    HEAD_TITLE = 3, HEAD_GUILD = 4, HEAD_DISNAME = 5, HEAD_OFFDISNAME = 6, HEAD_REALM = 8, HEAD_FACTION = 9, HEAD_TEAM_LEADER = 13,
    HEAD_BLOODBAR = 15, HEAD_VIP = 21, HEAD_LOVENICKNAME = 22,
}

public class BaseHUDHead : Component
{
    public void Init() { }
    public void Clear() { }
    public void Hide() => Object.SetActiveScale(false);
    public void Show() => Object.SetActiveScale(true);
    public void UpdateHeadUI(MapObject owner, string text, Hud_Type type, int value, float value1, bool show, Snapshot? data, MonsterTemplate? row) { }
}

public class AnimalHUDHead : BaseHUDHead
{
    public void ShowFactionName(int factionid) { }
    /// <summary>
    /// Ends on its first step without waiting for the delay, so a routine that yields on it goes on
    /// with nothing shown.
    /// </summary>
    public IEnumerator OnHurt(AnimalObject owner, int type, int value, float delay) { yield break; }
}

public sealed class MonsterHUDHead : AnimalHUDHead
{
    public void NoneQuestIcon() { }
}

public sealed class BodyPoint : Component
{
    public SceneObject? SkinRender, Up, Medium, Down, BindHead, BindSpine, BindLeftHand, BindRightHand, Hit, Wing, BindWeaponPoint;
    /// <summary>
    /// Only Up is looked up, and bo is not used; the other points keep what they held, which is
    /// null on a new component.
    /// </summary>
    public void InitBind(AnimalObject? bo, SceneObject model) => Up = model.Find("Up");
    public void Clear() => Up = null;
}

public sealed class WeaponObject : GameBaseObject
{
    public AnimalObject? Role { get; set; }
    public int BindType { get; set; }
}

public sealed class WingObject : GameBaseObject
{
    public HumanObject? Role { get; set; }
    /// <summary>
    /// Looked up on each read, so it follows a change of model, and is null while there is none.
    /// </summary>
    public Animator? Animator => MainModel?.Get<Animator>();
}

public sealed class Effect : GameBaseObject
{
    public bool Loop, CanPlaySound;
    public int EffectID;
    public float MaxDistance, DelayTime, Speed;
    public string Sound = "";
    public Vector3 Dir, EndPos;
    public MapObject? Owner, Target;
    public HashSet<long>? HurtIDs;
    public EffectPointType EffectPointType;
    public SkillEffectType SkillEffectType;
    public void SetLastTime(int time) { }
    public void SetParent(SceneObject parent, bool clear) { }
    public void PlayEffect(bool resetPos) { }
    public void SetSkillEffect(MapObject attacker, SkillTemplate skill, SkilleffectTemplate se, Vector3 pos) { }
}

public sealed class SoundSource : Component
{
    /// <summary>
    /// False even right after a play call, so a loop that waits for the sound to end is over at
    /// once.
    /// </summary>
    public bool IsPlaying => false;
    public void Play3DSound(string name, bool isMusic) { }
}

public static class ShadowManager
{
    public static void SetLowShadow(SceneObject? model, bool show, bool force) { }
}

public sealed class MobileFastShadow : MonoSingleton<MobileFastShadow>
{
    public void SetIntensity(float x) { }
}

public sealed partial class SoundManager
{
    public void Play2DSound(string name) { }
}

public sealed partial class ModelManager
{
    /// <summary>
    /// The callback is never invoked, so steps that a caller puts into it do not run.
    /// </summary>
    public void CreateModel(string name, Action<SceneObject> callback, SceneObject? parent, bool drop, Action<Pool>? poolCallback, bool activate) { }
    public void CreatePrefab(string name, Action<SceneObject> callback, SceneObject? parent, bool drop, Action<Pool>? poolCallback) { }
    public void CreateEffect(int effectID, SceneObject? parent, Action<Effect> callback, bool drop) { }
}
