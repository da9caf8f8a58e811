using Analytics;
using Zorvik.GameManagement;
using Zorvik.Kivo.Analytics;

namespace Zorvik.Kivo.Tutorial;

// Additional analytics about new players. Only sent with the player's consent.
public sealed partial class TutorialManager
{
    private static readonly OnboardingStepTracking[] _raceStarts =
    [
        OnboardingStepTracking.FirstRaceStart,
        OnboardingStepTracking.SecondRaceStart,
        OnboardingStepTracking.ThirdRaceStart,
    ];

    private readonly HashSet<OnboardingStepTracking> _trackedDiscoveries = [];

    /// <summary>Reports that a new player has used a feature. Each feature is reported only once per run of the game.</summary>
    public void TrackDiscovery(OnboardingStepTracking reached)
    {
        if (IsOnboardingInProgress() && _trackedDiscoveries.Add(reached))
            TrackStep(reached);
    }

    private void TrackRaceStart()
    {
        if (_inOnBoardingRaceMode && _currentOnBoardingRaceIndex >= 0 && _currentOnBoardingRaceIndex < _raceStarts.Length)
            TrackStep(_raceStarts[_currentOnBoardingRaceIndex]);
    }

    private static void TrackStep(OnboardingStepTracking reached) =>
        KivoOnboardingService.Get()?.OnboardingStep(IPlayerProfileGameContext.GetAnalyticsPlayerData(), reached);
}
