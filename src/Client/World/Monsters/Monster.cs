/*
 * Adds head lines, a talk bubble, a birth action and a list of catchable monsters to what
 * MonsterObject does. Once the head display has loaded, OnHudHeadLoad finds the bubble and fills
 * in the lines from the table row, so OnTalk does nothing before that. Idle talk is offered
 * through bNeedCheck and shown by CheckHeadDialogShow, which marks it as said both in the object
 * and in a collection of ids shared through DataManager. KeepHeadDialog undoes both marks.
 */
using System.Collections;

namespace Kel;

/// <summary>
/// The ordinary monster, and the base of every kind that has a monster's head display and talk bubble.
/// </summary>
public partial class Monster : MonsterObject
{
    private const float TalkDistance = 5;
    private const float TalkSeconds = 3;
    private const int TalkFontSize = 32;
    private const int LastIdWithBirth = 1000;
    private const float BirthFade = 0.05f;
    private static readonly Vector3 TalkPlace = new(0, 30, 0);

    /// <summary>Lets it play its birth action once, whatever its id.</summary>
    public bool bCanPlayBirth;

    private HUDText? talkText;
    private bool bShowedDialog;

    /// <summary>The birth action is playing.</summary>
    public bool BBirthActhion { get; private set; }

    /// <summary>The monster has something to say when the local player comes near, and has not said it yet.</summary>
    public bool bNeedCheck =>
        MonsterBase is { q_idle_talk: not "" } && !bShowedDialog && !DataManager.Instance.ShowedDialogID.Contains(ID);

    public override void SetMapObjectData(Snapshot _data)
    {
        base.SetMapObjectData(_data);
        // The list is shared by all monsters, so an id goes in only once and the single Remove in
        // OnDestroy takes it out again.
        if (MonsterType == MonsterType.WEAK && !Global.Instance.CatchTargetId.Contains(ID))
            Global.Instance.CatchTargetId.Add(ID);
    }

    public override void OnDestroy()
    {
        Global.Instance.CatchTargetId.Remove(ID);
        base.OnDestroy();
        talkText = null;
    }

    public override void OnModelLoadSuccess(SceneObject? go)
    {
        base.OnModelLoadSuccess(go);
        if (!go.Exists()) return;

        // These replace the radius that the MonsterBase setter took from q_radius.
        if (MonsterBase is { } row)
        {
            Radius = row.chacterradius;
            Height = row.chacterrhight;
        }

        ShowBuffEffect();
    }

    /// <summary>A dazed monster can be caught, so its daze is seen at every quality.</summary>
    public override bool CanPlayEffect() =>
        base.CanPlayEffect() || (MonsterType == MonsterType.WEAK && CurModel is { ActiveInHierarchy: true });

    public override bool SetHP(long hp)
    {
        // Checked before the base call, so the film sees the hit points from before this update,
        // and a monster already at 0 is not reported.
        if (TimeLineManager.Instance.FilmGroupID != 0 && HP > 0)
            TimeLineManager.Instance.CheckMonsterHP(MonsterBase?.q_id ?? 0, HPPercent);
        return base.SetHP(hp);
    }

    public override void PlayHurtSound()
    {
        if (!LocalSetting.SysSetting.CloseMusic && MonsterBase is { q_underfire_soundid: not "" } row)
        {
            Play3DSound(row.q_underfire_soundid, only: false);
        }
    }

    protected override bool IsHeadSwitchedOff => LocalSetting.SysSetting.HideHeadNPC;

    public override void InitHudHead()
    {
        base.InitHudHead();
        // hudhead holds a position as text; when it is empty the name stays where the base put it.
        if (Type == ObType.Monster && hudheadname.Exists() && MonsterBase is { hudhead: not "" } row)
        {
            hudheadname.LocalPosition = Helper.ConvertVector3(row.hudhead);
        }
    }

