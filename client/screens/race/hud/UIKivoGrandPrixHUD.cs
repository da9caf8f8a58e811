using Zorvik.Kivo.Event;

namespace Zorvik.Kivo.Race.UI;

/// <summary>The display of grands prix. Its race says by itself when it may be paused.</summary>
public sealed class UIKivoGrandPrixHUD : UIKivoHUD
{
    /// <summary>After a pause all parts are shown again.</summary>
    public override void EnableUI(bool enable)
    {
        base.EnableUI(enable);
        if (enable) ShowLaps();
    }

    protected override void OnGameModeStarted(IGameMode mode)
    {
        if (mode is not GrandPrixRaceMode race) return;
        GameManager.Instance.GameModeStarted -= OnGameModeStarted;
        InitHUD();
        race.RaceRunningEvent += SetPauseActive;
        DisablePause();
    }

    protected override void OnGameModeStopped(IGameMode mode)
    {
        if (mode is GrandPrixRaceMode race) race.RaceRunningEvent -= SetPauseActive;
    }

    protected override void HandleIntroSequence()
    {
        base.HandleIntroSequence();
        ShowLaps();
    }

    /// <summary>Only races have laps to count.</summary>
    private void ShowLaps()
    {
        if (LapCounterWidget is { } laps)
            laps.SceneObject.SetActive((RaceMode as GrandPrixRaceMode)?.GetGPEventSerie() is { SerieType: GPEventSerieType.Race });
    }
}
