/*
 * Turns an AchCondition into one coloured line that ends in its progress. Of chooses the language
 * text by the condition's type and, for attributes, by its key too; the local Line fills in the
 * arguments and appends the two numbers. A type or attribute without a case gives an empty string.
 */
using com.proto;

namespace Kel;

/// <summary>Puts the condition of an achievement or a title into words.</summary>
internal static class ConditionText
{
    private const int KillType = 2;
    private const int UseItemType = 12;
    private const int AttributeType = 18;
    private const int DescribedType = 21;

    private const int LevelKey = 1;
    private const int PowerKey = 18;
    private const int RealmKey = 20;
    private const int LoginDaysKey = 27;
    private const int VipKey = 33;

    private const int KillText = 780001;
    private const int PowerText = 780002;
    private const int VipText = 780003;
    private const int LevelText = 780004;
    private const int LoginDaysText = 780005;
    private const int RealmText = 780006;
    private const int DescribedText = 780007;
    private const int UseItemText = 780008;

    public static string Of(AchCondition condition)
    {
        // Its meaning hangs on the type: a monster's id for kills, an item's id for uses, one of
        // the Key constants for attributes.
        int key = condition.key;
        long reached = condition.curValue;
        long goal = condition.value;
        bool isMet = reached >= goal;
        return (condition.type, key) switch
        {
            (KillType, _) => Line(KillText, reached, goal, MonsterName(key), goal),
            (UseItemType, _) => ItemName(key) is { } name ? Line(UseItemText, reached, 1, name) : "",
            (AttributeType, LevelKey) => Line(LevelText, reached, goal, goal),
            (AttributeType, PowerKey) => Line(PowerText, reached, goal, goal),
            (AttributeType, RealmKey) => Line(RealmText, isMet ? 1 : 0, 1, RealmName((int)goal)),
            (AttributeType, LoginDaysKey) => Line(LoginDaysText, reached, goal, goal),
            (AttributeType, VipKey) => Line(VipText, reached, goal, goal),
            (DescribedType, _) => Line(DescribedText, reached, goal, condition.info),
            _ => "",
        };

        // The colour follows isMet, not the numbers shown. For a realm the goal is an id, so
        // reached 5 of goal 7 reads 0/1 in red, and from 7 on 1/1 in green.
        string Line(int textId, long shown, long of, params ReadOnlySpan<object?> arguments) =>
            $"[4d393a]{string.Format(LanguageTemplateData.GetString(textId), arguments)}（[{(isMet ? "00ff00" : "ff0000")}]{shown}[-]/{of}）[-]";
    }

    private static string MonsterName(int id) =>
        LanguageTemplateData.GetString(MonsterTemplateData.GetTemplate(id)?.q_showname ?? 0);

    /// <summary>
    /// An unknown realm only leaves the name empty; the line itself still appears.
    /// </summary>
    private static string RealmName(int id) =>
        RealmUpTemplateData.HasTemplate(id) ? HolyManager.GetRealmName(id, true, false, false) : "";

    /// <summary>
    /// Null makes Of drop the whole line.
    /// </summary>
    private static string? ItemName(int id)
    {
        if (GoodsTemplateData.FindTemplate(id) is { } goods) return goods.DisplayName;

        Log.Error($"配置的道具Id{id}不存在");
        return null;
    }
}
