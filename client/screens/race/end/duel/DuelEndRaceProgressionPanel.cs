using System.Globalization;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tutorial;
using Zorvik.Localization;

namespace Zorvik.Kivo.Race.UI;

/// <summary>Shows the player's progress in the league and to the next level. The bars move when the services have sent the rewards.</summary>
public sealed class DuelEndRaceProgressionPanel : Component
{
    private const string LeagueTier = "%%leagueTier%%";
    private const string PlayerLevel = "%%playerLevel%%";
    private const int NoLevel = -1;

    [Authored]
    internal UIProgressionBarDisplay _leagueProgression = null!;

    [Authored]
    internal UIProgressionBarDisplay _xpProgression = null!;

    [Authored]
    internal LocalizedString _leagueLocalizedString = new();

    [Authored]
    internal LocalizedString _eliteLeagueLocalizedString = new();

    private int _oldCupPoints;
    private int _maxCupPoints;
    private int _oldXPAmount;
    private int _nextLvlXPAmount;
    private ILeagueElement? _currentLeague;
    private bool _xpPrepared;
    private bool _xpLocked;
    private bool _leaguePrepared;
    private bool _shouldAnimate;
    private KivoPlayerProfile? _playerProfile;

    /// <summary>Prepares the bars before the race, with the player's values at that time.</summary>
    public void Initialize()
    {
        Unsubscribe();
        _shouldAnimate = false;
        _xpPrepared = false;
        _leaguePrepared = false;
        if (TutorialManager.HasInstance && TutorialManager.IsPlayerInTutorialLeague())
        {
            // Players in the tutorial league don't need the bars, because the tutorial determines their progress.
            Destroy(_leagueProgression.SceneObject);
            Destroy(_xpProgression.SceneObject);
            return;
        }
        _leagueProgression.SetProgressionBar(1f);
        if (KivoPlayerProfile.Current is not { } player)
            return;
        _playerProfile = player;
        player.Ranking.CupsPointsChanged += PrepareLeagueProgression;
        ShowLeague(player.Ranking.CupsPoints);
        player.WalletProfile.PlayerWalletChangedEvent += PrepareXPProgression;
        ShowExperience((int)player.WalletProfile.XP);
    }

    /// <summary>Starts the bars whose new values are known. If the league's value is missing, its bar starts later.</summary>
    public void AnimateProgression()
    {
        if (_xpPrepared && _playerProfile is { } player)
            AnimateExperience((int)player.WalletProfile.XP);
        if (_leaguePrepared)
            _leagueProgression.AnimateProgressionBar();
        else
            _shouldAnimate = true;
    }

    public void PrepareXPProgression(float resourcePoints, float tickets, float xp, float old2, float old3, bool silent)
    {
        int points = (int)xp;
        if (points == _oldXPAmount)
            return;
        _playerProfile!.WalletProfile.PlayerWalletChangedEvent -= PrepareXPProgression;
        if (_xpLocked)
            return;
        // If a new level is reached, fill the bar completely.
        bool isPassed = points >= _nextLvlXPAmount;
        _xpProgression.PrepareAnimation(isPassed ? 1f : KivoExperienceHelpers.GetLevelProgression(points), NoLevel);
        _xpPrepared = true;
        if (_shouldAnimate)
            AnimateExperience(points);
    }

    public void PrepareLeagueProgression(int cupsPoints)
    {
        _playerProfile!.Ranking.CupsPointsChanged -= PrepareLeagueProgression;
        if (_currentLeague is not { } league)
            return;
        bool isPassed = cupsPoints > _maxCupPoints;
        _leagueProgression.PrepareAnimation(isPassed ? 1f : league.GetProgressionPercentage(cupsPoints), NoLevel);
        _leagueProgression.AnimateProgressionText(_oldCupPoints, isPassed ? _maxCupPoints + 1 : cupsPoints);
        _leaguePrepared = true;
        if (_shouldAnimate)
            _leagueProgression.AnimateProgressionBar();
    }

    protected override void OnEnable() => AnimateProgression();

    protected override void OnDestroy()
    {
        Unsubscribe();
        _currentLeague = null;
    }

    private void Unsubscribe()
    {
        if (_playerProfile is not { } player)
            return;
        player.Ranking.CupsPointsChanged -= PrepareLeagueProgression;
        player.WalletProfile.PlayerWalletChangedEvent -= PrepareXPProgression;
        _playerProfile = null;
    }

    private void ShowLeague(int cups)
    {
        KivoLeagueCatalog? leagues = DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>();
        int tier = 0;
        int eliteTier = 0;
        _currentLeague = leagues?.GetLeagueByCupsPoints(cups, out tier, out eliteTier);
        if (_currentLeague is not { } league)
        {
            Logger.LogError(nameof(DuelEndRaceProgressionPanel), "Provided league element was null.");
            return;
        }
        KivoLeagueConfiguration? rules = leagues!.Configuration;
        bool isElite = tier == rules?.EliteLeagueIndex;
        _leagueProgression.SetProgressionBar(league.GetProgressionPercentage(cups));
        _oldCupPoints = cups;
        _maxCupPoints = league.MaxCupsPoints;
        _leagueProgression.SetAmount(cups);
        _leagueProgression.SetTitle(
            (isElite ? _eliteLeagueLocalizedString : _leagueLocalizedString).Identifier,
            LeagueTier,
            Write(isElite ? eliteTier : tier)
        );
        _leagueProgression.SetTotal(Write(Math.Min(_maxCupPoints + 1, rules?.MaxCupsPointsAllowed ?? int.MaxValue)));
    }

    private void ShowExperience(int points)
    {
        int level = KivoExperienceHelpers.GetLevelFromXP(points);
        _oldXPAmount = points;
        _nextLvlXPAmount = KivoExperienceHelpers.GetLevelXPFloor(level + 1);
        _xpLocked = _nextLvlXPAmount == NoLevel;
        _xpProgression.SetCurrentLevel(level, PlayerLevel);
        _xpProgression.SetProgressionBar(_xpLocked ? 1f : KivoExperienceHelpers.GetLevelProgression(points));
        _xpProgression.SetAmount(points);
        _xpProgression.SetTotal(Write(_xpLocked ? points : _nextLvlXPAmount));
    }

    private void AnimateExperience(int points)
    {
        int level = KivoExperienceHelpers.GetLevelFromXP(points);
        bool isLast = KivoExperienceHelpers.GetLevelXPFloor(level + 1) == NoLevel;
        _xpProgression.AnimateProgressionText(_oldXPAmount, isLast ? KivoExperienceHelpers.GetLevelXPFloor(level) : points);
        _xpProgression.AnimateProgressionBar();
    }

    private static string Write(int number) => number.ToString(CultureInfo.InvariantCulture);
}
