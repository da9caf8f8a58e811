/*
 * Draws one ranked player's row. Init picks the text colour and calls InitWithInfos, which writes
 * the texts, then the tier colours, then the pictures. The colours depend on two overridable
 * steps: ComputeTier turns a rank into a tier, and ComputeRewardQuality turns the tier into a
 * quality, for which ShowTier searches _colorsByTier. The name, points, team colour and car are
 * skipped if their field isn't set, and the rest of the row is still drawn.
 */
using Vehicle;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Player;
using Zorvik.UI;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>A player's row on the leaderboard of a grand prix or a season: helmet, flag, car and points. Its colours show the reward tier.</summary>
public class IKivoUIGPLeaderboardItem : UILeaderboardItem
{
    private static readonly Color _grey = new(0.5f, 0.5f, 0.5f);

    [Authored]
    internal Image _background = null!;

    [Authored]
    internal Image? _rankBackground;

    [Authored]
    internal Image? _teamColor;

    [Authored]
    internal Image? _flag;

    [Authored]
    internal Image? _helmet;

    [Authored]
    internal Image? _car;

    [Authored]
    internal Label? _racerName;

    /// <summary>Contains "%%points%%".</summary>
    [Authored]
    internal LocalizedRichText? _pointsText;

    [Authored]
    internal Color _playerBackgroundColor = _grey;

    [Authored]
    internal Color _playerTextColor = Color.Black;

    [Authored]
    internal Color _defaultTextColor = Color.White;

    /// <summary>
    /// Should hold one entry for each quality that ComputeRewardQuality can return, including NONE,
    /// which the base class gives. If a quality is listed twice, the first entry is used.
    /// </summary>
    [Authored]
    internal List<ColorByTier> _colorsByTier = [];

    /// <summary>Row colours for one reward quality.</summary>
    [Storable]
    public sealed class ColorByTier
    {
        [Authored]
        internal RewardQuality _rewardQuality;

        [Authored]
        internal Color _evenRowBackgroundColor = _grey;

        [Authored]
        internal Color _oddRowBackgroundColor = _grey;

        [Authored]
        internal Color _rankBackgroundColor = _grey;
    }

    /// <summary>
    /// The text colour is chosen here and passed on, so an override of InitWithInfos receives it
    /// ready-made.
    /// </summary>
    public override void Init(InitializationParameters parameters)
    {
        base.Init(parameters);
        if (parameters is KivoUIGPLeaderboardInitParameters row)
            InitWithInfos(row.GPEventUID, row.RankField, row.Rank, row.ItemIndex, ComputeTextColor(row.RankField), row.TierForced);
    }

    /// <inheritdoc cref="UILeaderboardItem.ShowPicture"/>
    public void LoadHelmet(string? path) => ShowPicture(path, _helmet);

    /// <inheritdoc cref="UILeaderboardItem.ShowPicture"/>
    public void LoadFlag(string? path) => ShowPicture(path, _flag);

    public void ResetItemContent() => CurrentRankField = null;

    /// <summary>
    /// This base version ignores both arguments, so rows are coloured by tier only where a subclass
    /// overrides it.
    /// </summary>
    protected virtual RewardQuality ComputeRewardQuality(int eventUID, int tier) => RewardQuality.NONE;

    /// <summary>
    /// Gives -1, meaning no tier, while there is no GPEventManager.
    /// </summary>
    protected virtual int ComputeTier(int eventUID, int rank) => GPEventManager.TryGetInstance?.ComputeTierFromRank(eventUID, rank) ?? -1;

