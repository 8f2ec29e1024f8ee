namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class Helper
{
    public string GetQuestStateStr(EQuestState state) => Text(state switch
    {
        EQuestState.None => 700065,
        EQuestState.NeeDTalk or EQuestState.Doing => 700064,
        EQuestState.Over => 700063,
        _ => 0,
    });
}
