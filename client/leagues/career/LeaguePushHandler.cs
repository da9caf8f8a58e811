using System.Collections;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.Notifications;

/// <summary>Reminds the player that his season in the league of the world map ends, and tells him where he would stand.</summary>
public sealed class LeaguePushHandler : Component
{
    /// <summary>One of them is scheduled at most.</summary>
    internal static readonly string[] Keys =
    [
        "LeagueEndSeasonUp", "LeagueEndSeasonUpClose", "LeagueEndSeasonUpCertain", "LeagueEndSeasonStay",
        "LeagueEndSeasonDown", "LeagueEndSeasonDownClose", "LeagueEndSeasonDownCertain", General,
    ];

    private const string General = "LeagueEndSeasonGeneral";

    private RoutineEx? _waitProfileRoutine;
    private QuorPlayerProfile? _playerProfile;

    /// <summary>Each is known to the settings by its key in capital letters.</summary>
    public static string GetPushId(string key) => key.ToUpperInvariant();

    public void OnGameModeStarted(IGameMode gameMode)
    {
        if (QuorPlayerProgressionHelper.GetProfile() is null) return;
        RoutineManager.Stop(_waitProfileRoutine);
        _waitProfileRoutine = RoutineManager.Start(WaitForProfileInitialization());
    }

    public void HandleLeaguePushes()
    {
        if (QuorPlayerProgressionHelper.GetProfile() is not { } player) return;
        _playerProfile = player;
        CancelAllPushes();
        QuorLeagueProfile own = player.MapProfile.LeagueProfile;
        if (own.Active && MapElementCatalog.Current?.FindLeague(own.LeagueLevel) is { } league) HandleEndSeasonPushes(own, league);
    }

    public void CancelAllPushes()
    {
        if (_playerProfile is not { } player || PushManager.TryGetInstance is not { } pushes) return;
        // The record's login is the public id.
        foreach (string key in Keys) pushes.CancelPush(key, player.AuthLogin);
    }

    public void HandleEndSeasonPushes(QuorLeagueProfile leagueProfile, League league)
    {
        // A season that nobody has told of has no end.
        if (PushManager.TryGetInstance is not { IsTokenGenerated: true, Settings: { } settings } pushes || leagueProfile.EndDate == DateTime.MaxValue) return;
        TimeSpan delay = EventHelpers.GetDelayedLeagueEndDate(leagueProfile) - ZorvikTime.UtcNow - TimeSpan.FromHours(settings.LeaguePushSettings.PushHoursBeforeSeasonEnd);
        if (delay <= TimeSpan.Zero) return;
        LeagueLevel level = leagueProfile.LeagueLevel, next = level < LeagueLevel.Legend ? level + 1 : level, previous = level > LeagueLevel.Starter ? level - 1 : level;
        string key = ChooseOutcome(leagueProfile, league);
        pushes.Push(GetPushId(key), (int)delay.TotalSeconds, key, _playerProfile?.AuthLogin ?? "",
            new PushReplacementStringContainer(["%%leagueName%%", "%%nextLeagueName%%", "%%previousLeagueName%%"], [$"{level}", $"{next}", $"{previous}"]));
    }

    /// <summary>Where the season would leave the player now, and how sure that is.</summary>
    internal static string ChooseOutcome(QuorLeagueProfile own, League league)
    {
        double points = own.Points + own.ExpectedPoints;
        bool canClimb = own.LeagueLevel != LeagueLevel.Legend, canFall = own.LeagueLevel != LeagueLevel.Starter;
        // Who reads it may still change everything.
        if (league.DayDuration < 2) return General;
        if (points >= league.UpPoints && canClimb) return points >= league.UpPointsCertain ? "LeagueEndSeasonUpCertain" : "LeagueEndSeasonUp";
        if (points < league.UpPoints && points >= league.DownPoints)
        {
            if (points >= league.UpPointsClose && canClimb) return "LeagueEndSeasonUpClose";
            if (points > league.DownPointsClose) return "LeagueEndSeasonStay";
            return points < league.DownPointsClose && canFall ? "LeagueEndSeasonDownClose" : General;
        }
        if (points >= league.DownPoints || !canFall) return General;
        return points >= league.DownPointsCertain ? "LeagueEndSeasonDown" : "LeagueEndSeasonDownCertain";
    }

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is { } game) game.GameModeStarted += OnGameModeStarted;
    }

    protected override void OnAppFocus(bool focused)
    {
        if (!focused) HandleLeaguePushes();
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game) game.GameModeStarted -= OnGameModeStarted;
        RoutineManager.Stop(_waitProfileRoutine);
        (_waitProfileRoutine, _playerProfile) = (null, null);
    }

    private IEnumerator WaitForProfileInitialization()
    {
        while (GameManager.TryGetInstance?.PlayerProfile is null) yield return null;
        HandleLeaguePushes();
    }
}
