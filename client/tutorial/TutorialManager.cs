using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tools;

namespace Zorvik.Kivo.Tutorial;

/// <summary>Leads new players into the game.</summary>
public sealed class TutorialManager : Singleton<TutorialManager>
{
    /// <summary>New players begin in a league of their own. Who can't be asked counts as new.</summary>
    public static bool IsPlayerInTutorialLeague() =>
        GameManager.TryGetInstance?.PlayerProfile is not KivoPlayerProfile player
            || player.Ranking.LeagueTier >= KivoConstants.TUTORIAL_LEAGUE;

    /// <summary>The player is through with what comes before the game.</summary>
    public static void AllowMatchMaking() => GameManager.Instance.PopCurrentGameMode();

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }
}
