namespace Kel;

public sealed partial class UIManager
{
    /// <summary>Where the action menu opens once the server has sent the player's details.</summary>
    public Vector3 openUIPos;

    /// <summary>What those details were asked for: the common menu, or else the character view.</summary>
    public EOpenBtnListType openTipsType;

    public EOpenBtnListType openType;

    public bool OpenSocialBtnListUI(RoleObject role, float x, float y, float z, EOpenBtnListType type)
    {
        GameObjectManager.Instance.playerData = role;
        return OpenActionMenu(new Vector2(x, y), type, isRelation: false);
    }

    public bool OpenSocialBtnListUI(RelationObject relation, float x, float y, float z, EOpenBtnListType type)
    {
        GameObjectManager.Instance.relatPlayerData = relation;
        openTipsType = type;
        return OpenActionMenu(new Vector2(x, y), type, isRelation: true);
    }

    private bool OpenActionMenu(Vector2 pointer, EOpenBtnListType type, bool isRelation)
    {
        openType = type;
        GameObjectManager.Instance.isRalation = isRelation;
        GameObjectManager.Instance.curPosition = WidgetScreen.ToWorld(pointer);
        return OpenWindow(UI_ID_ENUM.UI_SocialBtnList);
    }
}
