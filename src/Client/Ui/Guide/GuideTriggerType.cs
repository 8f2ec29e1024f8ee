/*
 * Numbers the kinds of event a guide trigger can name; 5 is unassigned.
 */
namespace Kel;

public enum GuideTriggerType
{
    OtherGuide = 0,
    TaskAccept = 1,
    TaskComplete = 2,
    TaskRunning = 3,
    TaskFail = 4,
    AcceptTask = 6,
    FinishTask = 7,
    FinishTaskReally = 8,
    Level = 9,
    TaskEndPoint = 10,
}
