namespace Kel;

/// <summary>A link in a talk: an icon and an orange text.</summary>
public sealed class UINPCSelecLink : Component
{
    /// <param name="desc">A language id; -1 shows <paramref name="descstring"/>.</param>
    public void SetInfo(string iconID, int desc, string descstring)
    {
        Find<Sprite>("Icon").ShowFitted(iconID);
        Find<Label>("Label").Text = $"[f47518]{(desc == -1 ? descstring : LanguageTemplateData.GetString(desc))}[-]";
    }
}
