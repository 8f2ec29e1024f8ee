/*
 * Draws one cell of the worship window: the figure of a player, the place, the count, the buttons
 * and the rewards. SetPlace has to come before Fill and LoadEffect, because it sets the middle
 * around which Fill centres the buttons and the RankIndex by which the effect is chosen. Fill may
 * run again with each message and dresses the figure anew only when the player has changed or the
 * figure is gone. Clicks are handled by the window, which reads the player's id from the
 * UICommonItem that ShowPlayer puts on the clickable parts.
 */
using com.proto;

namespace Kel;

public sealed partial class UIWorship
{
    /// <summary>The cell of one of the worshipped.</summary>
    private sealed class RankItem(SceneObject cell)
    {
        private const int WorshipFunction = 1702;
        private const string NoPromotion = "-1";
        private const float HalfTurn = 180;

        /// <summary>The feet are in the middle of the figure's view.</summary>
        private static readonly Vector2 HeadRoom = new(1, 2);

        /// <summary>
        /// Added to the background's size, so the rim of the first cell is 397 by 518 around 393 by
        /// 514.
        /// </summary>
        private static readonly Vector2 Rim = new(4);
        /// <summary>
        /// The larger layout of the first place on a full podium, in the order of Pose's
        /// parameters: size, ground, medal, name, count, buttons, reward, feet, scale, effect.
        /// </summary>
        private static readonly Pose FirstPose = new(new(393, 514), new(0, 55, 0), new(-75, 113, 0), new(0, -115, 0), new(0, -135, 0),
            new(0, -290, 0), new(-60, -220, 0), new(0, -100, -300), 180, new(0, -100, -380));

        private readonly ModelView RolePos = cell.Part<ModelView>("Role");
        private readonly Picture BgTexture = cell.Part<Picture>("BgTexture");
        private readonly Sprite _rim = cell.Part<Sprite>("Rim");
        private readonly Sprite BgTitle = cell.Part<Sprite>("BgTitle");
        private readonly Label PlayerName = cell.Part<Label>("PlayerName");
        private readonly Label WorshipNum = cell.Part<Label>("WorshipNum");
        private readonly GridLayout BtnsGrid = cell.Part<GridLayout>("BtnsGrid");
        private readonly Sprite BtnWorship = cell.Part<Sprite>("BtnsGrid/BtnWorship");
        private readonly Sprite BtnPromote = cell.Part<Sprite>("BtnsGrid/BtnPromote");
        private readonly GridLayout RewardPanel = cell.Part<GridLayout>("Reward/rewardPanel");
        private readonly SceneObject EffctPos = cell.Find("EffectPos")!;

        /// <summary>
        /// Whose figure was last asked for. Fill compares it to tell whether the figure must be
        /// dressed again.
        /// </summary>
        private long PlayerID;
        private Pose? _templatePose;
        /// <summary>
        /// The middle of the row of buttons, kept from SetPlace because the grid's own position
        /// depends on how many buttons Fill shows.
        /// </summary>
        private Vector3 _buttonsMiddle;

        public SceneObject Obj { get; } = cell;

        /// <summary>
        /// The place as the server gave it, not the cell's position in the window's list.
        /// </summary>
        public int RankIndex { get; private set; }

        /// <param name="isLaidOut">False where there is no podium of three: the cell then looks as its
        /// template does.</param>
        public void SetPlace(int place, bool isLaidOut)
        {
            SceneObject reward = RewardPanel.Object.Parent!;
            SceneObject role = RolePos.Object;
            // Taken once, before anything is moved. Read on a later call, it would capture the
            // pose of the first place from a cell that has held it, and that cell could never go
            // back.
            _templatePose ??= new Pose(
                BgTexture.Size, BgTexture.Object.LocalPosition, BgTitle.Object.LocalPosition, PlayerName.Object.LocalPosition,
                WorshipNum.Object.LocalPosition, BtnsGrid.Object.LocalPosition,
                reward.LocalPosition, role.LocalPosition, role.LocalScale.X, EffctPos.LocalPosition);

            RankIndex = place;
            Pose pose = isLaidOut && place == 1 ? FirstPose : _templatePose;
            BgTexture.Size = pose.Size;
            BgTexture.Object.LocalPosition = pose.Ground;
            BgTitle.Object.LocalPosition = pose.Medal;
            _rim.Size = pose.Size + Rim;
            _rim.Object.LocalPosition = pose.Ground;
            PlayerName.Object.LocalPosition = pose.Name;
            WorshipNum.Object.LocalPosition = pose.Count;
            _buttonsMiddle = pose.Buttons;
            reward.LocalPosition = pose.Reward;
            EffctPos.LocalPosition = pose.Effect;
            role.LocalPosition = pose.Feet;
            role.LocalScale = new Vector3(pose.Scale);
            // The size is divided by the scale because the scale enlarges the view again, and the
            // height is doubled because the feet stand in its middle. For the first place that is
            // 393 / 180 by 1028 / 180, about 2.18 by 5.71.
            role.Get<Widget>()!.Size = pose.Size * HeadRoom / pose.Scale;
            if (place is < 1 or > Places) return;

            Obj.Write("TitleLabel", (WorshipUiText.FirstPlace + place - 1).Format());
            BgTitle.ShowFitted(place switch { 1 => "diyi", 2 => "dier", _ => "disan" });
        }

