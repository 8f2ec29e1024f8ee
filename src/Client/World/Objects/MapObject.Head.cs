/*
 * Fetches, fills, hangs and hides the display above an object's head. Setting HasHeadUI to true
 * leads through CreateHeadUI either to the display that is already there or to a request, whose
 * result arrives later in ReceiveHead. Both ways end in OnHudHeadLoad, which writes the name and
 * hides the display again if there is no main model yet. OnModelLoad then calls ShowHeadThatWaited
 * to bring it back.
 */
using com.proto;

namespace Kel;

public partial class MapObject
{
    protected const string NameColour = "[B6FDF9FF]";
    private const int OfflineText = 700927;
    private const int Online = 1;
    private const int Offline = 2;

    protected BaseHUDHead? hudHead;
    protected SceneObject? hudheadname;
    protected bool hasHeadUI;
    protected bool isOnline = true;

    private bool _isCreatingHeadUI;
    private bool _headAwaitsModel;
    /// <summary>
    /// The last value HasHeadUI was set to, whatever the settings made of it. ApplyDisplaySettings
    /// sets it again, so a display comes back once its kind is switched on.
    /// </summary>
    private bool _wantsHead;

    public BaseHUDHead? HudHead => hudHead;

    /// <summary>The object never gets a head display: a mount under its rider, a model in a window.</summary>
    public bool ShowModelOnly { get; set; }

    /// <summary>Shows or hides the head display, which is fetched when it is first wanted.</summary>
    public virtual bool HasHeadUI
    {
        get => hasHeadUI;
        set
        {
            _wantsHead = value;
            bool shows = value && !IsHeadSwitchedOff;
            // The second condition also ends a loop: OnHudHeadLoad sets HasHeadUI to true from
            // within this setter. That is why hasHeadUI has to be stored before CreateHeadUI is
            // called.
            if (ShowModelOnly || (shows && hasHeadUI)) return;

            hasHeadUI = shows;
            if (shows) CreateHeadUI();
            else if (hudHead.Exists()) hudHead.Hide();
        }
    }

    /// <summary>The player's settings hide the head displays of its kind.</summary>
    protected virtual bool IsHeadSwitchedOff => false;

    private bool HasRedName => Attribute.pkName == MsgManager.RedName;

    /// <summary>The settings of what is shown have changed.</summary>
    public virtual void ApplyDisplaySettings() => HasHeadUI = _wantsHead;

    public virtual void CreateHeadUI() => CreateHeadUI("BaseHeadUI");

    public void CreateHeadUI(string name)
    {
        if (!HasHeadUI) return;

        if (hudHead.Exists())
        {
            hudHead.Show();
            OnHudHeadLoad();
        }
        else if (Object.ActiveSelf)
        {
            _CreateHeadUI(name);
        }
    }

    public virtual void _CreateHeadUI(string name)
    {
        if (_isCreatingHeadUI) return;

        // Set before the request: were the display delivered within the call, setting it
        // afterwards would undo ReceiveHead's reset and block later requests.
        _isCreatingHeadUI = true;
        ModelManager.Instance.CreatePrefab(name, ReceiveHead, null, true, pool => _isCreatingHeadUI = pool.Validity);
    }

    /// <summary>Fills the head display, whenever it has arrived or is shown again.</summary>
    public virtual bool OnHudHeadLoad()
    {
        if (!hudHead.Exists()) return false;

        hudHead.Init();
        InitHudHead();
        hudheadname = hudHead.Object.Find("Billboard/HUDHead");
        ShowName();
        // Without a main model the display is filled but hidden, and this flag remembers to show
        // it later.
        _headAwaitsModel = !mainModel.Exists();
        HasHeadUI = !_headAwaitsModel;
        return true;
    }

    public virtual void InitHudHead()
    {
        // Runs again after a model has loaded, because OnModelDestroy takes the display off the
        // old model and hangs it on the object itself.
        if (hudHead.Exists()) HangHeadOn(GetBindPos(BindPoints.Up));
    }

    public void UpdateHeadUI(
        string disName, Hud_Type type, int value = 0, float value1 = 0, bool bshow = false,
        Snapshot? serMapObj = null, MonsterTemplate? mobj = null)
    {
        // Without a display the update is dropped, not queued; OnHudHeadLoad writes the name
        // afresh when one arrives.
        if (hudHead.Exists()) hudHead.UpdateHeadUI(this, disName, type, value, value1, bshow, serMapObj, mobj);
    }

    public void Rename(string name)
    {
        DisName = name;
        ShowName();
    }

    public virtual string GetHeadIcon() => "";

    protected void SetOnlineState(AbsInfo absinfo)
    {
        // An onlineType other than 1 or 2 changes nothing, and a repeated one doesn't redraw the
        // name.
        if (absinfo.onlineType is not (Online or Offline) || isOnline == (absinfo.onlineType == Online)) return;

        isOnline = !isOnline;
        ShowName();
    }

    protected void ShowName()
    {
        if (isOnline) UpdateHeadUI(NameColour + DisName, Hud_Type.HEAD_DISNAME);
        else UpdateHeadUI(DisName + LanguageTemplateData.GetString(OfflineText), Hud_Type.HEAD_OFFDISNAME);
        if (HasRedName) UpdateHeadUI("", Hud_Type.HEAD_PK, Attribute.pkName);
    }

    private void ReceiveHead(SceneObject display)
    {
        _isCreatingHeadUI = false;
        // The object may have been destroyed while the display was loading; then the display goes
        // straight back to its pool.
        if (IsDestroyed || display.Get<BaseHUDHead>() is not { } head)
        {
            display.BackPool();
            return;
        }

        hudHead = head;
        InitHudHead();
        head.Clear();
        display.SetActive(true);
        OnHudHeadLoad();
    }

    private void HangHeadOn(SceneObject holder)
    {
        hudHead!.Object.SetParentWithLayer(holder);

        // Hanging resets the scale, by which a display is hidden.
        if (!hasHeadUI) hudHead.Hide();
    }

    private void ShowHeadThatWaited()
    {
        if (!_headAwaitsModel) return;

        _headAwaitsModel = false;
        // During birth the display stays hidden although the wait is over, so it takes another
        // setting of HasHeadUI to show it.
        if (!IsInBehaviourType(BehaviourType.Born)) HasHeadUI = true;
    }
}
