using System.Globalization;
using Zorvik.Race;
using static Sequencer;

namespace Zorvik.Kivo.Tutorial;

/// <summary>Shows the countdown to the start of the player's first race.</summary>
public sealed class Tuto_FirstRaceCountdown : TutorialCustomPanel
{
    [Authored]
    internal Label _countdownText = null!;

    private IIntroSequence? _introSequence;
    private int _shown = -1;

    public override void InitTutorial(TutorialSequenceStep step)
    {
        base.InitTutorial(step);
        if (GameManager.TryGetInstance?.CurrentGameMode is not IRaceMode)
            Logger.Log("Tuto_FirstRaceCountDown", "Unable to initialize panel");
        if (TutorialManager.TryGetInstance is not { } manager)
            return;
        if (manager.Sequencer?.CurrentSequence is IIntroSequence running)
            _introSequence = running;
        else
            manager.SequenceChanged += OnSequenceChanged;
    }

    public void OnSequenceChanged(ISequence sequence, SequenceEventType eventType)
    {
        if (eventType == SequenceEventType.Started && sequence is IIntroSequence intro)
            _introSequence = intro;
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (_introSequence is null)
            return;
        int hundredths = (int)MathF.Round((_introSequence.CurrentCountDownValue + 1f) * 100f);
        if (hundredths == _shown)
            return;
        _shown = hundredths;
        _countdownText.Text = (hundredths / 100f).ToString("0.00", CultureInfo.CurrentCulture);
    }

    protected override void OnDestroy()
    {
        if (TutorialManager.TryGetInstance is { } manager)
            manager.SequenceChanged -= OnSequenceChanged;
        base.OnDestroy();
    }
}
