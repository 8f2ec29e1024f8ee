/*
 * Unpacks one step of a camera shake from text with fields parted by bars. The constructor checks
 * the number of fields and parses the duration; the four vectors stay text and are parsed at each
 * access.
 */
namespace Kel;

/// <summary>One step of a camera shake.</summary>
public sealed class ShakeItemData
{
    public float q_durationTime;
    public string q_amplitudePos;
    public string q_frequencyPos;
    public string q_amplitudeRotate;
    public string q_frequencyRotate;

    /// <exception cref="FormatException">The text is not "seconds|x,y,z|x,y,z|x,y,z|x,y,z".</exception>
    public ShakeItemData(string text)
    {
        // More than five fields are accepted, and the extra ones are ignored.
        if (text.Split('|') is not { Length: >= 5 } fields)
            throw new FormatException($"'{text}' has fewer than five fields.");

        q_durationTime = PackedText.StrictFloat(fields[0]);
        q_amplitudePos = fields[1];
        q_frequencyPos = fields[2];
        q_amplitudeRotate = fields[3];
        q_frequencyRotate = fields[4];
    }

    /// <summary>
    /// Parsed anew on each read, so keep the value when using it every frame.
    /// </summary>
    public Vector3 AmplitudePos => q_amplitudePos.ParseVector3();

    public Vector3 FrequencyPos => q_frequencyPos.ParseVector3();

    public Vector3 AmplitudeRotate => q_amplitudeRotate.ParseVector3();

    public Vector3 FrequencyRotate => q_frequencyRotate.ParseVector3();
}
