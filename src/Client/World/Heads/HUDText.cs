/*
 * Keeps a list of floating labels and moves, scales and fades them by four shared curves. Add sums
 * a number into a recent text where it can; otherwise it finds a start, takes an entry from the
 * pool or makes one, fills its label and switches the curves to the new type. Update walks the
 * list from its end, moves each entry that still shows and returns those whose time is over to the
 * pool. The list stays ordered by movementStart, which the stacking of CENTER and TALK texts
 * relies on.
 */
using System.Globalization;

namespace Kel;

/// <summary>
/// The numbers and words that float away from a head. All texts of one layer follow the curves of the newest.
/// </summary>
public sealed partial class HUDText : Component
{
    private const int UsualLength = 10;
    private const int TalkFontSize = 18;
    private const float LabelScale = 20;
    private const float SmallestScale = 0.001f;
    private const float SummedWithin = 1;
    private const float StackBottom = -2000;
    private const float StackDrop = 50;
    private const float StackPitch = 0.875f;
    private const float CrowdedWithin = 0.35f;
    private const float RowPitch = 1500;
    private const int Rows = 4;

    public int labDeep;
    public FontFace font = FontFace.SansBold;

    /// <summary>For texts that bring no effect of their own.</summary>
    public LabelEffect effect;

    public Vector2[] offsetXCurve = [new(0, 0), new(3, 40)];
    public Vector2[] offsetYCurve = [new(0, 0), new(3, 40)];
    public Vector2[] scaleCurve = [new(0, 0), new(0.25f, 1)];
    public Vector2[] alphaCurve = [new(1, 1), new(2, 0)];

    private readonly List<Entry> mList = [];
    private readonly Stack<Entry> mUnused = [];
    private float lifeSpan;
    private int counter;
    private ShowHUDType curType;

    public bool isVisible => mList.Count > 0;

    /// <summary>
    /// With the initial curves this is max(3, 2, 0.25) = 3 seconds. FitCurves doesn't renew it, so
    /// entries are kept that long after their movement starts even if their curves end sooner.
    /// </summary>
    public override void OnCreate() =>
        lifeSpan = Math.Max(offsetYCurve[^1].X, Math.Max(alphaCurve[^1].X, scaleCurve[^1].X));

    /// <param name="obj">A text, or a number, which is added to one of the same sign from the last second.</param>
    public void Add(
        object obj, Color c, float stayDuration, ShowHUDType showPos, Color top, Color bot, bool isGrident, Color bordor,
        LabelEffect effect, int fontSize)
    {
        // Only float, int and long count as numbers; anything else, a string of digits included,
        // is shown as its text.
        float? number = obj switch { float real => real, int whole => whole, long whole => whole, _ => null };
        if (!Enabled || number == 0) return;
        // A summed number only changes an existing text, so this call's colours, size and stay go
        // unused.
        if (number is { } more && TrySum(more, showPos)) return;

        (Vector2 start, int row) = FreeStart(showPos);
        // Taken after FreeStart has searched, because the entry joins mList at once and could be
        // found as its own predecessor.
        Entry entry = TakeEntry(stayDuration);
        entry.val = number ?? 0;
        entry.showType = showPos;
        entry.start = start;
        entry.row = row;
        Label label = entry.label;
        label.Color = c;
        label.HasGradient = isGrident;
        label.GradientTop = top;
        label.GradientBottom = bot;
        (label.Effect, label.EffectColor) = effect == LabelEffect.None ? (this.effect, Color.Black) : (effect, bordor);
        label.FontSize = showPos == ShowHUDType.TALK ? TalkFontSize : fontSize;
        label.Text = number is { } shown ? Signed(shown) : obj.ToString() ?? "";
        label.Depth = labDeep;
        FitCurves(showPos);
        // Places the text at once; a reused label would otherwise keep its last position and alpha
        // until the next Update.
        Update();
    }

    /// <summary>Takes all texts away, so that the next owner of a pooled display doesn't show them.</summary>
    public void ClearAll()
    {
        while (isVisible) Delete(mList.Count - 1);
    }

    public override void OnDisable() => ClearAll();

    public override void Update()
    {
        double now = Time.RealtimeSinceStart;
        float height = StackBottom;
        for (int i = mList.Count - 1; i >= 0; i--)
        {
            Entry entry = mList[i];
            // Negative while the text still stays, which holds the position and alpha curves at
            // their first keys.
            float moved = (float)(now - entry.movementStart);

            // PERF: most texts have long faded when their time is over.
            if (entry.hasFaded && moved <= lifeSpan) continue;

            if (moved > lifeSpan || !entry.label.Exists()) Delete(i);
            else Move(entry, moved, ref height);
        }
    }

    /// <summary>
    /// Halves round to the even number: 2.5 gives "+2" and -3.5 gives "-4".
    /// </summary>
    private static string Signed(float number) => MathF.Round(number).ToString("+0;-0", CultureInfo.InvariantCulture);

