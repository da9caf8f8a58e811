/*
 * Fills the card of one duel driver after the race. Initialize stores the pilot and the catalog,
 * then calls the setters, two of which read those fields. The hero's data comes from the local
 * profile and the opponent's from the running duel, while flag and helmet pictures are looked up
 * by code or UID and loaded by path.
 */
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.Race.UI;

/// <summary>A driver of a duel after the race: name, helmet, cups, and whether they won.</summary>
public sealed class EndRaceRacerPresenter : Component
{
    [Authored]
    internal SceneObject _winnerLabelObject = null!;

    [Authored]
    internal Image _background = null!;

    [Authored]
    internal Color _winBackgroundColor = new(1f, 0f, 1f);

    [Authored]
    internal Color _loseBackgroundColor = new(1f, 0f, 1f);

    [Authored]
    internal Label _playerNameText = null!;

    [Authored]
    internal Label _playerCupsText = null!;

    [Authored]
    internal Image _flagImage = null!;

    [Authored]
    internal Image _helmetImage = null!;

    [Authored]
    internal Image _teamColorImage = null!;

    /// <summary>
    /// Null before Initialize and after OnDestroy; SetHelmetSprite then only logs an error.
    /// </summary>
    private KivoDataCatalog? _kivoDataCatalog;
    private KivoRacerPilot? _racerPilot;

    public void Initialize(KivoRacerPilot racerPilot, DuelRewardsHolder duelRewardHolder)
    {
        // This and the pilot must be set before SetHelmetSprite and SetCups, which read them.
        _kivoDataCatalog = DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>();
        _racerPilot = racerPilot;
        // The holder has a flag for each side, so the opponent's result isn't simply the opposite
        // of the player's.
        bool isWinner = racerPilot.IsHero ? duelRewardHolder.IsPlayerWinner : duelRewardHolder.IsOpponentWinner;
        _winnerLabelObject.SetActive(isWinner);
        SetBackgroundColor(isWinner);
        SetPlayerName(racerPilot.Nickname);
        SetCups();
        SetFlagSprite(racerPilot.CountryCode);
        SetHelmetSprite(racerPilot.HelmetUID);
        SetTeamColor(racerPilot.TeamColor);
    }

    public void SetBackgroundColor(bool win) => _background.Color = win ? _winBackgroundColor : _loseBackgroundColor;

    /// <summary>
    /// Removes tags, so that a nickname can't change the style of the label.
    /// </summary>
    public void SetPlayerName(string playerName) => _playerNameText.Text = Label.WithoutTags(playerName);

    public void SetTeamColor(Color teamColor) => _teamColorImage.Color = teamColor;

    public void SetCups()
    {
        GameManager? game = GameManager.TryGetInstance;
        // A missing game, profile or duel mode anywhere in the chain gives 0 cups. A missing pilot
        // is treated as the opponent.
        int cups = _racerPilot is { IsHero: true }
            ? (game?.PlayerProfile as KivoPlayerProfile)?.Ranking.CupsPoints ?? 0
            : (game?.CurrentGameMode as DuelRaceMode)?.OpponentPublicProfile?.Ranking.CupsPoints ?? 0;
        _playerCupsText.Text = $"{cups}";
    }

    public void SetFlagSprite(string countryCode)
    {
        // For an unknown country the image stays as it was and only the log shows it.
        if (DatabaseManager.TryGetInstance?.GetDataAsset<FlagDatabase>()?.GetFlagByCountryCode(countryCode) is { } flag)
            UIHelpers.LoadImage(flag.Path, _flagImage, null, GetType());
        else
            Logger.LogError(nameof(EndRaceRacerPresenter), $"Flag for country code {countryCode} not found in flags database.");
    }

    public void SetHelmetSprite(int helmetUID)
    {
        if (_kivoDataCatalog is not { } catalog)
        {
            Logger.LogError(nameof(EndRaceRacerPresenter), "Unable to get Kivo data catalog !");
            return;
        }
        // The UID doesn't tell the season, so the seasons are searched in turn. A helmet with an
        // empty path is passed over, and a later season may still provide one.
        foreach (KivoSeasonData season in catalog.Seasons.Values)
        {
            if (season.GetHelmetByUID(helmetUID) is not { SpritePath: { Length: > 0 } path })
                continue;
            UIHelpers.LoadImage(path, _helmetImage, null, GetType());
            // Leaves at the first match; reaching the end of the loop means that nothing was
            // found.
            return;
        }
        Logger.LogError(nameof(EndRaceRacerPresenter), $"Season not found or helmet UID not found ({helmetUID}).");
    }

    protected override void OnDestroy()
    {
        _kivoDataCatalog = null;
        _racerPilot = null;
    }
}
