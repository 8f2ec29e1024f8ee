/*
 * Draws one entry from a template and the player's record, and tells by a red point whether it can
 * be activated or gain a star. The window calls SetData to fill it and UpdateUI to renew its worn
 * mark; both end in Draw.
 */
using com.proto;

namespace Kel;

/// <summary>One illusion or fashion in the list; grey until it is owned.</summary>
public sealed class UIArtifactItem : RowController
{
    private Sprite bgSprite => field ??= Get<Sprite>()!;
    private Sprite iconSprite => field ??= Find<Sprite>("icon");
    private Sprite checkSprite => field ??= Find<Sprite>("check");
    private Label stateLabel => field ??= Find<Label>("state");

    public ArtifactTemplate? aftData { get; private set; }

    /// <summary>Null while it isn't owned.</summary>
    public Artifact? artifactNet { get; private set; }

    /// <summary>How many of its material the next star takes; 0 when there is none.</summary>
    public int StarCost => (aftData, artifactNet) is ({ } piece, { } record)
        ? ArtifactStarTemplateData.FindTemplate(record.star + piece.q_type * UIArtifact.RowsOfAKind)?.q_costNum ?? 0
        : 0;

    /// <summary>
    /// An unowned piece needs its activation cost. An owned one needs a next star with a cost above
    /// 0 and then enough material for it.
    /// </summary>
    private bool CanGrow => aftData is { } piece
        && (artifactNet is null
            ? Readiness.Holding(piece.q_cosume)
            : Readiness.When(StarCost > 0, NotReadyText.AtTop).Then(Readiness.Holding(piece.q_starUpCost, StarCost))).IsReady;

    public void SetData(ArtifactTemplate piece, Artifact? record)
    {
        TryInit();
        aftData = piece;
        artifactNet = record;
        UpdateUI();
        SetCheck(false);
        SetRedPoint();
    }

    public void UpdateUI()
    {
        // A record with star 0 counts as not owned, and ClearUI drops it, so artifactNet may be
        // null even after SetData was given a record.
        if (aftData is not { } piece || artifactNet is not { star: > 0 } record)
        {
            ClearUI();
            return;
        }

        // The worn flag is worked out from the player's data and written into the record itself,
        // which the window also holds and reads for its wear buttons.
        record.on = piece.q_id == GameObjectManager.GetArtifactIdBgType(piece.q_type, Player.MainPlayer.ArtifactData);
        Draw(Color.White, record.on);
    }

    public void ClearUI()
    {
        artifactNet = null;
        Draw(Color.Black, isWorn: false);
    }

    public void SetCheck(bool isChecked) => checkSprite.SetActiveScale(isChecked);

    /// <summary>
    /// The condition is a lambda over the fields, so it follows later changes of record or cost.
    /// </summary>
    public void SetRedPoint() => this.ShowDotWhile(() => CanGrow, new Vector3(30, 30, 0));

    private void Draw(Color tint, bool isWorn)
    {
        int job = Player.MainPlayer.Job;
        bgSprite.Color = tint;
        iconSprite.Color = tint;
        iconSprite.SpriteName = aftData?.GetIconName(job) ?? "";
        Find<Label>("name").Text = aftData is null ? "" : LanguageTemplateData.GetString(aftData.GetNameID(job));
        stateLabel.SetActiveScale(isWorn);
    }
}
