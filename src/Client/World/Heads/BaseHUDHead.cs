/*
 * Shows an object's name, an optional line above it and an optional countdown below. UpdateHeadUI
 * records the owner, then writes a coloured name or, for HEAD_TIME, goes through ShowLifetime to
 * SetInfo, which adds the lines and starts a timer that calls SetTimeShow each second. Changes of
 * text end in resettable, which marks both tables for arranging; once the grid is arranged,
 * OnArranged hands its room to the panel. Methods that write call EnsureInit, so the first of them
 * sets the display up.
 */
namespace Kel;

/// <summary>What floats over an object: its name and a countdown. Its parts are shown and hidden by scale.</summary>
public class BaseHUDHead : Component
{
    protected const string HeadPath = "Billboard/HUDHead/";
    protected const string GridPath = HeadPath + "Grid/";
    protected const string NameLinePath = GridPath + "NameTable/";

    protected static readonly Color PlayerColor = Color.FromBytes(59, 226, 114);
    protected static readonly Color NpcColor = Color.FromBytes(84, 249, 247);
    protected static readonly Color AggressiveColor = Color.FromBytes(230, 0, 18);

    protected Label uiName => field ??= Find<Label>(NameLinePath + "NameLabel");
    protected TableLayout uiGrid => field ??= Find<TableLayout>(GridPath);
    protected FlatOnScreen panel => field ??= Find<FlatOnScreen>(HeadPath);

    /// <summary>Right of the quests and below the buttons of events.</summary>
    private static readonly Bounds2 BetweenPanels = new(new Vector2(-300, -120), new Vector2(300, 90));

    private const string CountdownLine = "cLabel";
    private const string ExtraLine = "bLabel";
    private const int DoorClosesText = 700676;
    private const int GraveFadesText = 700677;

    private static readonly Color OfflineColor = Color.FromBytes(169, 169, 169);
    private static readonly Color PassiveColor = Color.FromBytes(244, 209, 70);

    private TableLayout nameTable => field ??= Find<TableLayout>(NameLinePath);
    private bool isInit;
    private long timeStamp;
    private int timeDesc;
    private Label? timeLabel;
    private Label? _extraLine;
    private MapObject? owner;

    /// <summary>Who keeps its place on the screen when displays overlap.</summary>
    protected enum Standing { Common, Speaking, Npc, Target, Self }

    /// <summary>
    /// The first match wins: the player's own role, if also selected, is Self and not Target. Init
    /// casts the result to int for the panel's rank, so the order of the members of Standing
    /// matters.
    /// </summary>
    protected virtual Standing OwnStanding =>
        !owner.Exists() ? Standing.Common
        : owner.IsMainRole() ? Standing.Self
        : owner == UIManager.Instance.SelectObject ? Standing.Target
        : owner is MonsterObject { MonsterType: MonsterType.NPC } ? Standing.Npc
        : Standing.Common;

    /// <summary>A subclass finds its own parts first: this ends by clearing them all.</summary>
    public virtual void Init()
    {
        // Set before anything else, because Clear calls EnsureInit, which would otherwise enter
        // Init again without end.
        isInit = true;
        // A function and not a number, since the owner and the selected object change after Init.
        panel.Rank = () => (int)OwnStanding;
        panel.NeverYields = panel.Object.Find("HUDText");
        panel.NearArea = BetweenPanels;
        uiGrid.Arranged = OnArranged;
        Clear();
    }

    public virtual void Hide()
    {
        Object.SetActiveScale(false);
        // This ends the countdown's timer. Show only restores the scale; the next SetInfo with an
        // end time starts the timer again.
        CancelAllTimers();
    }

    public virtual void Show() => Object.SetActiveScale(true);

    public virtual void Clear()
    {
        EnsureInit();
        uiName.SetActiveScale(true);
        uiName.Text = "";
        owner = null;
        RemoveExtraLine();
    }

    public virtual void ShowName(string? name, Color color)
    {
        EnsureInit();
        Write(uiName, Plain(name), color);
    }

    public virtual void UpdateHeadUI(
        MapObject mapObject, string? disName, Hud_Type type, int value = 0, float value1 = 0, bool bshow = false,
        Snapshot? serMapObj = null, MonsterTemplate? mobj = null)
    {
        EnsureInit();
        owner = mapObject;
        // A type that has no name colour and isn't HEAD_TIME changes no text here; subclasses
        // handle theirs after calling this.
        if (NameColorOf(type) is { } color) ShowName(disName, color);
        else if (type == Hud_Type.HEAD_TIME && serMapObj is not null) ShowLifetime(mapObject, serMapObj, mobj);
        resettable();
    }

    public virtual void ResetPosition() => resettable();

