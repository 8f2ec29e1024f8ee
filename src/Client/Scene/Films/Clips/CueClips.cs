namespace Kel;

/// <summary>
/// A clip that plays an effect in the world or on the screen. One on the screen without an id darkens the picture.
/// </summary>
public sealed class CamEffectTL : ClipBehaviour
{
    private const float FadeDelay = 0.1f;
    private const float ScreenEffectSeconds = 19;

    public int EffectId;
    public Vector3 pos;
    public bool isUIEffect;

    public override void OnClipStart() => PlayCamEffect();

    public override void OnDestroyed()
    {
        if (EffectId == 0) DelegateManager.OnFilmbg?.Invoke(FadeDelay);
    }

    public void PlayCamEffect()
    {
        if (!isUIEffect) pos.PlayerEffect(EffectId);
        else if (EffectId == 0) DelegateManager.OnFilmbgToBlack?.Invoke(FadeDelay);
        else UIManager.Instance.PlayUIEffect(EffectId, UIManager.Instance.GetUIRoot(), lastTime: ScreenEffectSeconds);
    }
}

/// <summary>
/// A clip that starts a remark from the side, or ends the player step with the talk that the step's row names.
/// </summary>
public sealed class CamTalkingTL : ClipBehaviour
{
    public bool isLongConversation = true;
    public int shortConversationID;

    public override void OnClipStart() => Talking();

    public void Talking()
    {
        if (!isLongConversation)
        {
            UIManager.Instance.OpenTriggerCaseUI(shortConversationID);
            return;
        }

        // The step ends first, since its end closes whatever talk is open.
        int talk = TimeLineManager.Instance.CurItem?.q_talkId ?? 0;
        TimeLineManager.Instance.PlayStartMovie = false;
        QuestManager.Instance.dialogueModel = MovieTalkTemplateData.GetMovieTalkList(talk) ?? [];
        DelegateManager.OnQuestTalk?.Invoke(false);
    }
}

/// <summary>A clip that plays a sound. The music stops with the timeline.</summary>
public sealed class CamAudioTL : ClipBehaviour
{
    public string musicname = "";

    public override void OnClipStart() => SetMusic();

    public override void OnDestroyed() => StopMusic();

    public void SetMusic()
    {
        Log.Error("播放声音");
        if (SoundManager.Instance.Exists()) SoundManager.Instance.Play2DSound(musicname);
    }

    public void StopMusic()
    {
        if (SoundManager.Instance.Exists()) SoundManager.Instance.StopMusic();
    }
}

/// <summary>A clip that shows a speaker and a line, until another takes its place or the timeline stops.</summary>
public sealed class CamTextTL : ClipBehaviour
{
    public int nameID;
    public int contentID;

    public override void OnClipStart() => WindowEffectCenter.Instance?.ShowFilmText(nameID, contentID, show: true);

    public override void OnDestroyed() => WindowEffectCenter.Instance?.ShowFilmText(0, 0, show: false);
}

/// <summary>A clip that shakes the camera by a row of the shake table.</summary>
public sealed class CamShakeTL : ClipBehaviour
{
    public int ShakeIndex;

    public override void OnClipStart() => ShakeNow();

    public void ShakeNow() => Helper.Instance.SetShakeByType(ShakeIndex);
}

/// <summary>A clip that opens the first skill buttons for the rest of the group, and may start a guide.</summary>
public sealed class UnLockSkillTL : ClipBehaviour
{
    public int skillCount;
    public bool isGuide;
    public int guidetype;
    public int guidedata;

    public override void OnClipStart() => UnLockSkill();

    public void UnLockSkill()
    {
        if (WindowMain.Instance?.uiBottomRight is { } panel)
        {
            panel.isfilm = true;
            foreach (Item_Skill cell in panel.skillItems.Skip(1).Take(skillCount)) cell.SkillIsLock(false);
        }

        if (isGuide) TimeLineManager.Instance.TriggerGuideBegin(guidetype, guidedata);
    }
}

/// <summary>A clip that closes the main window, and moves the film on when the timeline stops.</summary>
public sealed class CustomTrigger : ClipBehaviour
{
    public override void OnClipStart() => UIManager.Instance.CloseWindow(UI_ID_ENUM.UIMain, showLastWindow: false);

    public override void OnGraphStop()
    {
        if (TimeLineManager.Instance.Exists()) TimeLineManager.Instance.LeaveStep();
    }
}
