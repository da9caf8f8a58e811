using Zorvik.Kivo.Tutorial;
using Zorvik.UI.RaceHUD;

namespace Zorvik.UI;

/// <summary>An overlay on the race's HUD that lets the player give up. New players can only pause the game.</summary>
public sealed class UISettingsMenu : Component
{
    [Authored]
    internal IUIRaceHud _raceHud = null!;

    private Sequencer? _sequencer;

    private static IRaceMode? Race => GameManager.TryGetInstance?.CurrentGameMode as IRaceMode;

    // Bound to controls.

    public void Show()
    {
        if (TutorialManager.IsPlayerInTutorialLeague())
        {
            _raceHud.PauseGame();
            return;
        }
        SceneObject.SetActive(true);
        StopListening();
        _sequencer = Race?.Sequencer;
        if (_sequencer != null)
            _sequencer.SequenceChanged += OnSequenceChanged;
    }

    public void Hide() => SceneObject.SetActive(false);

    public void GiveUp()
    {
        if (Race is not { Sequencer: { } sequencer } race || race.GetSequence(RaceModeSequence.Finish) is not { } finish)
            return;
        Hide();
        ((IFinishSequence)finish).Initialize(FinishState.PlayerGaveUp);
        sequencer.PushSequence(finish);
    }

    protected override void OnDestroy()
    {
        _raceHud = null!;
        StopListening();
    }

    private void OnSequenceChanged(ISequence sequence, Sequencer.SequenceEventType change)
    {
        if (sequence is not IRunSequence || change != Sequencer.SequenceEventType.Stopped)
            return;
        Hide();
        StopListening();
    }

    private void StopListening()
    {
        if (_sequencer != null)
            _sequencer.SequenceChanged -= OnSequenceChanged;
        _sequencer = null;
    }
}
