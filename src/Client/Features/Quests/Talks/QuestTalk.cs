/*
 * Plays the lines held in QuestManager.dialogueModel one at a time. Open copies them and finds the
 * menu message they belong to, showTalking steps through them, and End answers that menu, runs the
 * film's follow-up and closes. Speech moves on by click or key, captions by a countdown in
 * FixedUpdate. The store must be filled before the window opens, because only Open reads the
 * lines.
 */
using com.proto;

namespace Kel;

/// <summary>Plays a conversation line by line: in a box beside its speaker, or as the captions of a film.</summary>
public sealed class QuestTalk : Window
{
    private const long PlayerInFilm = -1;
    private const float FigureScale = 222;

    private static readonly Vector3 Feet = new(0, -200, 0);
    private static readonly Color NpcColor = new(84 / 255f, 249 / 255f, 247 / 255f, 1);
    private static readonly Color PlayerColor = new(59 / 255f, 226 / 255f, 114 / 255f, 1);

    private ModelView Speaker => field ??= Find<ModelView>("Anchor/modelPos");
    private Label NameLabel => field ??= Find<Label>("Anchor/dialog/tname");
    private DialogueModel[] _lines = [];

    /// <summary>The NPC's menu that brought the lines. A film's talk has none, and answers nobody.</summary>
    private ResMapObjectMenuMessage? _menu;

    /// <summary>
    /// The player stands right before the NPC, who would be hidden by the names over the player's head.
    /// </summary>
    private Player? _listener;
    /// <summary>
    /// Index of the next line to show, so it equals _lines.Length while the last line is up.
    /// </summary>
    private int talktype;
    private bool isFilm;
    /// <summary>
    /// Seconds left for the current caption. ShowCaption sets it anew for each line.
    /// </summary>
    private float timelimit;

    /// <param name="args">True for captions.</param>
    public override void Open(params object?[] args)
    {
        QuestManager store = QuestManager.Instance;
        isFilm = args is [true, ..];
        talktype = 0;
        // The talk keeps its own array, so a later message that replaces the store's lines does
        // not disturb it. Null becomes an empty talk.
        _lines = [.. store.dialogueModel ?? []];
        // The menu counts only if its own lines are the ones about to play. Otherwise _menu is
        // null and End sends no answer.
        _menu = store.SelectObjectMenuMessage?.dialogueModels == store.dialogueModel
            ? store.SelectObjectMenuMessage
            : null;
        if (_lines.Length == 0)
        {
            // Without lines the menu is still answered at once. This can run before the window is
            // up, which is why HideTalk checks ActiveSelf before it closes.
            End();
            return;
        }

        Find("Anchor/bgfilm").SetActive(isFilm);
        Find("Anchor/dialog").SetActive(!isFilm);
        Find("touch").SetActive(!isFilm);
        if (UIManager.Instance.SelectObject is { } npc) Player.MainPlayer.CMController.SetNPcPos(npc.Position);
        // Only a head display that is on is switched off and remembered, so OnDisable does not
        // turn on one that was hidden already. On a second Open while the talk shows, the display
        // is off and the first listener stays remembered.
        if (!isFilm && Player.MainPlayer is { HasHeadUI: true } listener)
        {
            _listener = listener;
            _listener.HasHeadUI = false;
        }

        base.Open();
        DelegateManager.OnQuestLongTalk?.Invoke();
        showTalking();
    }

    // Also when something closes it from outside, as a match does.
    public override void OnDisable()
    {
        Player.MainPlayer.CMController.RemoveNPcPos();
        if (_listener.Exists()) _listener.HasHeadUI = true;
        _listener = null;
    }

    public override void FixedUpdate()
    {
        // With a timelimit of 2, the next line comes at the first step that takes the elapsed time
        // past 2 seconds. End clears isFilm, which stops the countdown.
        if (isFilm && (timelimit -= Time.DeltaTime) < 0) showTalking();
    }

    /// <summary>The keys that jump and strike in the world go on with the talk, as Enter does.</summary>
    public override void Update()
    {
        bool goesOn = Input.WasPressed(Key.Space) || Input.WasPressed(Key.F);
        // Keys count only while this window is in front, so they do not advance a talk that lies
        // under another window.
        if (goesOn && UIManager.Instance.IsInFront(this)) HitArea.ClickByKey(Object, Key.Enter);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // A click on the box shows the next line, while "touch" drops the remaining lines and goes
        // straight to End, which still answers the menu.
        if (name == "dialog" || (name == "Screen" && !isFilm)) showTalking();
        else if (name == "touch") End();
    }

