using Zorvik.Kivo.Catalogs.GameSettings;
using static Sequencer;

namespace Zorvik.Kivo.Tutorial;

/// <summary>Starts a tutorial race, and gives the new player more time on the grid.</summary>
public class OnBoardingTutorial : DynamicTutorialRuntime
{
    /// <summary>Index of the race in the onboarding settings.</summary>
    [Authored]
    internal int _onBoardingRaceIndex;

    [Authored]
    internal bool _overrideCountdown;

    /// <summary>In seconds.</summary>
    [Authored]
    internal int _overrideCountdownValue = 6;

    public int OnBoardingRaceIndex => _onBoardingRaceIndex;

    public int OnBoardingRaceId =>
        DatabaseManager
            .Instance.GetCatalog<KivoGameSettingsCatalog>()!
            .Description!.KivoOnBoardingSettings.GetOnBoardingRaceUID(_onBoardingRaceIndex);

    public override void StartRuntime(DynamicTutorial? tutorial)
    {
        base.StartRuntime(tutorial);
        if (TutorialManager.TryGetInstance is not { } manager)
            return;
        manager.SequenceChanged += OnSequenceChanged;
        manager.LoadTutorialRace(_onBoardingRaceIndex);
    }

    /// <summary>Called when a sequence of the race changes. Skips the cinematic intro, so that new players don't have to wait.</summary>
    public virtual void OnSequenceChanged(ISequence sequence, SequenceEventType eventType)
    {
        if (eventType != SequenceEventType.Started)
            return;
        if (sequence is ICinematicIntroSequence film)
            film.Skip();
        else if (sequence is IIntroSequence intro)
        {
            SetOnBoardingRaceStartConfig(intro);
            StopListening();
        }
    }

    public void SetOnBoardingRaceStartConfig(IIntroSequence intro)
    {
        if (!_overrideCountdown)
            return;
        Logger.Log(nameof(OnBoardingTutorial), "Override Countdown");
        intro.OverrideCountdown(_overrideCountdownValue);
    }

    protected override void OnDestroy()
    {
        StopListening();
        base.OnDestroy();
    }

    private void StopListening()
    {
        if (TutorialManager.TryGetInstance is { } manager)
            manager.SequenceChanged -= OnSequenceChanged;
    }
}
