using RaceData;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tools;
using Zorvik.Race;

namespace Zorvik.Kivo.Tutorial;

/// <summary>Leads new players into the game.</summary>
public sealed class TutorialManager : Singleton<TutorialManager>
{
    private const string FirstDriveKey = "IsInOnboardingRace";

    /// <summary>What a fresh installation begins with.</summary>
    [Authored] internal GameStartContext _onBoardingStartContext = new();

    /// <summary>New players drive before they see a menu.</summary>
    [Authored] internal GameStartContext _firstDrive = new();

    private Listeners<Action<IndicatorType>> _displayIndicatorEvent;

    /// <summary>A lesson shows a part of the display, or hides it again.</summary>
    public event Action<IndicatorType> DisplayIndicatorEvent { add => _displayIndicatorEvent.Add(value); remove => _displayIndicatorEvent.Remove(value); }

    public GameStartContext OnBoardingStartContext => _onBoardingStartContext;

    public static bool ShouldLaunchOnboardingRace() => !EULAPanel.IsAccepted;

    /// <summary>New players begin in a league of their own. Who can't be asked counts as new.</summary>
    public static bool IsPlayerInTutorialLeague() =>
        KivoPlayerProfile.Current is not { } player
            || player.Ranking.LeagueTier >= KivoConstants.TUTORIAL_LEAGUE;

    public void TriggerSwitchIndicator(IndicatorType indicator) => _displayIndicatorEvent.Alive?.Invoke(indicator);

    /// <summary>The player is through with what comes before the game.</summary>
    public void AllowMatchMaking()
    {
        if (_firstDrive.StartScene.Length == 0 || StoredPrefsHelper.HasKey(FirstDriveKey))
        {
            GameManager.Instance.PopCurrentGameMode();
            return;
        }
        StoredPrefsHelper.SetBool(FirstDriveKey, false);
        GameManager.Instance.ReplaceGameMode(_firstDrive.StartScene, _firstDrive.StartMode, FindFirstRace());
    }

    /// <summary>Alone, on the circuit of the first drive.</summary>
    private RaceModeData? FindFirstRace() => DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>() is { } races
        && races.TryGetIdsFromLevelName(_firstDrive.StartScene, out _, out int race) && DunvikDebugManager.Instance.CreateDefaultRaceProfile() is { } car
        ? TestDriveHelper.GenerateRaceModeData(car, races.FindRace(race)!) : null;

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }
}