    /// <summary>Shows the next line, or ends the talk after the last.</summary>
    public void showTalking()
    {
        if (talktype >= _lines.Length)
        {
            End();
            return;
        }

        DialogueModel line = _lines[talktype++];
        if (line.soundSourceName != "") SoundManager.Instance.Play2DSound(line.soundSourceName);
        if (isFilm) ShowCaption(line);
        else ShowSpeech(line);
    }

    public void HideTalk()
    {
        UIManager.Instance.OpenMainWindow();
        if (Object.ActiveSelf) Close();
        DelegateManager.OnQuestLongTalkClosed?.Invoke();
        if (!TimeLineManager.Instance.IsInOpeningFilm) return;

        DelegateManager.ShowHero?.Invoke();
        WindowMain.Instance?.uiBottom?.hac.IsNewPlayer = true;
    }

    private static void CheckFilm()
    {
        const int LendsHero = 1;
        const int EndsFilm = 2;
        const int HeroGuide = 1;
        TimeLineManager films = TimeLineManager.Instance;
        // Film steps need a film group, an NPC and a current item. The value of talk is taken
        // here, before DestoryItem runs.
        if (films is not { FilmGroupID: not 0, npcID: not 0, CurItem.q_talkId: var talk }) return;

        if (talk == EndsFilm) films.DestoryItem();
        if (talk != LendsHero) return;

        if (GameObjectManager.Instance.FindMapObject<MonsterObject>(films.npcID) is { } hero)
            SparkFlight.FlyEffectToPlayer(hero);
        films.AskHero();
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UINoviceGuide);
        films.TriggerGuideBegin((int)GuideTriggerType.TaskAccept, HeroGuide);
    }

    private void End()
    {
        // The menu's first choice serves as the answer, and none is sent while the start movie
        // plays. Clearing _menu below keeps a further End from answering twice.
        if (_menu is not null && !TimeLineManager.Instance.PlayStartMovie)
        {
            if (_menu.menuChoices is [var choice, ..]) MsgManager.Instance.SendMenuQuest(choice);
            else Log.Error("服务器没发menuchoice哦");
        }

        _menu = null;
        isFilm = false;
        CheckFilm();
        HideTalk();
    }

    private void ShowCaption(DialogueModel line)
    {
        timelimit = line.timelimit;
        Find<Label>("Anchor/bgfilm/filmtalk").Text = LanguageTemplateData.GetString(line.dialogueID);
        if (line.roleID is PlayerInFilm or 0)
        {
            Find<Label>("Anchor/bgfilm/flimname").Text = line.roleID == 0 ? line.roleName : Player.MainPlayer.DisName;
        }
    }

    private void ShowSpeech(DialogueModel line)
    {
        Find<Label>("Anchor/dialog/talk").Text = line.dialogueID != 0
            ? LanguageTemplateData.GetString(line.dialogueID)
            : line.dialogueTxt;
        Player player = Player.MainPlayer;
        // The ids 0, -1 and the player's own mean the player, but a roleModel of 1 or more
        // overrides that: roleID 0 with roleModel 5 shows line.roleName and model 5.
        bool isOwn = line.roleID is 0 or PlayerInFilm || line.roleID == player.ID;
        if (isOwn && line.roleModel < 1)
        {
            NameLabel.Text = player.DisName;
            NameLabel.Color = PlayerColor;
            if (Speaker.Figure is not { Object.ActiveSelf: true })
                Speaker.ShowRole(player.Attribute, Feet, FigureScale);
            return;
        }

        MonsterTemplate? row = line.roleModel < 1 ? MonsterTemplateData.FindTemplate((int)line.roleID) : null;
        if (line.roleModel < 1 && row is null) Log.Error($"客户端没有这个id{line.roleID}");
        NameLabel.Text = Helper.Instance.RemoveStrColor(row is null ? line.roleName : LanguageTemplateData.GetString(row.q_showname));
        NameLabel.Color = NpcColor;

        // A found row decides the model even when its q_featureid is 0. After a failed lookup
        // roleModel is below 1, so in both cases the figure is cleared.
        int model = row?.q_featureid ?? line.roleModel;
        if (model > 0 && ModelTemplateData.GetModelName(model) is { } name) Speaker.Show(name, EModelUIType.EMUIT_Task);
        else Speaker.Clear();
    }
}
