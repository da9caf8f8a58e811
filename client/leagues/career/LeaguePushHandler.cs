/*
 * Cancels and reschedules the season reminder whenever a game mode starts or the app loses focus.
 * Both triggers meet in HandleLeaguePushes, which stores the player's profile, cancels earlier
 * notifications and, for an active league found in the catalog, calls HandleEndSeasonPushes. That
 * method works out the delay and lets SelectNotification pick the key. The stored profile supplies
 * the player id for cancelling and pushing, so it has to be set before either. OnDestroy ends the
 * subscription and the wait for the profile.
 */
using System.Collections;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.Notifications;

/// <summary>Before a season ends, notifies the player about the league that they will probably reach.</summary>
public sealed class LeaguePushHandler : Component
{
    /// <summary>Keys of the notifications. At most one notification is scheduled.</summary>
    internal static readonly string[] Keys =
    [
        "LeagueEndSeasonUp",
        "LeagueEndSeasonUpClose",
        "LeagueEndSeasonUpCertain",
        "LeagueEndSeasonStay",
        "LeagueEndSeasonDown",
        "LeagueEndSeasonDownClose",
        "LeagueEndSeasonDownCertain",
        General,
    ];

    /// <summary>
    /// CancelAllPushes goes through Keys alone, so a key that SelectNotification can return, this
    /// fallback included, has to be listed there.
    /// </summary>
    private const string General = "LeagueEndSeasonGeneral";

    private RoutineEx? _waitProfileRoutine;
    private QuorPlayerProfile? _playerProfile;

    /// <summary>Returns the id in the settings, which is the key in capital letters.</summary>
    public static string GetPushId(string key) => key.ToUpperInvariant();

    public void OnGameModeStarted(IGameMode gameMode)
    {
        if (QuorPlayerProgressionHelper.GetProfile() is null)
            return;
        // A game mode can start while an earlier wait is still running. Stopping that one first
        // keeps a single wait alive, so the pushes aren't handled once per wait.
        RoutineManager.Stop(_waitProfileRoutine);
        _waitProfileRoutine = RoutineManager.Start(WaitForProfileInitialization());
    }

    public void HandleLeaguePushes()
    {
        if (QuorPlayerProgressionHelper.GetProfile() is not { } player)
            return;
        _playerProfile = player;
        // Cancelling reads _playerProfile, which is why the profile is stored first. It also runs
        // if the league turns out to be inactive or unknown, in which case nothing new is
        // scheduled.
        CancelAllPushes();
        QuorLeagueProfile own = player.MapProfile.LeagueProfile;
        if (own.Active && MapElementCatalog.Current?.FindLeague(own.LeagueLevel) is { } league)
            HandleEndSeasonPushes(own, league);
    }

    public void CancelAllPushes()
    {
        if (_playerProfile is not { } player || PushManager.TryGetInstance is not { } pushes)
            return;
        // In the career's profile, AuthLogin is the player's public id.
        foreach (string key in Keys)
            pushes.CancelPush(key, player.AuthLogin);
    }

    public void HandleEndSeasonPushes(QuorLeagueProfile leagueProfile, League league)
    {
        // The end date isn't set if the season is unknown.
        if (
            PushManager.TryGetInstance is not { IsTokenGenerated: true, Settings: { } settings } pushes
            || leagueProfile.EndDate == DateTime.MaxValue
        )
            return;
        // The delay runs until the configured number of hours before the end. If the end is 30
        // hours away and the setting is 24, it's 6 hours, pushed as 21600 seconds. If the end is
        // 20 hours away, it's -4 hours and nothing is scheduled.
        TimeSpan delay =
            EventHelpers.GetDelayedLeagueEndDate(leagueProfile)
            - ZorvikTime.UtcNow
            - TimeSpan.FromHours(settings.LeaguePushSettings.PushHoursBeforeSeasonEnd);
        if (delay <= TimeSpan.Zero)
            return;
        LeagueLevel level = leagueProfile.LeagueLevel;
        // Legend has no league above it and Starter none below, so the neighbours are clamped: in
        // Legend, the next league is Legend again.
        LeagueLevel next = level < LeagueLevel.Legend ? level + 1 : level;
        LeagueLevel previous = level > LeagueLevel.Starter ? level - 1 : level;
        string key = SelectNotification(leagueProfile, league);
        pushes.Push(
            GetPushId(key),
            (int)delay.TotalSeconds,
            key,
            _playerProfile?.AuthLogin ?? "",
            new PushReplacementStringContainer(
                ["%%leagueName%%", "%%nextLeagueName%%", "%%previousLeagueName%%"],
                [$"{level}", $"{next}", $"{previous}"]
            )
        );
    }

    /// <summary>Selects the notification for the league that the player would reach with their expected points.</summary>
    internal static string SelectNotification(QuorLeagueProfile own, League league)
    {
        // Take DownPointsCertain 10, DownPoints 20, DownPointsClose 40, UpPointsClose 80 and
        // UpPoints 100, in a middle league. With 70 points and 15 expected, the total of 85 gives
        // UpClose; 60 gives Stay, 30 DownClose, 15 Down and 5 DownCertain.
        double points = own.Points + own.ExpectedPoints;
        bool canClimb = own.LeagueLevel != LeagueLevel.Legend;
        bool canFall = own.LeagueLevel != LeagueLevel.Starter;
        // In such a short season, anything can still change.
        if (league.DayDuration < 2)
            return General;
        // A Legend player with enough points to climb fails this test and the range test below,
        // then gets General, provided that DownPoints isn't above UpPoints.
        if (points >= league.UpPoints && canClimb)
            return points >= league.UpPointsCertain ? "LeagueEndSeasonUpCertain" : "LeagueEndSeasonUp";
        if (points < league.UpPoints && points >= league.DownPoints)
        {
            if (points >= league.UpPointsClose && canClimb)
                return "LeagueEndSeasonUpClose";
            if (points > league.DownPointsClose)
                return "LeagueEndSeasonStay";
            return points < league.DownPointsClose && canFall ? "LeagueEndSeasonDownClose" : General;
        }
        if (points >= league.DownPoints || !canFall)
            return General;
        return points >= league.DownPointsCertain ? "LeagueEndSeasonDown" : "LeagueEndSeasonDownCertain";
    }

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted += OnGameModeStarted;
    }

    protected override void OnAppFocus(bool focused)
    {
        // Points and the remaining time may have changed since the game mode started, so the
        // notification is worked out again when the player leaves the app.
        if (!focused)
            HandleLeaguePushes();
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted -= OnGameModeStarted;
        RoutineManager.Stop(_waitProfileRoutine);
        _waitProfileRoutine = null;
        _playerProfile = null;
    }

    private IEnumerator WaitForProfileInitialization()
    {
        // Checks once per frame and also keeps waiting while there is no game manager. OnDestroy
        // stops the routine if the profile never arrives.
        while (GameManager.TryGetInstance?.PlayerProfile is null)
            yield return null;
        HandleLeaguePushes();
    }
}
