/*
 * Adds speech and icons to the head display it derives from. UpdateHeadUI lets the base act first,
 * then picks the method for the given type and lays the display out again. ShowDialogTalk fills
 * and sizes the bubble and starts HideDialogTalk, which closes it later. The bubble's text is
 * itself the state: while it isn't empty the monster counts as speaking, which changes its
 * standing, hides the quest's mark and enlarges the panel's room in OnArranged.
 */
using System.Collections;

namespace Kel;

/// <summary>
/// The display of monsters and NPCs: it adds a talk bubble, a head icon and the bobbing mark of a quest.
/// </summary>
public partial class MonsterHUDHead : AnimalHUDHead
{
    private const float BobSeconds = 0.5f;
    private const float TextMargin = 10;
    private const float BubbleLift = 14;
    private const float BelowBossBar = 270;

    private static readonly Vector3 IconLow = new(0, 85, 0);
    private static readonly Vector3 IconHigh = new(0, 95, 0);
    private static readonly Vector2 BubbleMargin = new(10, 20);

    private Label? dialogContent;
    private Sprite? dialogBg;
    private Sprite uiNpcIcon => field ??= Find<Sprite>(HeadPath + "IconNpc");
    private TweenPosition? NpcIconTP;
    private Sprite uiIcon => field ??= Find<Sprite>(GridPath + "Icon");
    private float dialogWidth;
    private int dialogNumber;

    /// <summary>
    /// Speaking replaces only the Common standing; any other standing outranks it and stays.
    /// </summary>
    protected override Standing OwnStanding =>
        base.OwnStanding is Standing.Common && IsSpeaking ? Standing.Speaking : base.OwnStanding;

    private bool IsSpeaking => dialogContent is { Text.Length: > 0 };

    public override void Init()
    {
        dialogContent = Object.Find(HeadPath + "ContentDialog")?.Get<Label>();
        dialogBg = dialogContent?.Find<Sprite>("Bg");
        // Read only while it is still 0, because ShowDialogTalk narrows the label and a later Init
        // would take the narrowed width for the template's.
        if (dialogWidth == 0) dialogWidth = dialogContent?.Width ?? 0;
        base.Init();
    }

    public override void Clear()
    {
        base.Clear();
        uiNpcIcon.SetActiveScale(false);
        uiIcon.SetActiveScale(false);
        CloseDialog();
        ResetPosition();
    }

    /// <summary>
    /// For both icon types disName carries the icon's name, and for HEAD_DIALOG value carries the
    /// text's ID.
    /// </summary>
    public override void UpdateHeadUI(
        MapObject mapObject, string? disName, Hud_Type type, int value = 0, float value1 = 0, bool bshow = false,
        Snapshot? serMapObj = null, MonsterTemplate? mobj = null)
    {
        base.UpdateHeadUI(mapObject, disName, type, value, value1, bshow, serMapObj, mobj);
        switch (type)
        {
            case Hud_Type.HEAD_DIALOG: ShowDialogTalk(value); break;
            case Hud_Type.HEAD_ICON: SetHeadIcon(disName); break;
            case Hud_Type.HEAD_NPC_ICON: ShowNpcIcon(disName); break;
        }

        ResetPosition();
    }

    public virtual void ShowNpcIcon(string? icon)
    {
        EnsureInit();
        uiNpcIcon.SetActiveScale(!string.IsNullOrEmpty(icon));
        if (string.IsNullOrEmpty(icon)) return;

        uiNpcIcon.ShowFitted(icon);
        uiNpcIcon.Object.LocalPosition = IconLow;
        // Added once and kept, so showing another icon doesn't pile up tweens. It swings between
        // heights 85 and 95, half a second each way.
        NpcIconTP ??= uiNpcIcon.Object.Add<TweenPosition>(
            static bob =>
            {
                bob.From = IconLow;
                bob.To = IconHigh;
                bob.Duration = BobSeconds;
                bob.Style = TweenStyle.PingPong;
            });
        resettable();
    }

    public virtual void SetHeadIcon(string? iconname)
    {
        EnsureInit();
        uiIcon.SpriteName = iconname ?? "";
        // Judged by the name read back from the sprite, with null already turned into an empty
        // one.
        uiIcon.SetActiveScale(uiIcon.SpriteName != "");
        ResetPosition();
    }

    public virtual void ShowDialogTalk(int contentid)
    {
        EnsureInit();
        if (dialogContent is null) return;

        dialogContent.SetActiveScale(true);
        dialogContent.Text = Plain(LanguageTemplateData.GetString(contentid));
        if (!dialogContent.Object.ActiveInHierarchy) return;

        // 20 characters stay for 3 seconds, 21 to 99 for 5, and 100 or more for 10.
        MsgManager.Instance.StartRoutine(HideDialogTalk(dialogContent.Text.Length switch { <= 20 => 3, < 100 => 5, _ => 10 }));

        // The template's width is where a long text wraps; a short one gets a small bubble.
        dialogContent.Width = dialogWidth;
        // Measured after the full width is set, or the text would wrap at the last bubble's width.
        // A printed width of 80.3 gives 81 + 10 = 91, and the background then becomes 101 wide.
        dialogContent.Width = MathF.Ceiling(dialogContent.PrintedSize.X) + TextMargin;
        dialogBg?.Size = dialogContent.Size + BubbleMargin;
        resettable();
    }

    /// <summary>After that time, or as soon as a talk begins.</summary>
    public virtual IEnumerator HideDialogTalk(float time)
    {
        // CloseDialog raises dialogNumber. If this holds 4 and Clear makes it 5 meanwhile, the
        // routine ends without closing anything.
        int shown = dialogNumber;
        double end = Time.Now + time;
        while (Time.Now < end && !Attention.IsTakenFrom(Urgency.Decision)) yield return null;

        // A cleared display may speak for another monster by now.
        if (shown == dialogNumber && dialogContent.Exists()) CloseDialog();
    }

    protected override void OnArranged()
    {
        base.OnArranged();
        // The bubble sits above the grid, but never lower than 14: a grid top of 40 gives 54, a
        // negative one gives 14.
        float bottom = Math.Max(uiGrid.Room.Max.Y, 0) + BubbleLift;
        dialogContent?.Object.LocalPosition = new Vector3(0, bottom, 0);

        // Its place is also that of a quest's mark, which matters more.
        bool isPlaceTaken = IsSpeaking || uiIcon.Object.LocalScale != Vector3.Zero;
        // Hidden by alpha and not by scale, so that ShowNpcIcon's own choice survives and the mark
        // returns when the place is free.
        uiNpcIcon.Alpha = isPlaceTaken ? 0 : 1;
        panel.Ceiling = IsSpeaking && OwnStanding == Standing.Target ? BelowBossBar : null;
        if (!IsSpeaking) return;

        // The wider of grid and bubble counts: a label of width 91 needs 45.5 + 10 = 55.5 on each
        // side, so a grid reaching to 40 doesn't matter.
        float half = Math.Max(uiGrid.Room.Max.X, dialogContent!.Width / 2 + BubbleMargin.X);
        panel.Room = new Bounds2(new Vector2(-half, 0), new Vector2(half, bottom + dialogContent.Height + BubbleMargin.Y));
    }

    private void CloseDialog()
    {
        dialogNumber++;
        dialogContent.SetActiveScale(false);
        // Emptying the text is what ends IsSpeaking; hiding the label alone would leave the
        // monster speaking.
        dialogContent?.Text = "";
        resettable();
    }
}
