using Analytics;
using Zorvik.GameManagement;
using Zorvik.Kivo.Analytics;

namespace Zorvik.Kivo.Tutorial;

// What is told of newcomers beside the steps of their lessons, if they allow it.
public sealed partial class TutorialManager
{
    private static readonly OnboardingStepTracking[] _raceStarts =
        [OnboardingStepTracking.FirstRaceStart, OnboardingStepTracking.SecondRaceStart, OnboardingStepTracking.ThirdRaceStart];

    private readonly HashSet<OnboardingStepTracking> _found = [];

    /// <summary>Something that no lesson asks for. Newcomers find it by themselves, once.</summary>
    public void TrackDiscovery(OnboardingStepTracking reached)
    {
        if (IsOnboardingInProgress() && _found.Add(reached)) TrackStep(reached);
    }

    private void TrackRaceStart()
    {
        if (_inOnBoardingRaceMode && _currentOnBoardingRaceIndex >= 0 && _currentOnBoardingRaceIndex < _raceStarts.Length) TrackStep(_raceStarts[_currentOnBoardingRaceIndex]);
    }

    private static void TrackStep(OnboardingStepTracking reached) => KivoOnboardingService.Get()?.OnboardingStep(IPlayerProfileGameContext.GetAnalyticsPlayerData(), reached);
}
