using Zorvik.Kivo.Tools;
using Zorvik.Kivo.Tutorial;

namespace Zorvik;

/// <summary>Marks the player as experienced: the game starts with the menu, and duels aren't tutorials.</summary>
internal static class Learner
{
    private const int Lessons = 7;

    public static void SkipTermsAndTutorials()
    {
        Preferences.SetInt(KivoConstants.EULA_ACCEPTED_KEY, 1);
        SkipTutorials();
    }

    /// <summary>Completes the tutorials only. The player still has to accept the terms.</summary>
    public static void SkipTutorials()
    {
        Preferences.SetInt(TutorialManager.IS_IN_ONBOARDING_RACE_KEY, 0);
        Preferences.SetInt(TutorialManager.ONBOARDING_COMPLETE_KEY, TutorialManager.ONBOARDING_COMPLETE_VALUE);
        Preferences.SetInt(TutorialManager.LEAGUE_EXPLAINED, 1);
        foreach (int lesson in Enumerable.Range(1, Lessons).Append(TutorialManager.NameTutorialId))
            Preferences.SetInt($"{TutorialManager.TUTORIAL_SAVE_PREFIX}{lesson}", 1);
    }
}