    /// <param name="lTime">The server time at which the countdown under the name ends; 0 for none.</param>
    /// <param name="otherStr">Fills the text of a line above the name; empty for none.</param>
    public void SetInfo(string name, long lTime, int timeDescId, string? otherStr = null, int otherStrDescId = 0)
    {
        EnsureInit();
        uiName.Text = Plain(name);
        // Without this, each call with another text would leave one more line in the grid.
        RemoveExtraLine();
        timeStamp = lTime;
        timeDesc = timeDescId;
        // Made once and then reused. The child count is read before the clone joins the grid, so
        // with 3 children the new line gets index 3, the last of 4.
        if (lTime != 0) timeLabel ??= AddLine(CountdownLine, place: uiGrid.Object.ChildCount);
        // A running timer reads timeStamp and timeDesc afresh at each tick, so it needs no
        // restart. The other branch shows the new values at once, or hides the label when lTime is
        // 0.
        if (lTime != 0 && !HasTimer(nameof(SetTimeShow)))
            StartTimer(nameof(SetTimeShow), SetTimeShow, delay: 0, interval: 1);
        else SetTimeShow();

        if (!string.IsNullOrEmpty(otherStr))
        {
            _extraLine = AddLine(ExtraLine, place: 0);
            _extraLine.Text = string.Format(LanguageTemplateData.GetString(otherStrDescId), Plain(otherStr));
        }

        resettable();
    }

    public void SetTimeShow()
    {
        if (timeLabel is null) return;

        timeLabel.SetActiveScale(timeStamp > 0);
        if (timeStamp <= 0) return;

        // Each time is cut to whole seconds before subtracting, so the figure changes when the
        // server's second does: 12100 and 10900 give 12 - 10 = 2, where subtracting first would
        // give 1.
        int seconds = (int)(timeStamp / 1000 - GameApp.ServerTime / 1000);
        timeLabel.Text = string.Format(
            LanguageTemplateData.GetString(timeDesc), Helper.Instance.SetLastTimeShow(seconds, ClockForm.Whole));
    }

    /// <summary>Has the name line, then the stack of lines, arranged before this frame is drawn.</summary>
    public void resettable()
    {
        if (isInit) nameTable.ArrangeNextFrame = uiGrid.ArrangeNextFrame = true;
    }

    /// <summary>
    /// Plain deactivation leaves the countdown alone. For an object going back to its pool the
    /// timer stops and the label is hidden, so that the next user doesn't inherit them.
    /// </summary>
    public override void OnDisable()
    {
        // A pool deactivates what it parks before it takes it in.
        if (Get<PoolObject>() is not { recycled: true }) return;

        CancelAllTimers();
        timeLabel.SetActiveScale(false);
    }

    // Removing stops at a stray ']', and players choose these names: what is left of a tag must not act.
    protected static string Plain(string? text) => Markup.Escape(Helper.Instance.RemoveStrColor(text ?? ""));

    protected static void Write(Label line, string text, Color color)
    {
        line.Text = text;
        line.Color = color;
        line.Effect = LabelEffect.Outline;
        line.EffectColor = Color.Black;
        line.EffectDistance = Vector2.One;
    }

    protected static void ShowIfWritten(Label line) => line.SetActiveScale(line.Text != "");

    protected virtual void OnArranged() => panel.Room = uiGrid.Room;

    /// <summary>
    /// Init is virtual, so this also finds the parts of a subclass, whichever method is called
    /// first.
    /// </summary>
    protected void EnsureInit()
    {
        if (!isInit) Init();
    }

    /// <summary>
    /// Null means that the type writes no name, which lets UpdateHeadUI go on to its other case.
    /// </summary>
    private static Color? NameColorOf(Hud_Type type) => type switch
    {
        Hud_Type.HEAD_DISNAME => PlayerColor,
        Hud_Type.HEAD_OFFDISNAME => OfflineColor,
        Hud_Type.HEAD_ACTIVENPC => AggressiveColor,
        Hud_Type.HEAD_PASSITIVENPC => PassiveColor,
        Hud_Type.HEAD_NPC => NpcColor,
        _ => null,
    };

    private void ShowLifetime(MapObject owner, Snapshot snapshot, MonsterTemplate? row)
    {
        // A missing row or person falls to the default, whose end time of 0 hides a countdown left
        // from before.
        switch ((MonsterType?)row?.q_type, snapshot.person)
        {
            case (MonsterType.GRAVESTONE, { } person):
                string buried = LanguageTemplateData.GetString(person.showName);
                // One text is set into another: the name of the buried fills the gap in the
                // gravestone's own text.
                SetInfo(LanguageTemplateData.GetString(row!.q_showname, buried), person.disappearTime, GraveFadesText);
                break;
            case (MonsterType.DOOR, { } person):
                SetInfo(owner.DisName, person.disappearTime, DoorClosesText);
                break;
            default:
                SetInfo(owner.DisName, 0, 0);
                break;
        }
    }

    private void RemoveExtraLine()
    {
        if (_extraLine.Exists()) _extraLine.Object.Destroy();
        _extraLine = null;
    }

    private Label AddLine(string name, int place)
    {
        // Copying the name label gives the new line the same look. The callers set its text
        // afterwards, since the copy starts with the name's.
        SceneObject line = uiName.Object.Clone(uiGrid.Object);
        line.ResetLocal();
        line.Name = name;
        line.SiblingIndex = place;
        return line.Get<Label>()!;
    }
}
