using Analytics;
using Zorvik.GameManagement;
using Zorvik.Kivo.Analytics;

namespace Zorvik.Kivo.Tutorial;

// What is told of newcomers beside the steps of their lessons, if they allow it.
public sealed partial class TutorialManager
{
    private static readonly OnboardingStepTracking[] _raceStarts =
        [OnboardingStepTracking.FirstRaceStart, OnboardingStepTracking.SecondRaceStart, OnboardingStepTracking.ThirdRaceStart];

    private void NoteRaceStart()
    {
        if (_inOnBoardingRaceMode && _currentOnBoardingRaceIndex >= 0 && _currentOnBoardingRaceIndex < _raceStarts.Length) Note(_raceStarts[_currentOnBoardingRaceIndex]);
    }

    private static void Note(OnboardingStepTracking reached) => KivoOnboardingService.Get()?.OnboardingStep(IPlayerProfileGameContext.GetAnalyticsPlayerData(), reached);
}