    public override bool OnHudHeadLoad()
    {
        if (!base.OnHudHeadLoad()) return false;

        talkText = HudHead?.Object.FindBelow("TalkText")?.Get<HUDText>();
        if (Type != ObType.Monster) return true;
        if (MonsterBase is not { } row)
        {
            Log.Error($"不能获取{DisName}{ID} 的信息");
            return false;
        }

        ShowHeadLines(row);
        return true;
    }

    /// <summary>Shows its talk bubble if the local player is near: once for each id.</summary>
    public void CheckHeadDialogShow()
    {
        // It does not ask bNeedCheck itself, so the caller must, or the bubble shows again. A
        // distance of exactly 5 is already too far.
        if (MonsterBase is not { } row || Player.MainPlayer.Position.DistanceXZ(Position) >= TalkDistance) return;

        try
        {
            int talkId = Helper.Instance.GetDialogTalkID(row.q_idle_talk);
            if (talkId == 0) return;

            UpdateHeadUI("", Hud_Type.HEAD_DIALOG, talkId);
            // Marked only after the display call, so a talk id of 0 or an exception leaves the
            // line unsaid and a later call tries again.
            DataManager.Instance.ShowedDialogID.Add(ID);
            bShowedDialog = true;
        }
        catch (Exception error)
        {
            Log.Error($"怪物对话数据异常！{error}");
        }
    }

    /// <summary>What was cut short will be said again.</summary>
    internal void KeepHeadDialog()
    {
        // bNeedCheck tests both marks, so clearing one alone would keep it silent.
        DataManager.Instance.ShowedDialogID.Remove(ID);
        bShowedDialog = false;
    }

    public void OnTalk(int strid) => OnTalk(LanguageTemplateData.GetString(strid));

    public void OnTalk(string str)
    {
        if (!talkText.Exists()) return;

        if (str != "")
        {
            talkText.Add(
                str, Color.White, TalkSeconds, ShowHUDType.TALK, Color.White,
                Color.White, false, Color.Black, LabelEffect.None, TalkFontSize);
        }

        talkText.Object.LocalPosition = TalkPlace;
    }

    /// <summary>Shows the quest mark and the function tag over its head.</summary>
    public void ShowNpcIcon()
    {
        if (Helper.Instance.GetQuestStateIconName(ID) is { Length: > 0 } questIcon)
            UpdateHeadUI(questIcon, Hud_Type.HEAD_ICON);
        if (MonsterBase is { q_FunctionTag: not "" } row) UpdateHeadUI(row.q_FunctionTag, Hud_Type.HEAD_NPC_ICON);
    }

    public void SetBirthActionTime() => StartRoutine(PlayBirthAction());

    private void ShowHeadLines(MonsterTemplate row)
    {
        // A blank and not an empty string, because the DisName getter answers an empty one with
        // the row's name.
        if (row.q_ShowSceneName == 1) DisName = " ";

        Hud_Type temper = row.q_active == 1 ? Hud_Type.HEAD_ACTIVENPC : Hud_Type.HEAD_PASSITIVENPC;
        // The NPC type wins over q_active, which only chooses between the two other styles.
        UpdateHeadUI(DisName, row.q_type == (int)MonsterType.NPC ? Hud_Type.HEAD_NPC : temper);
        ShowNpcIcon();
        if (row.q_faction > 0) UpdateHeadUI(DisName, Hud_Type.HEAD_FACTION, row.q_faction);
        if (row.q_CampName != 0 && LanguageTemplateData.GetString(row.q_CampName) is { Length: > 0 } title)
        {
            UpdateHeadUI(title, Hud_Type.HEAD_LITTITLE);
        }
    }

    private IEnumerator PlayBirthAction()
    {
        // Ids up to 1000 play it whenever this is called; id 1001 needs bCanPlayBirth, which is
        // cleared at the end so that it works once. A birth time of 0 skips it all.
        if (MonsterBase is not { birthactiontime: not 0 } row || (!bCanPlayBirth && ID > LastIdWithBirth)) yield break;

        BBirthActhion = true;
        PlayCrossSelf(ActionID.BORN, BirthFade);
        yield return Wait.Seconds(row.birthactiontime / 1000);
        BBirthActhion = false;
        bCanPlayBirth = false;
    }
}
