namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class HUDText
{
    private const int UsualFontSize = 32;

    public void Init(int labDeep)
    {
        this.labDeep = labDeep;
        Object.SetActive(true);
    }

    public void Add(object obj, Color c, float stayDuration) =>
        Add(obj, c, stayDuration, ShowHUDType.CENTER, Color.Clear, Color.Clear, false, Color.Clear, LabelEffect.None, UsualFontSize);
}
