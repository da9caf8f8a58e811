using Zorvik.Inputs;

namespace Zorvik.UI.RaceHUD;

/// <summary>Shows the keys before the start and for some seconds after it.</summary>
public sealed class UIDriveHints : Component, IRacerViewUI
{
    [Authored]
    internal CanvasGroup _group = null!;

    // Seconds of driving until the hints fade out, and the duration of the fade.
    [Authored]
    internal float _readingTime = 7f;

    [Authored]
    internal float _fadeTime = 1f;

    private Racer? _racer;
    private InputDevice? _device;

    public void Init(RacerView racerView)
    {
        _racer = racerView.Racer;
        // With three or four players, the hints would cover the car. Only show them on the grid.
        if (racerView.ViewType is RacerViewType.Split_3 or RacerViewType.Split_4)
            _readingTime = 0f;
    }

    protected override void OnFrame()
    {
        float driven = _racer is { RaceMode.IsRaceStarted: true, Progression: { } progression }
            ? progression.EffectiveTotalTimeInSeconds
            : 0f;
        _group.Alpha = 1f - Maths.Clamp01((driven - _readingTime) / _fadeTime);
        // The player may have taken another device on the way to the grid.
        if (
            _racer is not { RaceMode.IsLocalMultiplayer: true, TouchController.InputDevice: var device }
            || ReferenceEquals(device, _device)
        )
            return;
        _device = device;
        foreach (ControlHint hint in GetComponentsInChildren<ControlHint>(includeInactive: true))
            hint.Follow(device);
    }

    protected override void OnDestroy() => _racer = null;
}
