/*
 * Feeds the ranking's cups into an animated counter and redraws the league panel from the number
 * the counter is showing. UpdateProgression passes the cups to the counter, whose
 * ValueUpdatedTrigger calls UpdateCupsPointDisplay, so the league name, bar and limits follow the
 * count instead of jumping to the total. The tutorial visibility and the reward indicator don't
 * depend on the count and are refreshed directly. OnFirstFrame connects the counter and, if
 * automatic updates are on, the ranking and league events; OnDestroy disconnects them.
 */
using System.Globalization;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tutorial;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The player's league and their progress in it.</summary>
public sealed class LeagueProgressionDisplay : Component
{
    /// <summary>The root object. Hidden while the player is in the tutorial league.</summary>
    [Authored]
    internal SceneObject _contentSceneObject = null!;

    [Authored]
    internal LocalizedRichText? _currentLeagueText;

    [Authored]
    internal LocalizedString _leagueLocalizedString = new();

    [Authored]
    internal LocalizedString _eliteLeagueLocalizedString = new();

    [Authored]
    internal Image _leagueProgressionBarTransform = null!;

    [Authored]
    internal UITextNumberAnimated _currentCupsPointsText = null!;

    [Authored]
    internal Label _minLeagueCupsPointsText = null!;

    [Authored]
    internal Label _maxLeagueCupsPointsText = null!;

    [Authored]
    internal SceneObject? _availableLeagueProgressionRewardsIndicator;

    /// <summary>The player's cups are hidden while the bar is filled to less than this fraction.</summary>
    [Authored]
    internal float _minProgressionPercentage = 0.25f;

    /// <summary>Whether to update the display when the player's cups change.</summary>
    [Authored]
    internal bool _autoUpdateOnCupPointsUpdate;

    /// <summary>
    /// The ranking whose events are subscribed, or null if none is. OnDestroy needs this instance
    /// because Ranking is read afresh from the current profile and may by then return another one
    /// or null.
    /// </summary>
    private KivoPlayerRanking? _observedRanking;

    private static KivoPlayerRanking? Ranking => KivoPlayerProfile.Current?.Ranking;

    /// <summary>Shows the player's cups, but at least 0. After a defeat, the local number may be negative for a moment.</summary>
    public void SetCupValue(int cupsPoints) => _currentCupsPointsText.Set(Math.Max(cupsPoints, 0), reset: false);

    /// <summary>
    /// The argument is ignored and only fits the signature of CupsPointsChanged: the cups are read
    /// from Ranking, which is why OnFirstFrame can pass 0. Without a ranking the counter keeps its
    /// number.
    /// </summary>
    public void UpdateProgression(int cupValue)
    {
        if (Ranking is { } ranking)
            SetCupValue(ranking.CupsPoints);
        HideInTutorialLeague();
        UpdateAvailableLeagueProgressionIndicator();
    }

    public void UpdateAvailableLeagueProgressionIndicator()
    {
        if (_availableLeagueProgressionRewardsIndicator != null)
            _availableLeagueProgressionRewardsIndicator.SetActive(Ranking is { AvailableLeagueProgressionRewardsCount: > 0 });
    }

    /// <summary>Updates the league and the bar. Called for each number that the animated counter shows.</summary>
    public void UpdateCupsPointDisplay(int cupsPoints)
    {
        // If the database, catalog, configuration or a league for this number is missing, the
        // panel keeps its previous contents.
        if (
            DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>() is not { Configuration: { } rules } leagues
            || leagues.GetLeagueByCupsPoints(cupsPoints, out int league, out int eliteTier) is not { } element
        )
        {
            Logger.LogError(nameof(LeagueProgressionDisplay), "Provided league element was null.");
            return;
        }
        if (_currentLeagueText != null)
        {
            // The elite tiers share one league index, so their text shows the tier in place of the
            // league number.
            bool isElite = league == rules.EliteLeagueIndex;
            _currentLeagueText.SceneObject.SetActive(league != rules.OnBoardingLeagueIndex);
            _currentLeagueText.SetUniqueId((isElite ? _eliteLeagueLocalizedString : _leagueLocalizedString).Identifier);
            _currentLeagueText.AddReplacementString("%%leagueSeasonName%%", TextIcon.KIVOMR_ESPORT_BIG);
            _currentLeagueText.AddReplacementString("%%leagueTier%%", Write(isElite ? eliteTier : league));
        }
        float progression = element.GetProgressionPercentage(cupsPoints);
        _leagueProgressionBarTransform.FillAmount = progression;
        _minLeagueCupsPointsText.Text = Write(element.MinCupsPoints);
        // One more than the league's last cup count, up to the allowed maximum. With a
        // MaxCupsPoints of 299 the label reads 300, but if the allowed maximum is 299 too, it
        // stays at 299.
        _maxLeagueCupsPointsText.Text = Write(Math.Min(element.MaxCupsPoints + 1, rules.MaxCupsPointsAllowed));
        _currentCupsPointsText._text.SceneObject.SetActive(progression >= _minProgressionPercentage);
    }

    public void OnLeagueTierChanged(int previousLeagueTier, int leagueTier, bool newHighestLeague) => HideInTutorialLeague();

    protected override void OnFirstFrame()
    {
        // Must come before UpdateProgression, or numbers that the counter reports during that call
        // wouldn't reach the bar and the league text.
        _currentCupsPointsText.ValueUpdatedTrigger += UpdateCupsPointDisplay;
        UpdateProgression(0);
        // Without automatic updates, or without a ranking at this moment, later cup changes show
        // only when other code calls UpdateProgression.
        if (!_autoUpdateOnCupPointsUpdate || Ranking is not { } ranking)
            return;
        _observedRanking = ranking;
        ranking.CupsPointsChanged += UpdateProgression;
        ranking.LeagueProgressionRewardCollected += UpdateAvailableLeagueProgressionIndicator;
        if (KivoPlayerInfoManager.TryGetInstance is { } news)
            news.LeagueChangedEvent += OnLeagueTierChanged;
    }

    protected override void OnDestroy()
    {
        if (_currentCupsPointsText != null)
            _currentCupsPointsText.ValueUpdatedTrigger -= UpdateCupsPointDisplay;
        if (KivoPlayerInfoManager.TryGetInstance is { } news)
            news.LeagueChangedEvent -= OnLeagueTierChanged;
        if (_observedRanking is not { } ranking)
            return;
        ranking.CupsPointsChanged -= UpdateProgression;
        ranking.LeagueProgressionRewardCollected -= UpdateAvailableLeagueProgressionIndicator;
        _observedRanking = null;
    }

    private void HideInTutorialLeague()
    {
        if (TutorialManager.HasInstance)
            _contentSceneObject.SetActive(!TutorialManager.IsPlayerInTutorialLeague());
    }

    private static string Write(int number) => number.ToString(CultureInfo.InvariantCulture);
}
