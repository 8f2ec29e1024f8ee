using com.proto;
using System.Collections;

namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class Helper
{
    private const int ServicePort = 8083;

    /// <summary>
    /// The fifth, 1 to 5, of the range up to the maximum times the quality in which a rolled value lies; 0 outside it.
    /// </summary>
    public byte GetAttQualityValue(int MaxValue, int minValue, int showValue, int goodsQuality = 0)
    {
        long top = (long)MaxValue * goodsQuality;
        if (showValue < minValue || showValue > top) return 0;

        byte band = 1;
        while ((showValue - (long)minValue) * 5 > (top - minValue) * band) band++;
        return band;
    }

    /// <inheritdoc cref="EncryptDES(string)"/>
    public static byte[] EncryptDES(byte[] data) => Encipher(data, ClientSettings.DataKey, ClientSettings.DataVector);

    public static byte[] DecryptDES(byte[] data) =>
        Decipher(data, ClientSettings.DataKey, ClientSettings.DataVector) ?? data;

    /// <summary>A routine that scales an effect two frames from now, when it has been set up.</summary>
    public IEnumerator setEffectScale(SceneObject? obj, float scale)
    {
        yield return null;
        yield return null;
        if (obj.Exists()) obj.SetParticleScale(scale);
    }

    public static SceneObject? FindGameObjectByName(SceneObject? parent, string name) =>
        parent.Exists() ? parent.Children.FirstOrDefault(child => child.Name == name) : null;

    /// <summary>A direct child wins over any that lies deeper.</summary>
    public static SceneObject? FindGameObjectByNameChildren(SceneObject? parent, string name) => FindGameObjectByName(parent, name)
        ?? parent?.Children.Select(child => FindGameObjectByNameChildren(child, name)).FirstOrDefault(found => found is not null);

    /// <summary>Scrolls the clipping panel around a list's item until the item is in view.</summary>
    public void SetObjShowClip(SceneObject trans)
    {
        if (PanelThatClips(trans) is not { } panel || trans.Parent is not { } list) return;

        IEnumerable<SceneObject> nearestFirst = list.Children
            .Take(trans.SiblingIndex).Reverse()
            .Concat(list.Children.Skip(trans.SiblingIndex));
        foreach (SceneObject neighbour in nearestFirst)
        {
            Vector3 away = neighbour.LocalPosition - trans.LocalPosition;
            if (away is { X: 0, Y: 0 } || !CheckChildsWidigetIsView(neighbour)) continue;

            // One cell further, since the neighbour may itself be only partly in view.
            panel.MoveBy(away.Y != 0
                ? new Vector2(0, away.Y + MathF.CopySign(CaculateWidgetHeight(neighbour), away.Y))
                : new Vector2(away.X + MathF.CopySign(CaculateWidgetWidth(neighbour), away.X), 0));
            panel.Get<Spring>()?.Target = panel.Object.LocalPosition;
            return;
        }
    }

    public string GetConstellationPic(int npic) => npic is >= 0 and < 12 ? $"xz{npic:00}" : "";

    public static string GetIconString(int iconID) => $"Goods_{iconID:00000}";

    public string GetIconNameFromAbbilty(int id) => id switch
    {
        400 or 401 => "Icon_00037",
        404 or 407 or 435 => "Icon_00044",
        410 or 413 => "Icon_00043",
        416 or 438 => "Icon_00042",
        419 => "Icon_00038",
        425 => "Icon_00039",
        428 or 431 => "Icon_00036",
        434 => "Icon_00041",
        441 or 444 or 447 or 450 => "Icon_00040",
        _ => "",
    };

    /// <summary>A scale from 0.9 at stature 0 to 1.1 at 200.</summary>
    public Vector3 GetStature(byte stature)
    {
        float share = Maths.Clamp01(stature / 200f);
        return new Vector3(Maths.Lerp(0.9f, 1.1f, share * share * (3 - 2 * share)));
    }

    /// <summary>No quality has a rim of its own.</summary>
    public static string GetIconRimNameByQuality(int quality) => "";

    public static Color GetTransitionColor(Color startColor, Color endColor, float transitionValue) =>
        Color.Lerp(startColor, endColor, Maths.Clamp01(transitionValue));

    public string GetHeadIconFrame(int quality) => $"zjm_bg_touxiang_0{(quality is >= 1 and <= 6 ? quality : 1)}";

    /// <summary>
    /// The player's sound of "1:a,2:b|1:c,2:d", by gender and then occupation; the text itself when it has none.
    /// </summary>
    public string GetRunMusicData(string? strs)
    {
        if (string.IsNullOrEmpty(strs)) return "";

        // Outside the world the player is a placeholder with neither.
        Player player = Player.MainPlayer;
        int job = Math.Max((int)player.Job, 1);
        string variant = strs.Split('|') is [var first, var second, ..]
            ? (player.Gender <= FirstGender ? first : second)
            : "";
        if (!variant.Contains(',')) return strs;

        return PackedText.Entries(variant, ',', ':').FirstOrDefault(fields => PackedText.IntOrZero(fields[0]) == job)?[1] ?? strs;
    }

    /// <summary>The numbers of a list of at least two fields.</summary>
    public List<float> GetHookDistance(string? str)
    {
        if (str is null) Log.Info("数据异常！");

        List<float> distances = [];
        foreach (string field in str?.Split(',') is { Length: >= 2 } fields ? fields : [])
        {
            if (PackedText.TryFloat(field, out float distance)) distances.Add(distance);
            else MalformedText.Report("distance list", str!);
        }

        return distances;
    }

    /// <summary>A routine that ends in its first step.</summary>
    /// <param name="isMakePixelPerfect">The widget takes the picture's size, and the scale unless that is 1.</param>
    public IEnumerator SetTexture(string textureName, Picture? uiTexture, bool isMakePixelPerfect = false, float scaleRate = 1)
    {
        SetTexture(uiTexture, textureName, isMakePixelPerfect, scaleRate);
        yield break;
    }

    /// <param name="fileName">An image file among the shipped data, with its leading "/".</param>
    public static void SetAvtarTexture(string? fileName, Picture? uiTexture, bool showPixelPerfect = false)
    {
        if (string.IsNullOrEmpty(fileName) || !uiTexture.Exists()) return;

        GameApp.Instance.StartRoutine(LoadAvtarTexture(fileName, uiTexture, showPixelPerfect));
    }

    /// <summary>
    /// The widget is off meanwhile. When the file is missing or no image, its old picture comes back.
    /// </summary>
    public static IEnumerator LoadAvtarTexture(string fileName, Picture uiTexture, bool showPixelPerfect = false)
    {
        if (FileUtils.Below(FileUtils.ShippedFolder, fileName) is not { } path)
        {
            Log.Error($"The avatar '{fileName}' lies outside the shipped data");
            yield break;
        }

        WantedTextures.AddOrUpdate(uiTexture, fileName);
        uiTexture.Enabled = false;
        using var request = new WebRequest($"file://{path}");
        yield return request;
        if (!uiTexture.Exists()) yield break;

        uiTexture.Enabled = true;
        if (!Wants(uiTexture, fileName)) yield break;
        if (request.Error is not null || Texture.TryDecode(request.Bytes, fileName) is not { } avatar)
        {
            Log.Error(request.Error ?? $"The avatar '{fileName}' is no image");
            yield break;
        }

        avatar.Wrap = TextureWrap.Clamp;
        uiTexture.Image = avatar;
        if (showPixelPerfect) uiTexture.FitToPicture();
    }

    /// <summary>Opens the customer service's page, signed for this player.</summary>
    public static void ShowServiceWeb()
    {
        const string GameId = "3";
        const string Vip = "0";
        long userId = GameApp.Instance.CurUserID;
        uint sid = GameApp.Instance.ChoseServerInfo?.Id ?? 0;
        string roleName = Player.MainPlayer.DisName;

        // The site knows these two systems only.
        string os = OperatingSystem.IsAndroid() ? "android" : "ios";
        string sign = GetMD5($"{os}{roleName}{sid}{userId}{Vip}{ClientSettings.ServiceKey}");
        Device.OpenAddress($"http://{ClientSettings.ServiceHost}:{ServicePort}/faq/ask"
            + $"?userId={userId}&roleName={Uri.EscapeDataString(roleName)}&sid={sid}&gameId={GameId}&os={os}&vip={Vip}&sign={sign}");
    }

    public ServerInfo ChangeXmlToServer(LastSmallServer server) => new()
    {
        zoneid = server.zoneid,
        zonename = server.zonename,
        name = server.name,
        id = server.id,
        beId = server.id,
        state = server.state,
        openTime = server.openTime,
        maintainTime = server.maintainTime,
        newstate = server.newstate,
    };

    /// <summary>Destroys and removes all but the first objects, and tells how many those were.</summary>
    public static int RemoveObjFromList(List<SceneObject> objList, int retainNum)
    {
        int surplus = objList.Count - retainNum;
        if (surplus <= 0) return 0;

        for (int i = retainNum; i < objList.Count; i++) objList[i].Destroy();
        objList.RemoveRange(retainNum, surplus);
        return surplus;
    }

    /// <summary>Has the map walked in the order that the action gives its pairs, until a key is removed.</summary>
    public void SortDictionary<K, V>(Dictionary<K, V> dic, Action<List<KeyValuePair<K, V>>> act) where K : notnull
    {
        if (dic.Count == 0) return;

        List<KeyValuePair<K, V>> pairs = [.. dic];
        act(pairs);
        dic.Clear();
        foreach ((K key, V value) in pairs) dic.Add(key, value);
    }

    /// <summary>Never 0, so no comparison to sort by where values can be equal.</summary>
    public int CompareList(int l, int r) => l < r ? -1 : 1;
}
