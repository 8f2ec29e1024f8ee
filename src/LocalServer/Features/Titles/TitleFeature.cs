/*
 * Gives titles, times them and takes them away, and lets them count in a character's attributes
 * and looks. Deeds, items and the console command all end in Give; Revoke is the way out, and
 * Expire calls it for each title whose time is up. Both change Character.Titles first and then
 * call Changed, because attributes and the dot are worked out from it. Start must have filled
 * _earned before the first deed is handled. Clients get either the whole list or only the titles
 * that changed.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// Raised by Give for a title that wasn't held; lengthening one raises nothing.
/// </summary>
public sealed record TitleGained(Character Character, int Title) : IDeed
{
    public Deed? Deed => new(Character, Goal.Title, Title);
}

/// <param name="Lasts">From when it was received; 0 for good.</param>
public sealed record HeldTitle(long ReceivedAt, long Lasts);

public enum TitleText
{
    NotHeld = 1171117,
    AlreadyHeld = 1171118,
    Expired = 1171119,
}

public sealed partial class Character
{
    public SortedDictionary<int, HeldTitle> Titles { get; set; } = [];

    /// <summary>
    /// 0 when none is worn. Otherwise it should name a key of Titles: OnWear checks that, and
    /// Revoke clears it before the title goes.
    /// </summary>
    public int WornTitle { get; set; }
}

/// <summary>Titles: every one that is held adds its attributes, and one may be worn.</summary>
public sealed class TitleFeature : Feature
{
    private const int TitleItem = 219;
    private const int WearIt = 1;
    private const int TakeItOff = 2;

    private ILookup<Goal, TableRow> _earned = null!; // set in Start

    /// <summary>
    /// Send casts these to the message's type, so the numbers are what a client reads and can't be
    /// reordered freely.
    /// </summary>
    private enum News { Gained = 1, Lost = 2, All = 3, Changed = 4 }

    /// <summary>
    /// Enum.Parse throws on a name that Goal lacks, so a misspelt goal in the table shows at start
    /// and not at the first deed.
    /// </summary>
    public override void Start() => _earned = Tables["srv_Title"].ToLookup(row => Enum.Parse<Goal>(row.Text("goal")));

    /// <summary>
    /// Also to somebody who is away. A timed title that is held lasts longer; false when there is nothing to gain.
    /// </summary>
    public bool Give(Character character, int title)
    {
        // Clears overdue titles first. Otherwise one that had run out but not yet been swept would
        // be lengthened from its old start and might be over at once.
        Expire(character);
        HeldTitle? held = character.Titles.GetValueOrDefault(title);
        // An unknown title or one held for good has nothing to gain.
        if (RowOf(title) is not { } row || held is { Lasts: 0 }) return false;

        // The table counts in minutes. A limit of 0 stays 0, which means for good.
        long lasts = row.Long("q_title_timelimit") * Calendar.Minute;
        // Lengthening keeps ReceivedAt and adds to Lasts, so time left over isn't lost. A title of
        // 60 minutes that is given again after 45 ends 120 minutes after it was first received.
        character.Titles[title] = held is null
            ? new HeldTitle(Server.Now, lasts)
            : held with { Lasts = held.Lasts + lasts };
        Send(character, held is null ? News.Gained : News.Changed, [title]);
        // Its attributes count already and it was announced when gained, so a longer term needs
        // neither step below.
        if (held is not null) return true;

        Changed(character, SheetReason.Title);
        Server.Raise(new TitleGained(character, title));

        // A client puts it on by itself, once it has shown it.
        if (!character.IsOnline) Wear(character, title);
        return true;
    }

    /// <summary>Takes it away, from over the head too.</summary>
    public void Revoke(Character character, int title)
    {
        // Comes before the removal, while InfoOf can still find the times of the title being taken
        // off.
        if (character.WornTitle == title) Wear(character, 0);
        if (!character.Titles.Remove(title)) return;

        Send(character, News.Lost, [title]);
        Changed(character, SheetReason.Silent);
    }

    public override void EverySecond()
    {
        foreach (Character character in Roster.All)
        {
            // Expire builds a list on each call; asking first spares that for everybody with
            // nothing overdue.
            if (HasExpired(character)) Expire(character);
        }
    }

    public override void AddLooks(Role role, PlayerAttribute record)
    {
        if (role.Character.WornTitle != 0) record.titleInfo = InfoOf(role.Character, role.Character.WornTitle);
    }

    public override void AddAttributes(Character character, Sheet sheet)
    {
        foreach (int title in character.Titles.Keys) sheet.Add(RowOf(title)?.Text("q_title_property") ?? "");
    }

    /// <summary>
    /// For a title that isn't held the times are 0. That is the case for News.Lost, which Revoke
    /// sends after the removal.
    /// </summary>
    private static TitleInfo InfoOf(Character character, int title)
    {
        HeldTitle held = character.Titles.GetValueOrDefault(title) ?? new HeldTitle(0, 0);
        return new TitleInfo
        {
            titleid = title,
            playerid = character.Id,
            show = character.WornTitle == title,
            recvTime = held.ReceivedAt,
            effectiveTime = held.Lasts,
        };
    }

    private static void Send(Character character, News news, IEnumerable<int> titles)
    {
        var message = new ResTitlesMessage { type = (int)news };
        message.titles.AddRange(titles.Select(title => InfoOf(character, title)));
        character.Send(message);
    }

    /// <summary>The old title goes first, or a client would hold two for worn.</summary>
    private static void Wear(Character character, int title)
    {
        // Takes the old title before it is overwritten; InfoOf runs only afterwards, so show is
        // right for both. Going from 3 to 7 sends 3 as hidden, then 7 as shown. A 0 on either side
        // is dropped, and wearing the same title again sends it once.
        int[] changed = [character.WornTitle, title];
        character.WornTitle = title;
        var message = new ResShowOrHideTitleMessage();
        message.titleInfo.AddRange(changed.Where(id => id != 0).Distinct().Select(id => InfoOf(character, id)));
        character.Role?.SendToViewers(message);
    }

    private TableRow? RowOf(int title) => Tables["TitleTemplate"].Find("q_title_id", title);

    /// <summary>
    /// A title with Lasts 0 is never over; a timed one is over at the very moment its time is
    /// reached.
    /// </summary>
    private bool IsOver(HeldTitle title) => title.Lasts > 0 && title.ReceivedAt + title.Lasts <= Server.Now;

    // PERF: asked of everybody each second.
    private bool HasExpired(Character character)
    {
        foreach ((_, HeldTitle title) in character.Titles)
        {
            if (IsOver(title)) return true;
        }

        return false;
    }

    private void Expire(Character character)
    {
        // ToList is needed because Revoke removes from the dictionary, which can't be changed
        // while it is being enumerated.
        foreach ((int title, _) in character.Titles.Where(pair => IsOver(pair.Value)).ToList())
        {
            Revoke(character, title);
            character.Tell(TitleText.Expired, Server.Text(RowOf(title)?.Int("q_title_name") ?? 0));
        }
    }

    private void Changed(Character character, SheetReason reason)
    {
        Attributes.Recalculate(character, reason);
        UpdateDot(character);
    }

    /// <summary>
    /// The dot is lit while the bag holds an item that unlocks a title not yet held. It therefore
    /// depends on both bag and titles, and must be worked out again when either changes.
    /// </summary>
    private void UpdateDot(Character character) =>
        character.SetCharacterDot(CharacterDot.Titles, Tables["TitleTemplate"].Any(row =>
            row.Int("q_unlockitem") is not 0 and int item
                && !character.Titles.ContainsKey(row.Int("q_title_id"))
                && Bag.Count(character, item) > 0));

    [On]
    private void OnBagChanged(BagChanged changed) => UpdateDot(changed.Character);

    [On]
    private static void OnEntered(Entered entered) =>
        Send(entered.Player, News.All, entered.Player.Character.Titles.Keys);

    [On]
    private void OnDeed(Deed deed)
    {
        foreach (TableRow row in _earned[deed.Goal])
        {
            // The level is a minimum: a row asking for 10 is met by a deed of 10 or 12. Titles
            // already held are skipped, so repeating a deed doesn't lengthen a timed one.
            if (!deed.Character.IsBot && deed.Level >= row.Int("level")
                && !deed.Character.Titles.ContainsKey(row.Int("id")))
            {
                Give(deed.Character, row.Int("id"));
            }
        }
    }

    [Handles(SessionState.Playing, Type = DataGroup.Titles)]
    private static void OnList(Player player, ReqLoadPlayerDataMessage request) =>
        Send(player, News.All, player.Character.Titles.Keys);

    /// <summary>
    /// A request to take off a title other than the worn one is ignored, so it can't remove one put
    /// on since.
    /// </summary>
    [Handles(SessionState.Playing)]
    private static void OnWear(Player player, ReqShowOrHideTitleMessage request)
    {
        Character character = player.Character;
        if (!character.Titles.ContainsKey(request.titleid)) player.Tell(TitleText.NotHeld);
        else if (request.type == WearIt) Wear(character, request.titleid);
        else if (request.type == TakeItOff && character.WornTitle == request.titleid) Wear(character, 0);
    }

    /// <summary>
    /// The item is matched by its model id in q_unlockitem. Give returns false for a title held for
    /// good, and the refusal then becomes the result.
    /// </summary>
    [UsesItem(TitleItem)]
    private bool OnItem(ItemUse use) => Tables["TitleTemplate"].Find("q_unlockitem", use.Item.ModelId) is { } row
        ? Give(use.Player, row.Int("q_title_id")) || use.Player.Refuse(TitleText.AlreadyHeld)
        : use.Player.Refuse(ItemText.NotUsable);

    [ConsoleCommand("title", "gives a player a title")]
    private void GiveByHand(Player player, int title)
    {
        if (!Give(player, title)) throw new ConsoleException($"Title {title} cannot be given.");
    }
}
