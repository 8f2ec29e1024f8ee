/*
 * Shows one hunting spot and sends the player there. Fill keeps the row's transfer number for the
 * later click, so it must run before the button is pressed.
 */
namespace Kel;

/// <summary>One hunting spot, with the creature that lives there.</summary>
public sealed class UIHangUpItemModel : UIController
{
    private int transmitType;

    public void Fill(HungUpTemplate row, bool isRecommended)
    {
        // Recommended entries share the name Item_1, so the name does not tell one row from
        // another.
        Name = $"Item_{(isRecommended ? 1 : row.q_id)}";
        transmitType = row.q_transmit;
        Find("sp_prefect").SetActiveScale(isRecommended);
        Find<Label>("Lb_name").Text = LanguageTemplateData.GetString(row.q_mapname);
        Find<Label>("Lb_level").Text = $"{LevelText(row.q_minlevel)} - {LevelText(row.q_maxlevel)}{TravelText.LevelSuffix.Format()}";
        Find<Label>("disc_exp").Text = string.Format(TravelText.SpotExperience.Format(), row.q_expdesc);
        Find<Label>("disc_equptment").Text = string.Format(TravelText.SpotEquipment.Format(), row.q_equptmentdesc);
        // A map without a template asks for level 0, which leaves the decision to the second
        // condition.
        Find("Btn_gogogo").Offer(() =>
            Readiness.FromLevel(MapTemplateData.FindTemplate(row.q_mapid)?.s_min_level ?? 0).Then(WaysOut.ToElsewhere));
        Find<ModelView>("boosModel").Show(ModelTemplateData.GetModelName(row.q_model), EModelUIType.EMUIT_SecretModelSize);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name != "Btn_gogogo") return;

        // The stored number travels as the request's map, while ToPoint is the kind of transfer.
        MsgManager.Instance.SendTransmitMessage(TransmitType.ToPoint, transmitType);
        UIManager.Instance.ClearTheWay();
    }

    private static string LevelText(int level) => Helper.SetLevelorPeakLevel(level, suffix: false);
}
