using com.proto;

namespace Kel;

/// <summary>
/// What the tables say about the record of a magic weapon. One without its rows has nothing and can do nothing.
/// </summary>
internal static class WeaponRecords
{
    extension(ItemAttribute weapon)
    {
        public GoodsTemplate? Goods => GoodsTemplateData.FindTemplate(weapon.modelId);

        /// <summary>Also the key of its slot.</summary>
        public int Element => weapon.Goods?.s_subType ?? 0;

        public IEnumerable<PassiveSkillTemplate> Skills =>
            weapon.skillId.Select(PassiveSkillTemplateData.FindTemplate).OfType<PassiveSkillTemplate>();

        public int SkillLevels => weapon.Skills.Sum(skill => skill.q_skilllevel);

        /// <summary>How many levels its skills can still gain.</summary>
        public int SkillRoom
        {
            get
            {
                int room = 0;
                foreach (string id in weapon.skillId)
                {
                    if (PassiveSkillTemplateData.FindTemplate(id) is { } skill) room += skill.q_max_level - skill.q_skilllevel;
                }

                return room;
            }
        }

        /// <summary>The items that its level takes.</summary>
        public int[] Foods => weapon.LevelRow()?.Foods ?? [];

        /// <summary>The weapon is below the top, and its master's realm allows the next level.</summary>
        public bool MayRise => weapon.Rise.IsReady;

        /// <summary>Whether it can take food.</summary>
        public Readiness Rise => weapon.LevelRow() is { q_exp: not 0 } row
            ? Readiness.FromRealm(row.q_jingjie)
            : Readiness.Not(NotReadyText.AtTop);

        public bool CanRiseNow => weapon.MayRise && Array.Exists(weapon.Foods, static food => Player.MainPlayer.GetGoodsNum(food) > 0);

        public MagicWeaponExpTemplate? LevelRow(int ahead = 0) =>
            MagicWeaponExpTemplateData.GetMagicWeaponExp(weapon.Goods?.s_quality ?? -1, weapon.level + ahead);

        /// <param name="chosen">How many of its like are set aside for its skills already.</param>
        public bool CanLearnNow(int chosen) =>
            chosen < weapon.SkillRoom && MagicWeaponManager.Instance.CountSpares(weapon.modelId, other: weapon.id) > 0;

        public List<(int Type, int Value)> Attributes() => WeaponFormulas.Attributes(
            Read(weapon.Goods?.s_attributeindex), Read(MagicWeaponTemplateData.FindTemplate(weapon.modelId)?.q_growthvalue), weapon.level);

        /// <summary>The experience that it lacks for the next level, or for all that the realm allows.</summary>
        public long ExpLacking(bool allLevels)
        {
            long lacking = (weapon.LevelRow()?.q_exp ?? 0) - weapon.exp;
            for (int ahead = 1; allLevels && weapon.LevelRow(ahead) is { } row && IsOpen(row); ahead++)
                lacking += row.q_exp;
            return lacking;
        }

        /// <summary>Shows the weapon's level and experience; the bar is full at the top.</summary>
        public void ShowProgress(Label level, Slider bar, Label numbers)
        {
            int needed = weapon.LevelRow()?.q_exp ?? 0;
            level.Text = WeaponText.Level.With(weapon.level);
            bar.Value = needed == 0 ? 1 : (float)weapon.exp / needed;
            numbers.Text = needed == 0 ? WeaponText.TopLevel.Format() : $"{weapon.exp}/{needed}";
        }
    }

    private static bool IsOpen(MagicWeaponExpTemplate? row) =>
        row is { q_exp: not 0 } && HolyManager.Instance.IsLevelIUp(row.q_jingjie);

    private static List<(int Type, int Value)> Read(string? attributes) =>
        DataManager.Instance.GetAddonInfoList(attributes).ConvertAll(addon => (addon.type, addon.max));
}
