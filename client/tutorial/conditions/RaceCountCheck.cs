/*
 * Compares the player's match count with the onboarding length plus a configured number of duels.
 * The menu hands itself to Subscribe, which checks at once if the profile is up to date and
 * otherwise on the profile update event.
 */
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.Tutorial;

public sealed class RaceCountCheckData : TutorialConditionData
{
    [Authored]
    internal int _nbRacesToTrigger = 1;

    public override TutorialConditionType ConditionType => TutorialConditionType.RaceCountCheck;

    public override TutorialCondition CreateTutorialCondition()
    {
        var made = new RaceCountCheck();
        made.SetData(_nbRacesToTrigger);
        return made;
    }
}

/// <summary>Met when the player has driven a given number of duels since the onboarding.</summary>
public sealed class RaceCountCheck() : MenuCondition(TutorialConditionType.RaceCountCheck)
{
    private int _nbRacesToTrigger = 1;

    public void SetData(int races) => _nbRacesToTrigger = races;

    protected override void Subscribe(Common.MainMenu.MainMenu menu)
    {
        if (menu.ProfileUpdated)
            Check();
        else
            menu.PlayerProfileUpdated += Check;
    }

    protected override void Unsubscribe()
    {
        if (Common.MainMenu.MainMenu.Current is { } menu)
            menu.PlayerProfileUpdated -= Check;
    }

    private void Check()
    {
        // Without settings there is no threshold, so the result stays as it was.
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description is not { } settings)
        {
            LogError("Failed to retrieve KivoGameSettingsCatalog");
            return;
        }
        // With 3 onboarding races and 1 race to trigger, the count must be at least 4. A missing
        // profile or a player in the tutorial league gives false, which cannot undo an earlier
        // true because the setter only adds.
        Validated =
            KivoPlayerProfile.Current is { } player
            && !TutorialManager.IsPlayerInTutorialLeague()
            && player.Ranking.MatchsCount >= settings.KivoOnBoardingSettings.OnBoardingRacesCount + _nbRacesToTrigger;
    }
}