    /// <summary>
    /// The rank argument is only displayed; the tier is computed from the rank field's own Rank.
    /// </summary>
    protected virtual void InitWithInfos(
        int eventUID,
        IKivoRankFieldGP? rankField,
        int rank,
        int itemIndex,
        Color textColor,
        int tierForced
    )
    {
        // Clearing first means that a null rank field leaves the row belonging to nobody, though
        // its texts and colours stay as they were.
        ResetItemContent();
        if (rankField is null)
            return;
        CurrentRankField = rankField;
        bool isPlayer = rankField.IsPlayer;
        if (_rankText != null)
            _rankText.SetNumber(rank);
        if (_racerName != null)
        {
            // The player's own name comes from NicknameManager if there is one, so it can differ
            // from the nickname stored on the board.
            string name = isPlayer && NicknameManager.TryGetInstance is { } names ? names.RetrieveOwnName() : rankField.Nickname;
            _racerName.Text = Label.WithoutTags(name);
            _racerName.Color = textColor;
        }
        // The cast drops any fraction: 12.9 is shown as 12.
        ShowPoints(_pointsText, (int)rankField.Value, textColor);
        if (_teamColor != null)
            _teamColor.Color = rankField.TeamColor;
        // A forced tier of 0 counts as forced; only a negative one falls back to the tier of the
        // rank.
        ShowTier(eventUID, tierForced >= 0 ? tierForced : ComputeTier(eventUID, rankField.Rank), isPlayer, itemIndex);
        ShowPictures(rankField);
    }

    private protected static void ShowPoints(LocalizedRichText? text, int points, Color color)
    {
        if (text == null)
            return;
        text.AddReplacementNumber("%%points%%", points);
        if (text.Label is { } label)
            label.Color = color;
    }

    /// <summary>Does nothing, because these rows have no portraits.</summary>
    protected override void OnVisibilityChanged(bool isVisible) { }

    private Color ComputeTextColor(IKivoRankFieldGP rankField) => rankField.IsPlayer ? _playerTextColor : _defaultTextColor;

    /// <summary>
    /// The player's row keeps its own background but still gets the rank colour of its tier. If no
    /// entry matches, another player's row logs an error and neither of its backgrounds changes.
    /// </summary>
    private void ShowTier(int eventUID, int tier, bool isPlayer, int itemIndex)
    {
        RewardQuality quality = ComputeRewardQuality(eventUID, tier);
        ColorByTier? colors = null;
        foreach (ColorByTier each in _colorsByTier)
        {
            if (each._rewardQuality != quality)
                continue;
            colors = each;
            break;
        }
        if (isPlayer)
            _background.Color = _playerBackgroundColor;
        else if (colors is null)
            Logger.LogError(GetType().Name, $"No color tier found for tier {tier}");
        else
            _background.Color = itemIndex % 2 == 0 ? colors._evenRowBackgroundColor : colors._oddRowBackgroundColor;
        if (_rankBackground != null && colors is not null)
            _rankBackground.Color = colors._rankBackgroundColor;
    }

    /// <summary>
    /// Each lookup tolerates a missing database, catalog or entry by passing on a null path, so
    /// ShowPicture decides what an absent picture looks like.
    /// </summary>
    private void ShowPictures(IKivoRankFieldGP rankField)
    {
        DatabaseManager? data = DatabaseManager.TryGetInstance;
        var series = data?.GetCatalog<KivoDataCatalog>();
        LoadHelmet(series?.GetKivoHelmet(rankField.HelmetUID)?.SpritePath);
        LoadFlag(data?.FlagDatabase?.GetFlagIconPath(rankField.FlagCountryCode));
        if (_car == null)
            return;
        // The ID can be that of a car or of a model. For a car, use its first model.
        int model =
            data?.GetCatalog<Catalog>() is { } cars && cars.ContainsDescriptionId(rankField.CarUID)
                ? cars.FindDescription(rankField.CarUID)!.FirstModelDescription?.UniqueID ?? -1
                : rankField.CarUID;
        // The model is -1 when a known car has no first model, and ids of 0 or below skip the team
        // lookup. The picture depends on the season year as well as the model, because the team is
        // looked up by both.
        ShowPicture(
            model > 0 ? series?.GetTeamByModelDescUID(model, KivoPlayerInfoManager.GetSeasonYear())?.CarTopDownViewPath : null,
            _car
        );
    }
}
