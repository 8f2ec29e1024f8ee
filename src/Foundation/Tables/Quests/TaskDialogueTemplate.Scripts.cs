/*
 * Holds the lines of quest dialogue by q_id, with lookup left to the inherited table class.
 */
namespace Kel;

/// <summary>A line of quest dialogue.</summary>
[ConfigStructAttr]
public sealed class TaskDialogueTemplate : ITemplate<int>
{
    public int q_id;
    public string q_dialogue_txt = "";

    public int GetKey() => q_id;
}

public sealed class TaskDialogueTemplateData : TemplateDict<int, TaskDialogueTemplate>;
