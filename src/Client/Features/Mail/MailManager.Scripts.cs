namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class MailManager
{
    public int GetSecondaryType() => SequencePart(1);

    public int GetDetailedTarget() => SequencePart(2);

    public void ResetStartSequence() => startSequence = "";
}
