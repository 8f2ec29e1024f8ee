/*
 * Animates waiting dots: SetTips stores the text and starts the run, Update advances it, and
 * OnDisable ends it, so SetTips must be called again after each disabling.
 */
namespace Kel;

/// <summary>Lets dots run behind the text of its object's label while the player waits.</summary>
public sealed class HelperTips : Component
{
    private const float SecondsPerStep = 0.3f;
    private const int MostDots = 3;

    private Label? lab;
    private string data = "";
    private bool bInit;
    private float temp;
    private int step;

    public void SetTips(string text)
    {
        lab = Get<Label>();
        if (lab is not null) lab.Text = data = text;
        bInit = true;
    }

    public override void Update()
    {
        if (!bInit) return;

        temp += Time.DeltaTime;
        if (temp <= SecondsPerStep) return;

        temp = 0;
        if (lab is null) return;

        // Counts 1, 2, 3, 0 and round again, so every fourth step shows the bare text.
        step = (step + 1) % (MostDots + 1);
        lab.Text = data + new string('.', step);
    }

    public override void OnDisable()
    {
        bInit = false;
        data = "";
        temp = 0;
        step = 0;
    }
}
