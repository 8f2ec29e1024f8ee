/*
 * Turns hit points into a layer number and that layer's fill. Show sets the goal and Update moves
 * the shown pair towards it, half a second per layer, redrawing as it goes.
 */
namespace Kel;

/// <summary>
/// Hit points cut into layers of changing colour. A loss drains them one after the other; a gain is drawn at once.
/// </summary>
public sealed class LayeredBar : Component
{
    private const float DrainSeconds = 0.5f;

    private static readonly RecentTexts<int> Counts = new(static layers => layers < 1 ? "" : $"x{layers}");

    /// <summary>The last layer, or the one under the visible one.</summary>
    public Sprite sp_bg => field ??= Find<Sprite>("background");

    public Sprite sp_bg1 => field ??= Find<Sprite>("background1");
    public Label bloodValue => field ??= Find<Label>("BloodValue");

    private long _hp;
    private bool _isFull;
    private (int Layer, float Fill) _shown, _goal;
    private float _drainsFrom;
    private float _seconds;

    /// <param name="atOnce">The bar has shown somebody else so far.</param>
    public void Show(long hp, long maxHp, int layers, bool atOnce)
    {
        if (maxHp <= 0) return;

        // With 650 of 1000 points and 4 layers this is 2.6: layer 3, filled to 0.6. Exactly 2.0 is
        // layer 2, full; zero is layer 1, empty.
        double filled = (double)Math.Clamp(hp, 0, maxHp) * Math.Max(layers, 1) / maxHp;
        int layer = Math.Max((int)Math.Ceiling(filled), 1);
        _goal = (layer, (float)(filled - (layer - 1)));
        // Pairs compare by layer first, then by fill, so the shown bar never starts below its
        // goal.
        if (atOnce || hp > _hp || _goal.CompareTo(_shown) > 0) _shown = _goal;
        _hp = hp;
        _isFull = hp >= maxHp;
        // A new loss during a drain goes on from the visible fill with a fresh half second.
        _drainsFrom = _shown.Fill;
        _seconds = 0;
        Draw();
    }

    public override void Update()
    {
        if (_shown == _goal) return;

        _seconds += Time.DeltaTime;
        bool isLast = _shown.Layer == _goal.Layer;
        // Layers above the goal's empty completely; the goal's own stops at its fill.
        float end = isLast ? _goal.Fill : 0;
        if (_seconds < DrainSeconds)
            _shown.Fill = float.Lerp(_drainsFrom, end, Ease.OutQuad.At(_seconds / DrainSeconds));
        else if (isLast) _shown = _goal;
        else
        {
            _shown = (_shown.Layer - 1, 1);
            _drainsFrom = 1;
            _seconds = 0;
        }

        Draw();
    }

    private void Draw()
    {
        (int layer, float fill) = _shown;
        // Full health counts every layer, otherwise only those beneath the visible one: x4 when
        // full, x2 at 2.6.
        bloodValue.Text = Counts[_isFull ? layer : layer - 1];
        sp_bg1.Enabled = layer > 1;
        sp_bg1.SpriteName = GetGround(layer);
        sp_bg1.FillAmount = fill;
        (sp_bg.SpriteName, sp_bg.FillAmount) = layer > 1 ? (GetGround(layer - 1), 1) : (GetGround(1), fill);
    }

    /// <summary>
    /// The pictures repeat every four layers, except that layer 1 has its own, unlike 5 or 9.
    /// </summary>
    private static string GetGround(int layer) => (layer % 4) switch
    {
        0 => "BOSSZ",
        1 => layer == 1 ? "BOSSh" : "BOSShuang",
        2 => "bossLV",
        _ => "BOSSL",
    };
}
