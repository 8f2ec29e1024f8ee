using com.proto;

namespace Kel;

public partial class AnimalObject
{
    protected WeaponObject? weapon;
    protected WeaponObject? weapon2;
    protected GoodsTemplate? weaponData;
    protected int artifactWeaponID;
    protected int artifactWeaponModelId;

    public Dictionary<EquipPos, Goods> Equipment { get; } = [];

    /// <summary>The model of the worn weapon, also while an artifact is shown in its place.</summary>
    public int WeaponModelID { get; set; }

    public int WeaponModelID2 { get; set; }

    /// <summary>The item row of the worn weapon. Setting it changes what the hands hold.</summary>
    public GoodsTemplate? WeaponData
    {
        get => weaponData;
        set
        {
            weaponData = value;
            SetWeaponModelID(value?.c_artModelid ?? 0, BindPoints.Weapon);
            if (value is not { c_artModelid01: 0 })
                SetWeaponModelID2(value?.c_artModelid01 ?? 0, BindPoints.SecondWeapon);
        }
    }

    public int ArtifactWeaponID
    {
        get => artifactWeaponID;
        set
        {
            artifactWeaponID = value;
            ArtifactWeaponModel = ArtifactTemplateData.GetModleID(value, Job, Gender);
        }
    }

    /// <summary>Shown in place of the worn weapon; 0 for none.</summary>
    public int ArtifactWeaponModel
    {
        get
        {
            if (artifactWeaponModelId == 0 && artifactWeaponID != 0)
                artifactWeaponModelId = ArtifactTemplateData.GetModleID(artifactWeaponID, Job, Gender);
            return artifactWeaponModelId;
        }

        set
        {
            artifactWeaponModelId = value;
            if (value == 0) artifactWeaponID = 0;
            SetWeaponModelID(WeaponModelID, BindPoints.Weapon);
        }
    }

    /// <summary>Whether there is a weapon object afterwards.</summary>
    public virtual bool SetWeaponModelID(int weaponModelID, int bindType = BindPoints.Weapon)
    {
        WeaponModelID = weaponModelID;
        return Wield(ref weapon, ArtifactWeaponModel != 0 ? ArtifactWeaponModel : weaponModelID, bindType);
    }

    public virtual bool SetWeaponModelID2(int weaponModelID2, int bindType = BindPoints.SecondWeapon)
    {
        WeaponModelID2 = weaponModelID2;
        return Wield(ref weapon2, weaponModelID2, bindType);
    }

    public virtual GoodsUpTemplate? GetWeaponStrongData() => null;

    public Goods? GetEquip(long goodsid)
    {
        // PERF: buttons look for the chosen item many times a second.
        foreach ((_, Goods item) in Equipment)
        {
            if (item.ID == goodsid) return item;
        }

        return null;
    }

    public Goods? GetEquip(EquipPos pos) => Equipment.GetValueOrDefault(pos);

    public virtual Goods? DeleteEquip(EquipPos pos)
    {
        if (!Equipment.Remove(pos, out Goods? item)) return null;

        if (pos == EquipPos.WEAPON) WeaponData = null;
        return item;
    }

    public virtual void AddEquipment(Goods item)
    {
        var slot = (EquipPos)item.EquipPosition;
        Equipment[slot] = item;
        if (slot == EquipPos.WEAPON) WeaponData = item.GoodsBaseInfo;
    }

    public virtual void AddEquipment(List<Equipment> records)
    {
        foreach (EquipPos gone in Equipment.Keys.Except(records.Select(record => (EquipPos)record.EuipPOS)).ToArray())
            DeleteEquip(gone);
        foreach (Equipment record in records)
        {
            if (!GoodsTemplateData.HasTemplate(record.CharEuipID))
            {
                Log.Error($"客户端找不到物品配置：{record.CharEuipID}");
                continue;
            }

            // A snapshot says nothing of binding and recasting, so an item that is worn already keeps what it knows.
            Goods item = GetEquip((EquipPos)record.EuipPOS) is { } worn && worn.ID == record.id
                ? worn
                : new Goods { Amount = 1 };
            item.SetBaseInfo(record);
            item.lasthastime = record.losttime;
            item.suitType = record.suitType;
            item.EquipPosition = record.EuipPOS;
            AddEquipment(item);
        }
    }

    private bool Wield(ref WeaponObject? held, int modelID, int bindType)
    {
        if (modelID == 0)
        {
            if (!held.Exists()) return false;

            // The object stays for the next weapon, and must not remember this one.
            held.DestroyModel();
            held.ClearData();
            return true;
        }

        held = HangPart(held, "Weapon", GetBindPos(bindType));
        held.BindType = bindType;
        held.Role = this;
        held.SetModelID(modelID);
        return true;
    }
}
