/*
 * Puts the player's state within reach of outside callers through small public calls. ScriptData
 * is a text store that lasts as long as the player object, while the bag and warehouse views are
 * built anew from PackegGoods and InventoryGoods at each call. SetRoleDir and UpdatePackGoods
 * leave their results in fields instead of returning them. SendReqCanUseMsg has the longest path:
 * it claims a turn, faces the target, lets EditSkillTargetPos add the destination, sends, and then
 * advances the combo.
 */
using System.Collections;
using com.proto;

namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class Player
{
    public readonly Dictionary<string, string> ScriptData = [];

    public void AddScripData(string key, string value) => ScriptData[key] = value;

    /// <summary>
    /// Same effect as AddScripData: a missing key is created, an existing one overwritten. A null
    /// key throws here, whereas reading one gives "".
    /// </summary>
    public void ChangeDataValue(string key, string value) => ScriptData[key] = value;

    public string GetScriptDataValue(string? key) =>
        string.IsNullOrEmpty(key) ? "" : ScriptData.GetValueOrDefault(key, "");

    public int GetIntData(string? key) => PackedText.IntOrZero(GetScriptDataValue(key));

    public int GetAtckValue() => 0;

    public void StopFindWay()
    {
    }

    public void AddAuctionGood(Goods item)
    {
        RemoveAuctionItem(item.ID);
        AuctionSellList.Add(item);
    }

    public void ClearAuctionGood() => AuctionSellList.Clear();

    public void ErgodicCompound()
    {
        compoundDic.Clear();
        // Without a recipe table the loop is skipped and compoundDic stays empty.
        foreach (CompoundTemplate recipe in CompoundTemplateData.GetAll() ?? [])
            ErgodicCompoundCosume(recipe, recipe.q_targetgoods);
    }

    public bool IsCanRide() =>
        !SceneManager.Instance.CurMapNoRide && !IsBeHero && !IsJump && !IsRide && !GetBehavior(RoleBehavior.NoRide);

    public void SortPackage() => PackegGoods.Sort(ComperPackegPos);

    public void AddGoodsCD(CDGoods record) => KeepCooldown(GoodsCDList, record);

    public void AddTypeGoodsCD(CDGoods record) => KeepCooldown(TypeGoodsCDList, record);

    public void DeleteGoodsCD(Goods item)
    {
        if (item.GoodsBaseInfo is not { } row) return;

        (List<CDGoods> records, long key) = CooldownsOf(row);
        // Matches by the key that CooldownsOf derives from the row, not by the item's ID, so each
        // record under that key goes.
        records.RemoveAll(record => record.InType == key);
    }

    /// <summary>The last stack of each kind.</summary>
    public Dictionary<int, Goods> PackegGoodsDic => ByKind(PackegGoods);

    public Dictionary<int, Goods> InventoryGoodsDic => ByKind(InventoryGoods);

    /// <summary>What the bag window lists.</summary>
    public Dictionary<long, Goods> GetShowGoods() =>
        PackegGoods.Where(item => item.IsListed).ToDictionary(item => item.ID);

    /// <summary>In the bag, worn, or in the warehouse.</summary>
    public Goods? GetPlayerGoods(long id) => GetGoods(id) ?? GetGoodsInv(id);

    public Goods? GetGoodsPos(int modelId) => GetGoods(modelId);

    public Goods? GetStorageGoods(Predicate<Goods>? match) => InventoryGoods.Find(match ?? Any);

    /// <summary>The longer form of the request, which only scripts send.</summary>
    public void SendReqCanUseMsg(SkillTemplate skill, AnimalObject target, Action<AnimalObject>? callback)
    {
        // Without a turn nothing happens at all: no callback, no message, no combo step.
        if (!TakeTurnToRequest()) return;

        // Runs before the request is even built, so it says nothing about the server's answer.
        if (target.Exists()) callback?.Invoke(target);
        Face(target.Position);
        var request = new ReqCanUseSkillMessage
        {
            skillID = skill.ComboSkill.q_skillID,
            skillLv = skill.ComboSkill.q_skill_level,
            focusID = target.ID,
            dircetionY = (int)Heading,
            position = Object.LocalPosition.ToProtoVector3(),
        };
        request.targetID.Add(target.ID);
        EditSkillTargetPos(request, skill);
        request.Send();
        // Comes after the request has read ComboSkill, so the message names the step being cast
        // and not the following one.
        AdvanceCombo(skill);
    }

    public bool HasHotkey(HotKetType key) => HotKey_.ContainsKey(key);

    public int Curvipvalue { get; set; }

    public long GetNPCid() => npcID;

    public void SetNPCid(long id) => npcID = id;

    /// <param name="dir">In eighths of a turn to the left, from the east.</param>
    public void SetRoleDir(int dir, float rotaTime)
    {
        RotaTime = rotaTime;
        bTurn = true;
        // Dir 0 gives a yaw of 90 degrees, 2 gives 0 and 4 gives -90. Yaw 0 is the identity with W
        // = 1, so it still differs from the all-zero default that marks a dir outside 0 to 7.
        targetRotation = dir is >= 0 and < 8
            ? Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(90 - 45 * dir), 0, 0)
            : default;
        if (targetRotation == default) Log.Warning("设置方向 出  错");
    }

    public IEnumerator UpdatePackGoods() => Helper.DelayToInvokeDo(() => completeUpdate = true, 1);

    public void SetCharactorModelColor(Color color)
    {
        if (!MainModel.Exists()) Log.Warning("当前无角色模型！");
        else if (MainModel.Find("skin")?.Get<SkinnedMeshRenderer>()?.Material is { } material) material.Color = color;
        else Log.Warning($"{MainModel.Name} has no skinned mesh renderer under 'skin'");
    }

    public static int ComperPackegPos(Goods a, Goods b) => a.PackegPos.CompareTo(b.PackegPos);

    /// <summary>
    /// Groups keep the list's order, so after SortPackage the stack with the highest PackegPos
    /// stands for its kind. Items without a base row are left out.
    /// </summary>
    private static Dictionary<int, Goods> ByKind(List<Goods> container) =>
        container
            .Where(item => item.GoodsBaseInfo is not null)
            .GroupBy(item => item.goodindex)
            .ToDictionary(kind => kind.Key, kind => kind.Last());

    public void EditSkillTargetPos(ReqCanUseSkillMessage request, SkillTemplate? skill)
    {
        // A skill with moveType 0 leaves the request's destination unset.
        if (skill is null or { moveType: 0 }) return;

        // With nothing selected, the player's own position is the starting value and the object
        // passed on is null.
        MapObject? selected = UIManager.Instance.SelectObject;
        request.destination = GetPositionBySkill(skill, selected?.Position ?? Position, selected).ToProtoVector3();
    }
}