    /// <summary>
    /// A text that closely follows another on the same way starts a row further: above it where texts fall, else below.
    /// </summary>
    private (Vector2 Start, int Row) FreeStart(ShowHUDType showPos)
    {
        for (int i = mList.Count - 1; i >= 0; i--)
        {
            Entry last = mList[i];
            if (last.showType != showPos || last.time + CrowdedWithin < Time.RealtimeSinceStart) continue;

            // After the fourth row it wraps to the first. A TOPLEFT text at Y -500 in row 0 is
            // followed by 1000, 2500 and 4000, then by 4000 + (0 - 3) * 1500 = -500 again.
            int row = (last.row + 1) % Rows;
            float pitch = showPos is ShowHUDType.TOPLEFT or ShowHUDType.TOPRIGHT ? RowPitch : -RowPitch;
            return (last.start with { Y = last.start.Y + (row - last.row) * pitch }, row);
        }

        return (FloatingPath.StartOf(showPos), 0);
    }

    private void Move(Entry entry, float moved, ref float height)
    {
        float x = FloatingPath.ValueAt(offsetXCurve, moved);
        float y = FloatingPath.ValueAt(offsetYCurve, moved);
        // Adding the stay makes this the time since Add, so a text grows in while it still stays.
        // The lower limit keeps the scale above zero.
        float scale = Math.Max(LabelScale * FloatingPath.ValueAt(scaleCurve, moved + entry.stay), SmallestScale);
        SceneObject text = entry.label.Object;
        entry.label.Alpha = FloatingPath.ValueAt(alphaCurve, moved);
        text.LocalScale = new Vector3(scale);

        // Those in the stack still hold up the others.
        entry.hasFaded = entry.showType is not (ShowHUDType.CENTER or ShowHUDType.TALK)
            && FloatingPath.HasFaded(alphaCurve, moved);
        height = Math.Max(height, y);
        switch (entry.showType)
        {
            case ShowHUDType.CENTER or ShowHUDType.TALK:
                text.LocalPosition = new Vector3(0, height - StackDrop, 0);
                // Raises the floor for the next older text. At scale 50 and label height 32 that
                // is 50 * 0.875 * 32 = 1400, so with y at 0 the newest sits at -50 and the one
                // before it at 1350.
                height += MathF.Round(scale * StackPitch * entry.label.Height);
                break;
            case ShowHUDType.TOPLEFT or ShowHUDType.BOTTOMLEFT or ShowHUDType.LEFT:
                text.LocalPosition = new Vector3(entry.start + new Vector2(-x, y), 0);
                break;
            case ShowHUDType.TOPRIGHT or ShowHUDType.BOTTOMRIGHT or ShowHUDType.RIGHT:
                text.LocalPosition = new Vector3(entry.start + new Vector2(x, y), 0);
                break;
        }
    }

    private bool TrySum(float number, ShowHUDType showPos)
    {
        for (int i = mList.Count - 1; i >= 0; i--)
        {
            Entry entry = mList[i];
            // Skips instead of stopping, since the list is ordered by movementStart and not by
            // time.
            if (entry.time + SummedWithin < Time.RealtimeSinceStart) continue;

            entry.showType = showPos;
            entry.label.Object.LocalPosition = Vector3.Zero;
            if (Math.Sign(entry.val) != Math.Sign(number)) continue;

            // The sum is kept unrounded: 1.4 and 1.4 show as "+3". The entry's time stays as it
            // was, so further hits don't prolong its life or the second in which it can be summed.
            entry.val += number;
            entry.label.Text = Signed(entry.val);
            return true;
        }

        return false;
    }

    private void FitCurves(ShowHUDType type)
    {
        if (type == curType) return;

        (offsetXCurve, offsetYCurve, scaleCurve, alphaCurve) = FloatingPath.Of(type);
        curType = type;
    }

    private Entry TakeEntry(float stay)
    {
        if (!mUnused.TryPop(out Entry? entry))
        {
            Label label = new SceneObject($"{counter++}", Object) { Layer = Object.Layer }.Add<Label>();
            label.Font = font;
            label.Resize = LabelResize.Free;
            label.EffectDistance = new Vector2(1.5f);
            label.Reserve(UsualLength);
            entry = new Entry(label);
        }

        entry.time = Time.RealtimeSinceStart;
        entry.stay = stay;
        entry.hasFaded = false;
        entry.label.Object.SetActive(true);
        // Searched only now that time and stay are set, as both make up movementStart. With
        // entries starting at 10 and 12, one that starts at 11 goes between them.
        int place = mList.Count;
        while (place > 0 && mList[place - 1].movementStart > entry.movementStart) place--;
        mList.Insert(place, entry);
        return entry;
    }

    private void Delete(int index)
    {
        Entry entry = mList[index];
        mList.RemoveAt(index);
        // A label destroyed from elsewhere must not reach the pool, or TakeEntry would hand it out
        // again.
        if (!entry.label.Exists()) return;

        entry.label.Object.SetActive(false);
        mUnused.Push(entry);
    }

    private sealed class Entry(Label label)
    {
        public readonly Label label = label;
        public double time;
        public float stay;
        public float val;
        public ShowHUDType showType;
        public Vector2 start;
        public int row;
        public bool hasFaded;

        public double movementStart => time + stay;
    }
}
