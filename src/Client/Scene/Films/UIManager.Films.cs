/*
 * Opens the remark window for a known trigger, setting its static id first.
 */
namespace Kel;

public sealed partial class UIManager
{
    public bool OpenTriggerCaseUI(int triggerId)
    {
        if (!TriggerCaseTemplateData.IsTriggerIdAalid(triggerId)) return false;

        UITriggerCase.id = triggerId;
        return OpenWindow(UI_ID_ENUM.UITriggerCase);
    }
}