        public void Fill(AdorePlayerInfo entry, bool mayWorship, bool offersPromotion)
        {
            PlayerSnap player = entry.playerSnap!;
            // The same player can need dressing again, since figures go while another window hides
            // this one.
            if (player.id != PlayerID || RolePos.Figure is null) ShowPlayer(player);
            PlayerName.Text = player.name;
            WorshipNum.Text = $"{WorshipUiText.TimesWorshipped.Format()}{entry.num}";
            Obj.Write("Reward/AddPro/AddProNum", $"{entry.effect}%");
            // Asked in this order: not oneself, the level at which worship opens, then the day's
            // count. Without a row for the function the level is 0.
            BtnWorship.Offer(
                () => Readiness.When(player.id != Player.MainPlayer.ID, WorshipUiText.NotOneself)
                    .Then(Readiness.FromLevel(FunctionLimitTemplateData.FindTemplate(WorshipFunction)?.UseLevel ?? 0))
                    .Then(Readiness.When(mayWorship, NotReadyText.NoneLeftToday)));

            // A price has two parts around a colon, and the label shows the second: "5:20" reads
            // 20. A cost of "-1" means that there is no promotion to buy.
            bool hasPrice = entry.cost != NoPromotion && entry.cost.Contains(':');
            BtnPromote.Object.SetActive(offersPromotion && player.id == Player.MainPlayer.ID);
            BtnPromote.Object.Write(
                "DiamonIcon/NumLabel", hasPrice ? entry.cost.Split(':')[1] : WorshipUiText.NoPromotion.Format());
            BtnPromote.Offer(() => hasPrice ? Readiness.Holding(entry.cost) : Readiness.Not(WorshipUiText.NoPromotion));
            int buttons = BtnPromote.Object.IsActiveSelf() ? 2 : 1;
            // Moves the grid from the middle to its top left corner. With cells of 100 by 40, two
            // buttons shift it by (-100, 20) and one by (-50, 20). The promotion button's
            // visibility must be settled before they are counted.
            BtnsGrid.Object.LocalPosition = _buttonsMiddle + new Vector3(-BtnsGrid.CellWidth * buttons, BtnsGrid.CellHeight, 0) / 2;
            BtnsGrid.Arrange();
            ShowRewards(entry.awards);
        }

        public void LoadEffect() =>
            UIManager.Instance.PlayUIEffect(RankIndex == 1 ? "L_UI_mobai-02" : "L_UI_mobai-01", EffctPos);

        private void ShowPlayer(PlayerSnap player)
        {
            PlayerID = player.id;
            foreach (SceneObject button in new[] { BtnWorship.Object, Obj.Find("Model_spin")! })
            {
                button.GetOrAdd<UICommonItem>().SetID(player.id);
            }

            PlayerAttribute looks = RelationObject.From(player).Looks();
            // Scale 1, because the view's own object already carries the scale of the pose. The
            // callback gets the figure once there is one.
            RolePos.ShowRole(looks, Vector3.Zero, scale: 1, figure =>
            {
                figure.Object.Parent!.LocalRotation = Rotations.Yaw(HalfTurn);

                // It isn't turned here: a click asks who it is.
                RolePos.Get<HitArea>()?.Enabled = false;
            });
        }

        private void ShowRewards(string awards)
        {
            // Commas part the rewards, colons the fields within one. A reward whose goods aren't
            // known gets an empty icon name.
            List<PayGood> rewards = PayGood.GetPayGoodNew(awards, ',', ':');
            RewardPanel.ShowCells(Obj.Find("Reward/rewardItem")!, rewards, static (item, reward) =>
            {
                item.Write("Label_num", $"{reward.nNumber}");
                item.Part<Sprite>("Sprite_icon").SpriteName = reward.goodsData?.c_icon ?? "";
            });
        }

        /// <summary>Where the parts of a cell stand.</summary>
        private sealed record Pose(
            Vector2 Size, Vector3 Ground, Vector3 Medal, Vector3 Name, Vector3 Count,
            Vector3 Buttons, Vector3 Reward, Vector3 Feet, float Scale, Vector3 Effect);
    }
}
