/*
 * Keeps track of which magic weapons a character fights with and turns them into attributes. A
 * weapon lies either in the bag or in a slot; the main one stays in the bag and is known by its id
 * alone. Requests and item moves shift weapons between these places, tell the client, and then
 * call Changed, which recalculates the attributes and the red dot. During that, AddAttributes and
 * AddBoosts read the weapons back. Event handlers give new items their growth, notice when the
 * main weapon has left the bag, and arm the bots.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>Magic weapons: the main one, those in the five slots, and what the formation passes on from them.</summary>
public sealed partial class MagicWeaponFeature : Feature
{
    private const int WeaponType = 9;
    /// <summary>
    /// Both go out in TellMain, and a request of type CancelMain asks to have no main weapon.
    /// </summary>
    private const int SetMain = 1, CancelMain = 2;
    /// <summary>
    /// What has happened to the slot, as the Status of a ResEquipmentGoodMessage.
    /// </summary>
    private const int PutOn = 1, Replaced = 2, TakenOff = 3;
    private const int RedPoint = 30;
    private const int BotsFromLevel = 20;

    public override void Describe(Player player, PlayerAttribute record)
    {
        record.weaponFormatoinLevel = player.Character.FormationLevel;
        record.weapon.AddRange(player.Character.WeaponSlots.Values.Select(weapon => Describe(player, weapon)));
    }

    public override void AddLooks(Role role, PlayerAttribute record) => record.fightWeapon = role.Character.Companion;

    [Ranks(Measure.MagicWeapons)]
    private static Rank RankOf(Character character) =>
        character.WeaponSlots.Values.Append(character.MainWeapon).Sum(weapon => weapon?.Weapon?.Level ?? 0);

    public override void DescribeItem(Item item, ItemAttribute record)
    {
        if (item.Weapon is not { } weapon) return;

        record.level = weapon.Level;
        record.exp = weapon.Exp;
        record.skillId.AddRange(weapon.SkillKeys);

        // A magic weapon's attack is elemental, and so worth the same to every occupation.
        record.fight = AttributesOf(item).Sum(attribute => WeaponFormulas.Power(attribute.Type, attribute.Value, job: 0));
    }

    public override void AddAttributes(Character character, Sheet sheet)
    {
        // Without a row for the formation level, no weapon passes on any attribute.
        if (character.IsBot || FormationOf(character) is not { } formation) return;

        if (character.MainWeapon is { } main) Add(main, formation.Float("q_ratiomajor"));
        foreach (Item weapon in character.WeaponSlots.Values) Add(weapon, formation.Float("q_ratiominor"));

        void Add(Item weapon, float ratio)
        {
            foreach ((int type, int value) in AttributesOf(weapon))
            {
                // The power is worked out from the share, not from the weapon's full value, and
                // for the character's own job.
                int amount = WeaponFormulas.Share(value, ratio);
                sheet.AddWorth((Stat)type, amount, WeaponFormulas.Power(type, amount, character.Job));
            }
        }
    }

    // The window's figure leaves the skills out, and so does the power.
    public override void AddBoosts(Role role, Sheet sheet)
    {
        if (role.Character is not { IsBot: false, MainWeapon.Weapon: { } main }) return;

        foreach ((int type, int level) in main.Skills)
        {
            sheet.Add(Tables["srv_WeaponSkill"].Find("id", type)?.Text("attributes") ?? "", level);
        }
    }

    /// <summary>Moves a weapon of the bag into the slot of its element.</summary>
    internal bool PutIntoSlot(Player player, Item weapon, TableRow row)
    {
        if (!player.IsFitFor(weapon, row, Server.Now)) return false;

        Character character = player.Character;
        int slot = row.Int("s_subType");
        Item? replaced = character.WeaponSlots.GetValueOrDefault(slot);
        // The old weapon needs a place while the new one is still in the bag, so a full bag
        // refuses the exchange, with nothing changed yet.
        if (replaced is not null && !Return(player, slot)) return false;
        // A slotted weapon can't be the main one, because MainWeapon looks in the bag.
        if (character.MainWeaponId == weapon.Id) MakeMain(character, null);

        // The client moves the record that it has in the bag, so that must still be there.
        player.Send(new ResEquipmentGoodMessage
        {
            Status = replaced is null ? PutOn : Replaced,
            EquipID = weapon.Id,
            EquipPosType = slot,
            UnequipID = replaced?.Id ?? 0,
        });
        // The weapon enters the slot before it leaves the bag, so at no moment is it missing from
        // both.
        character.WeaponSlots[slot] = weapon;
        weapon.Bound = true;
        Bag.Take(character, weapon.Id, 1);
        Changed(character);
        return true;
    }

    /// <summary>False when no slot holds that weapon.</summary>
    internal bool TakeFromSlot(Player player, long id)
    {
        if (SlotOf(player, id) is not { } slot) return false;

        // A full bag still gives true: the weapon was found, and Return has already refused the
        // player.
        if (Vacate(player, slot)) Changed(player);
        return true;
    }

    /// <summary>
    /// The cast makes "in no slot" null; a plain int would give 0, which looks like a slot.
    /// </summary>
    private static int? SlotOf(Character character, long id) =>
        character.WeaponSlots.Where(slot => slot.Value.Id == id).Select(slot => (int?)slot.Key).FirstOrDefault();

    /// <summary>
    /// Looks in the bag and in the slots; null if the character has no magic weapon of that id.
    /// </summary>
    private static Item? Find(Character character, long id) =>
        character.MagicWeapons.FirstOrDefault(weapon => weapon.Id == id);

    /// <summary>
    /// Takes the first and the last number of each entry: "3_120,4_50" becomes (3, 120) and (4,
    /// 50). Entries without an underscore are skipped, so a null text gives an empty list.
    /// </summary>
    private static List<(int Type, int Value)> Read(string? attributes) =>
        [.. (attributes ?? "").Split(',')
            .Where(entry => entry.Contains('_'))
            .Select(entry => entry.Numbers('_'))
            .Select(fields => (fields[0], fields[^1]))];

    /// <summary>
    /// Null leaves the character without a main weapon. The attributes are not touched here, so
    /// callers recalculate them afterwards.
    /// </summary>
    private static void MakeMain(Character character, Item? weapon)
    {
        character.MainWeaponId = weapon?.Id ?? 0;
        TellMain(character);
        character.AnnounceCompanion();
    }

    private static void TellMain(Character character) =>
        character.Send(
            new ResFightWeaponMessage { weaponid = character.MainWeaponId, type = character.MainWeaponId == 0 ? CancelMain : SetMain });

    private TableRow? FormationOf(Character character) =>
        Tables["WeaponFormationTemplate"].Find("q_ID", character.FormationLevel);

    /// <summary>
    /// Null for an item without a row. Eat looks up foods here too, for the experience they give.
    /// </summary>
    private TableRow? KindOf(int itemId) => Tables["MagicWeaponTemplate"].Find("q_ID", itemId);

    /// <summary>
    /// Only for items that have a Weapon. The item's own row gives the base values, the weapon's
    /// kind the growth, and both go in with the level.
    /// </summary>
    private List<(int Type, int Value)> AttributesOf(Item weapon) => WeaponFormulas.Attributes(
        Read(Bag.RowOf(weapon.ModelId)?.Text("s_attributeindex")),
        Read(KindOf(weapon.ModelId)?.Text("q_growthvalue")),
        weapon.Weapon!.Level);

    private ItemAttribute Describe(Character owner, Item weapon)
    {
        ItemAttribute record = Bag.Describe(weapon);
        record.equipWeapon = owner.WeaponSlots.ContainsValue(weapon) ? 1 : 0;
        return record;
    }

    /// <summary>
    /// Back into the bag. The client must hear of that before the slot is emptied, or it would celebrate a new weapon.
    /// </summary>
    private bool Return(Player player, int slot)
    {
        // The slot must hold a weapon. If the bag has no room, the weapon stays where it is.
        if (!Bag.TryPut(player, player.Character.WeaponSlots[slot], player.Character.Bag))
            return player.Refuse(BagText.Full);

        return player.Character.WeaponSlots.Remove(slot);
    }

    private bool Vacate(Player player, int slot)
    {
        // Read beforehand, since the slot is empty after Return.
        long id = player.Character.WeaponSlots[slot].Id;
        if (!Return(player, slot)) return false;

        player.Send(new ResEquipmentGoodMessage { Status = TakenOff, EquipID = id, EquipPosType = slot });
        return true;
    }

    /// <summary>
    /// To be called after the weapons, levels or formation have changed, since both steps read the
    /// new state.
    /// </summary>
    private void Changed(Character character)
    {
        Attributes.Recalculate(character);
        LightRedPoint(character);
    }

    private void LightRedPoint(Character character)
    {
        if (character.MainWeapon is { } main)
        {
            // Takes the best weapon, not the sum: if one could eat 4 pieces and another 7, the
            // figure is 7.
            character.SetGrowthDot(
                RedPoint, character.WeaponSlots.Values.Append(main).Max(weapon => MealsFor(character, weapon)));
        }
        else
        {
            // With no main weapon, the dot shows that there is one to choose.
            character.SetRedPoint(RedPoint, character.MagicWeapons.Any());
        }
    }

    // No weapon counts twice: the main one leaves its slot, and one that takes a slot is the main one no longer.
    [Handles(SessionState.Playing)]
    private void OnChooseMain(Player player, ReqFightWeaponMessage request)
    {
        Item? weapon = request.type == CancelMain ? null : Find(player, request.weaponid);
        if (weapon is null && request.type != CancelMain)
        {
            player.Tell(ItemText.Gone);
            return;
        }

        // The main weapon has to lie in the bag, so one from a slot goes back first. If the bag is
        // full, the choice fails and the old main weapon stays.
        if (weapon is not null && SlotOf(player, weapon.Id) is { } slot && !Vacate(player, slot)) return;

        MakeMain(player, weapon);
        Changed(player);
    }

    [On]
    private void OnItemMade(ItemMade made)
    {
        if (made.Row.Int("s_type") != WeaponType) return;

        // Having a Weapon is what marks an item as magic everywhere else. It starts at level 1
        // with each passive skill of its kind at 1.
        made.Item.Weapon = new WeaponGrowth();
        foreach (int skill in KindOf(made.Item.ModelId)?.Numbers("q_passiveSkill") ?? [])
            made.Item.Weapon.Skills[skill] = 1;
    }

    [On]
    private void OnBagChanged(BagChanged changed)
    {
        Character character = changed.Character;
        // An id without an item means that the main weapon has left the bag, so it is cancelled
        // and its attributes go.
        if (character is { MainWeaponId: not 0, MainWeapon: null })
        {
            MakeMain(character, null);
            Attributes.Recalculate(character);
        }

        // Runs at every change, since food coming or going alters the figure even when the weapons
        // stay the same.
        LightRedPoint(character);
    }

    [On]
    private void OnRealmRaised(RealmRaised raised) => LightRedPoint(raised.Character);

    // The role's record has room only for the kind of the main weapon.
    [On]
    private void OnEntered(Entered entered)
    {
        if (entered.Player.Character.Companion != 0) TellMain(entered.Player);
        LightRedPoint(entered.Player);
    }

    [On]
    private static void OnMeasuring(Measuring measuring)
    {
        // The highest level among the weapons in the bag and in the slots, or 0 without any.
        if (measuring.Objective is { Goal: Goal.Function, Key: WeaponRaised.Function } objective)
            objective.Reached = measuring.Character.MagicWeapons.Select(weapon => weapon.Weapon!.Level).DefaultIfEmpty().Max();
    }

    // For whoever meets them.
    [On(Order.Late)]
    private void ArmBots(Started _)
    {
        // Kinds without growth values are not handed out.
        int[] kinds = [.. Tables["MagicWeaponTemplate"].Where(row => row.Text("q_growthvalue") != "").Select(row => row.Int("q_ID"))];
        // A bot that already has a main weapon keeps it.
        foreach (Character bot in Roster.Bots.Where(bot => bot is { Level: >= BotsFromLevel, MainWeaponId: 0 }))
        {
            Item weapon = Bag.Make(new Amount(Dice.Pick(kinds), 1))[0];
            bot.Bag.Items.Add(weapon);
            // Set directly, without MakeMain and its messages. Nor is anything recalculated, since
            // AddAttributes and AddBoosts pass over bots.
            bot.MainWeaponId = weapon.Id;
        }
    }
}
