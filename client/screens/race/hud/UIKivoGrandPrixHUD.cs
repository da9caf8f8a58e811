using Zorvik.Kivo.Event;

namespace Zorvik.Kivo.Race.UI;

/// <summary>The HUD of grand prix sessions. The race itself controls when it can be paused.</summary>
public sealed class UIKivoGrandPrixHUD : UIKivoHUD
{
    /// <summary>Shows or hides the HUD. Showing it activates all its parts, so the lap counter must be updated.</summary>
    public override void EnableUI(bool enable)
    {
        base.EnableUI(enable);
        if (enable)
            ShowLaps();
    }

    protected override void OnGameModeStarted(IGameMode mode)
    {
        if (mode is not GrandPrixRaceMode race)
            return;
        GameManager.Instance.GameModeStarted -= OnGameModeStarted;
        InitHUD();
        race.RaceRunningEvent += SetPauseActive;
        DisablePause();
    }

    protected override void OnGameModeStopped(IGameMode mode)
    {
        if (mode is GrandPrixRaceMode race)
            race.RaceRunningEvent -= SetPauseActive;
    }

    protected override void HandleIntroSequence()
    {
        base.HandleIntroSequence();
        ShowLaps();
    }

    /// <summary>Shows the lap counter in races and hides it in other sessions.</summary>
    private void ShowLaps()
    {
        if (LapCounterWidget is { } laps)
            laps.SceneObject.SetActive((RaceMode as GrandPrixRaceMode)?.GetGPEventSerie() is { SerieType: GPEventSerieType.Race });
    }
}
