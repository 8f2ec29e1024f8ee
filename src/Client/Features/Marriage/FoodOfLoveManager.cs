namespace Kel;

/// <summary>Remembers the page on which each of the three marriage windows opens.</summary>
public sealed class FoodOfLoveManager : Singleton<FoodOfLoveManager>
{
    public FoodOfLoveUiType defaultFoodOfLoveUiType;
    public MarriageUiType defaultMarriageUiType;
    public MarriagePopUpUiType defalutMarriagePopupUiType;

    public override void Clear()
    {
        defaultFoodOfLoveUiType = default;
        defaultMarriageUiType = default;
        defalutMarriagePopupUiType = default;
    }
}
