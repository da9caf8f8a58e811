using Zorvik.Inputs;
using Zorvik.Kivo.Tutorial;

namespace Zorvik.Common.Camera;

// Who leaves the menu alone sees films of his car, until he touches anything.
public sealed partial class OrbitCamera
{
    [Authored(Optional = true)] internal AttractModeCamera? _attractCamera;

    private float _lastTouchStartTime = NoTime, _lastTouchEndTime = NoTime, _zeroVelocityStartTime = NoTime;
    private ulong _lastUse;
    private bool _attractModeRunning, _disableAttractMode;

    /// <summary>In seconds of the game's time.</summary>
    public float LastTouchEndTime => _lastTouchEndTime;

    private AttractModeCamera? AttractCamera => _attractCamera != null ? _attractCamera : null;

    public void DisableAttractMode(bool disable) => _disableAttractMode = disable;

    /// <summary>Another page opens by itself: what a film has hidden isn't shown over it later.</summary>
    public void StopAttractMode()
    {
        if (_attractModeRunning) EndAttractMode();
    }

    public void ForceActivateAttractMode()
    {
        if (_attractModeRunning)
            Logger.LogWarning(nameof(OrbitCamera), "Can not force attract mode activation as attract mode is already running.");
        else AttractCamera?.Activate(_camera, force: true);
    }

    public void ForceDeactivateAttractMode()
    {
        if (_attractModeRunning) EndAttractMode();
        else AttractCamera?.DeActivate();
    }

    private static bool IsTouched()
    {
        for (int i = 0; i < Touches.Count; i++)
            if (Touches.Get(i).Phase is not (TouchPhase.Ended or TouchPhase.Canceled)) return true;
        return Mouse.IsHeld(Mouse.Middle);
    }

    /// <summary>Keys, buttons and sticks count as short touches.</summary>
    private void UpdateInputTimes()
    {
        ulong use = InputManager.MainDevice.LastUseTick;
        bool isUsed = use != _lastUse || Keyboard.WasAnyPressed;
        _lastUse = use;
        // How long the player has been away counts from when the menu is ready.
        bool isMenuReady = MainMenu.MainMenu.Current is not { ProfileUpdated: false };
        // Who reads or watches something that lies over the menu isn't away.
        bool isCovered = MenuContext.MenuContextManager.HasModalMenuContextSet;
        if (isMenuReady && (isUsed || IsTouched()))
        {
            if (_lastTouchStartTime == NoTime) _lastTouchStartTime = Clock.GameTime;
            _lastTouchEndTime = NoTime;
        }
        else if (!isMenuReady || isCovered || _lastTouchStartTime != NoTime) (_lastTouchStartTime, _lastTouchEndTime) = (NoTime, Clock.GameTime);
    }

    /// <summary>Answers whether a film runs.</summary>
    private bool CheckAttractMode()
    {
        if (_attractModeRunning)
        {
            if (_lastTouchStartTime == NoTime && (!_disableAttractMode || AttractCamera is { IsForced: true })) return true;
            // What ends the film does nothing else.
            if (_lastTouchStartTime != NoTime) InputManager.ConsumePresses();
            EndAttractMode();
            return false;
        }
        if (!_config.enableAttractMode || _disableAttractMode || _forcePositionEnabled || AttractCamera is not { IsForced: false } films
            || _lastTouchEndTime == NoTime || Clock.GameTime - _lastTouchEndTime <= _config.attractModeTimer
            || (TutorialManager.HasInstance && TutorialManager.IsPlayerInTutorialLeague())) return false;
        _attractModeRunning = true;
        films.Activate(_camera, force: false);
        return true;
    }

    private void EndAttractMode()
    {
        _attractModeRunning = false;
        AttractCamera?.DeActivate();
        StopRotation();
        _zoomTimer = _config.zoomRelaxTime;
    }
}
