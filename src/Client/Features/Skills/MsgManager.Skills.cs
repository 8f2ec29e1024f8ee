/*
 * Wraps the skill id in a request to learn it and sends that at once.
 */
using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    public void SendLearnSkill(int skillID) => new ReqLearnSkillMessage { skillId = skillID }.Send();
}
