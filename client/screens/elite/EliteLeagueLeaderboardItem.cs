/*
 * Fills one leaderboard row with a racer's rank, name, duels, cups, colors and pictures. Init
 * checks the parameter type and hands its values to InitWithInfos, which first clears
 * CurrentRankField and then writes the new content. The private color step reads the same rank
 * field, so it runs only once the required labels are known to exist. Pictures come last, looked
 * up in the catalogs by helmet id and country code.
 */
using Zorvik.Kivo.Catalogs;
using Zorvik.UI;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>A player's row on the leaderboard of the elite league: helmet, flag, duels and cups.</summary>
public sealed class EliteLeagueLeaderboardItem : UILeaderboardItem
{
    private static readonly Color _grey = new(0.5f, 0.5f, 0.5f);

    [Authored]
    internal Image _eliteBackground = null!;

    [Authored]
    internal Image _rankBackground = null!;

    [Authored]
    internal Image? _flag;

    [Authored]
    internal Image? _helmet;

    [Authored]
    internal Label? _racerName;

    [Authored]
    internal Label? _duelNumber;

    [Authored]
    internal Label? _cups;

    [Authored]
    internal Button? _playerDetailButton;

    [Authored]
    internal Color _evenBackgroundColor = _grey;

    [Authored]
    internal Color _oddBackgroundColor = _grey;

    [Authored]
    internal Color _playerBackgroundColor = _grey;

    [Authored]
    internal Color _rankBackgroundColor = _grey;

    [Authored]
    internal Color _playerRankBackgroundColor = _grey;

    [Authored]
    internal Color _playerTextColor = Color.Black;

    [Authored]
    internal Color _defaultTextColor = Color.White;

    public override void Init(InitializationParameters parameters)
    {
        // The base class gets the parameters even if they turn out to have the wrong type. In that
        // case only the base part has run and the row's content stays unchanged.
        base.Init(parameters);
        if (parameters is not EliteLeaderboardInitParameters row)
        {
            Logger.LogWarning(nameof(EliteLeagueLeaderboardItem), "No leaderboard parameters, Abort!");
            return;
        }
        InitWithInfos(row.EliteUID, row.RankField, row.ItemIndex, row.TierForced);
        if (_playerDetailButton != null)
            _playerDetailButton.SceneObject.SetActive(false);
    }

    /// <summary>
    /// A null rankField leaves CurrentRankField null and returns, so texts, colors and pictures
    /// keep their last values.
    /// </summary>
    public void InitWithInfos(int eventUID, EliteLeaderboardRankField? rankField, int itemIndex, int tierForced)
    {
        ResetItemContent();
        if (rankField is null)
            return;
        CurrentRankField = rankField;
        // The rank is written before the check of the other labels, so a row that lacks one of
        // them still shows its rank.
        if (_rankText != null)
            _rankText.SetNumber(rankField.Rank);
        if (_racerName == null || _duelNumber == null || _cups == null)
        {
            Logger.LogWarning(nameof(EliteLeagueLeaderboardItem), "Can't initialize item content, missing references, Abort!");
            return;
        }
        // The local player's name comes from NicknameManager rather than the board's data. If
        // there is no manager, the nickname from the board is used. Tags are stripped afterwards
        // in both cases, so a name can't bring its own markup into the label.
        string name = rankField.IsPlayer && NicknameManager.TryGetInstance is { } names ? names.RetrieveOwnName() : rankField.Nickname;
        _racerName.Text = Label.WithoutTags(name);
        _duelNumber.SetNumber(rankField.DuelCount);
        _cups.SetNumber(rankField.CupsNumber);
        InitItemColors(rankField);
        DatabaseManager? data = DatabaseManager.TryGetInstance;
        // A missing database, catalog or helmet makes the path null instead of throwing.
        LoadHelmet(data?.GetCatalog<KivoDataCatalog>()?.GetKivoHelmet(rankField.HelmetUID)?.SpritePath);
        LoadFlag(data?.FlagDatabase?.GetFlagIconPath(rankField.FlagCountryCode));
    }

    /// <inheritdoc cref="UILeaderboardItem.ShowPicture"/>
    public void LoadHelmet(string? path) => ShowPicture(path, _helmet);

    /// <inheritdoc cref="UILeaderboardItem.ShowPicture"/>
    public void LoadFlag(string? path) => ShowPicture(path, _flag);

    public void ResetItemContent() => CurrentRankField = null;

    /// <summary>Does nothing, because these rows have no portraits.</summary>
    protected override void OnVisibilityChanged(bool visible) { }

    private void InitItemColors(EliteLeaderboardRankField row)
    {
        bool isPlayer = row.IsPlayer;
        // The player's color wins over the stripes. The stripes follow the rank and not the
        // position in the list: rank 4 gets the even color, rank 5 the odd one.
        _eliteBackground.Color =
            isPlayer ? _playerBackgroundColor
            : row.Rank % 2 == 0 ? _evenBackgroundColor
            : _oddBackgroundColor;
        _rankBackground.Color = isPlayer ? _playerRankBackgroundColor : _rankBackgroundColor;
        ReadOnlySpan<Label?> texts = [_rankText, _racerName, _duelNumber, _cups];
        // The rank label is optional in InitWithInfos, so it can still be null here.
        foreach (Label? text in texts)
            if (text != null)
                text.Color = isPlayer ? _playerTextColor : _defaultTextColor;
    }
}
