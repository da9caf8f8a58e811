using Zorvik.Inputs;
using Zorvik.Kivo.Tutorial;

namespace Zorvik.Common.Camera;

// The attract mode: plays cinematics of the player's car until there is any input.
public sealed partial class OrbitCamera
{
    [Authored]
    internal AttractModeCamera? _attractCamera;

    private float _lastTouchStartTime = NoTime;
    private float _lastTouchEndTime = NoTime;
    private float _zeroVelocityStartTime = NoTime;
    private ulong _lastUse;
    private bool _attractModeRunning;
    private bool _disableAttractMode;

    /// <summary>Time at which the last touch ended, in seconds of game time. float.MaxValue during a touch.</summary>
    public float LastTouchEndTime => _lastTouchEndTime;

    private AttractModeCamera? AttractCamera => _attractCamera.Alive;

    public void DisableAttractMode(bool disable) => _disableAttractMode = disable;

    /// <summary>
    /// Ends the attract mode and shows the menu again. Must be called before another page opens, or the menu would appear above it.
    /// </summary>
    public void StopAttractMode()
    {
        if (_attractModeRunning)
            EndAttractMode();
    }

    public void ForceActivateAttractMode()
    {
        if (_attractModeRunning)
            Logger.LogWarning(nameof(OrbitCamera), "Can not force attract mode activation as attract mode is already running.");
        else
            AttractCamera?.Activate(_camera, force: true);
    }

    public void ForceDeactivateAttractMode()
    {
        if (_attractModeRunning)
            EndAttractMode();
        else
            AttractCamera?.DeActivate();
    }

    private static bool IsTouched()
    {
        for (int i = 0; i < Touches.Count; i++)
            if (Touches.Get(i).Phase is not (TouchPhase.Ended or TouchPhase.Canceled))
                return true;
        return Mouse.IsHeld(Mouse.Middle);
    }

    /// <summary>Updates the times of the last input. Keys, buttons and sticks count as short touches.</summary>
    private void UpdateInputTimes()
    {
        ulong use = InputManager.MainDevice.LastUseTick;
        bool isUsed = use != _lastUse || Keyboard.WasAnyPressed;
        _lastUse = use;
        // The idle time starts when the menu is ready.
        bool isMenuReady = MainMenu.MainMenu.Current is null or { ProfileUpdated: true };
        // Players aren't idle while something covers the menu.
        bool isCovered = MenuContext.MenuContextManager.HasModalMenuContextSet;
        if (isMenuReady && (isUsed || IsTouched()))
        {
            if (_lastTouchStartTime == NoTime)
                _lastTouchStartTime = Clock.GameTime;
            _lastTouchEndTime = NoTime;
        }
        else if (!isMenuReady || isCovered || _lastTouchStartTime != NoTime)
        {
            _lastTouchStartTime = NoTime;
            _lastTouchEndTime = Clock.GameTime;
        }
    }

    /// <summary>Starts or ends the attract mode, and returns whether it's running.</summary>
    private bool CheckAttractMode()
    {
        if (_attractModeRunning)
        {
            if (_lastTouchStartTime == NoTime && (!_disableAttractMode || AttractCamera is { IsForced: true }))
                return true;
            // The input only ends the cinematic.
            if (_lastTouchStartTime != NoTime)
                InputManager.ConsumePresses();
            EndAttractMode();
            return false;
        }
        if (!_config.enableAttractMode || _disableAttractMode || _forcePositionEnabled)
            return false;
        if (AttractCamera is not { } films || films.IsForced)
            return false;
        if (_lastTouchEndTime == NoTime || Clock.GameTime - _lastTouchEndTime <= _config.attractModeTimer)
            return false;
        if (TutorialManager.HasInstance && TutorialManager.IsPlayerInTutorialLeague())
            return false;
        _attractModeRunning = true;
        films.Activate(_camera, force: false);
        return true;
    }

    private void EndAttractMode()
    {
        _attractModeRunning = false;
        AttractCamera?.DeActivate();
        StopAutoRotation();
        _zoomTimer = _config.zoomRelaxTime;
    }
}
