/*
 * Slides two banners, one for reconnecting and one for upcoming maintenance, across a canvas that
 * they share. Callers show and hide the first directly, while the second follows the main menu: it
 * appears when that mode starts with a maintenance date still ahead, and leaves when the mode
 * stops or the time is up. Both go through Slide, which moves a banner's anchors frame by frame
 * and keeps the canvas enabled while either banner is moving or displayed. OnFrame refreshes the
 * countdown at a fixed interval, and its end triggers a new check of the server state.
 */
using System.Collections;
using Zorvik.Common.MainMenu;
using Zorvik.UI;

namespace Zorvik.Network;

/// <summary>Shows one banner while the game reconnects, and another one in the main menu before server maintenance.</summary>
public sealed class GSReconnectionIndicator : Component
{
    private const string RemainingTime = "%%remainingTime%%";

    /// <summary>Disabled while no banner is visible.</summary>
    [Authored]
    internal Canvas _canvas = null!;

    [Authored]
    internal UiRect _reconnectionGraphics = null!;

    [Authored]
    internal UiRect _maintenanceGraphics = null!;

    [Authored]
    internal LocalizedRichText _maintenanceLocalizedText = null!;

    /// <summary>Position of a banner over the course of its animation.</summary>
    [Authored]
    internal AnimationCurve _animationCurve = AnimationCurve.Linear((0f, 0f), (1f, 1f));

    [Authored]
    internal float _animationDuration = 1f;

    [Authored]
    internal float _maintenanceTextUpdateDelay = 1f;

    /// <summary>
    /// Set by OnGameModeStarted before the banner is shown, so the countdown doesn't read the
    /// initial value.
    /// </summary>
    private DateTime _maintenanceDateUTC = DateTime.MinValue;
    private float _maintenanceUpdateTimer;
    /// <summary>
    /// Kept so that a new slide can stop the running one, and so that the end of one banner's slide
    /// doesn't disable the canvas under the other.
    /// </summary>
    private Routine? _reconnectionAnimationRoutine;
    private Routine? _maintenanceAnimationRoutine;
    private bool _isReconnectionDisplayed;
    private bool _isMaintenanceDisplayed;

    public void ShowReconnection() => SlideReconnection(isIn: true);

    public void HideReconnection() => SlideReconnection(isIn: false);

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameModeStarted += OnGameModeStarted;
            game.GameModeStopped += OnGameModeStopped;
        }
        else
            Logger.LogWarning(nameof(GSReconnectionIndicator), "No game manager instance found : can not ling to GameModeStarted");
        // A banner that is shown in the very first frame is sliding already.
        if (_reconnectionAnimationRoutine is null)
            PlaceBanner(_reconnectionGraphics, 0f);
        if (_maintenanceAnimationRoutine is null)
            PlaceBanner(_maintenanceGraphics, 0f);
        // Covers both cases: a banner requested before this frame keeps the canvas enabled,
        // otherwise it starts disabled.
        _canvas.Enabled = _isReconnectionDisplayed || _isMaintenanceDisplayed;
    }

    protected override void OnFrame()
    {
        if (!_isMaintenanceDisplayed)
            return;
        // Unscaled time keeps the countdown going when the game's time is slowed or paused.
        _maintenanceUpdateTimer += Clock.UnscaledFrameTime;
        if (_maintenanceUpdateTimer < _maintenanceTextUpdateDelay)
            return;
        // Subtracting the delay instead of resetting to zero carries the excess over. With a delay
        // of 1 and a timer of 1.02, the next interval starts at 0.02, so the updates don't drift.
        _maintenanceUpdateTimer -= _maintenanceTextUpdateDelay;
        RefreshMaintenance();
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GameModeStarted -= OnGameModeStarted;
        game.GameModeStopped -= OnGameModeStopped;
    }

    internal void OnGameModeStarted(IGameMode? mode)
    {
        if (_isMaintenanceDisplayed || mode is not MainMenu)
            return;
        if (GameManager.TryGetInstance?.PlayerProfile is not { } player)
        {
            Logger.LogWarning(
                nameof(GSReconnectionIndicator),
                "Can no check for maintenance alert display as either the game manager of the player profile is null"
            );
            return;
        }
        // The countdown is the difference between the maintenance date and this clock, so without
        // a valid time there is nothing meaningful to show.
        if (ZorvikTime.TryGetInstance is not { IsTimeValid: true })
        {
            Logger.LogWarning(
                nameof(GSReconnectionIndicator),
                "Can no check for maintenance alert display as zorvik time is either null or invalid"
            );
            return;
        }
        if (player.NextMaintenanceDateUTC <= ZorvikTime.UtcNow)
            return;
        _maintenanceDateUTC = player.NextMaintenanceDateUTC;
        // Fills in the remaining time before the banner starts to move, so that it doesn't slide
        // in with an old text.
        RefreshMaintenance();
        SlideMaintenance(isIn: true);
    }

    internal void OnGameModeStopped(IGameMode? mode)
    {
        if (_isMaintenanceDisplayed && mode is MainMenu)
            SlideMaintenance(isIn: false);
    }

    /// <summary>Updates the remaining time. When the time is up, hides the banner and requests the state of the servers.</summary>
    private void RefreshMaintenance()
    {
        TimeSpan left = _maintenanceDateUTC - ZorvikTime.UtcNow;
        if (left > TimeSpan.Zero)
        {
            _maintenanceLocalizedText.AddReplacementString(RemainingTime, StringFormattingTools.FormatCountdown(left, forceFull: true));
            return;
        }
        SlideMaintenance(isIn: false);
        // The null callback and the missing connection start reduce this call to a refresh: it
        // reads the servers' states again, and the network manager itself notifies the player if
        // the chosen server is closed.
        if (
            INetworkManager.HasInstance
            && INetworkManager.Instance is KivoNetworkManager network
            && GameManager.TryGetInstance?.ServerSettings is { } settings
        )
            network.GetAndApplyServer(settings, null, startServerConnection: false);
    }

    private void SlideReconnection(bool isIn)
    {
        // Two slides of one banner would fight over its anchors. The new one continues from where
        // the stopped one left the banner.
        _reconnectionAnimationRoutine?.Stop();
        _reconnectionAnimationRoutine = StartRoutine(
            Slide(_reconnectionGraphics, isIn, isShown => _isReconnectionDisplayed = isShown, () => _reconnectionAnimationRoutine = null)
        );
    }

    /// <summary>
    /// Unlike the reconnection flag, which stays set until the slide out has ended, the maintenance
    /// flag drops as soon as the slide out begins. That stops the refreshes in OnFrame, so the
    /// expired countdown doesn't request the servers again.
    /// </summary>
    private void SlideMaintenance(bool isIn)
    {
        _maintenanceAnimationRoutine?.Stop();
        // A banner that is sliding out no longer counts down.
        _maintenanceAnimationRoutine = StartRoutine(
            Slide(
                _maintenanceGraphics,
                isIn,
                isShown => _isMaintenanceDisplayed = isShown && isIn,
                () => _maintenanceAnimationRoutine = null
            )
        );
    }

    /// <summary>Slides a banner in or out, from its current position.</summary>
    private IEnumerator Slide(UiRect banner, bool isIn, Action<bool> setDisplayed, Action forget)
    {
        _canvas.Enabled = true;
        setDisplayed(true);
        float end = isIn ? 1f : 0f;
        // PlaceBanner stores its value in the right anchor, so the progress can be read back from
        // there.
        float at = banner.AnchorMax.X;
        while (isIn ? at < end : at > end)
        {
            // With a duration of 1 and frames of 0.4, a slide in from 0 passes 0.4, 0.8 and 1.2.
            // The last value is clamped to 1 for the curve and ends the loop.
            at += (isIn ? 1f : -1f) * Clock.UnscaledFrameTime / _animationDuration;
            PlaceBanner(banner, _animationCurve.Evaluate(Maths.Clamp01(at)));
            yield return null;
        }
        PlaceBanner(banner, _animationCurve.Evaluate(end));
        // Has to come before the canvas check below, which would otherwise count this finished
        // slide as running and leave the canvas enabled.
        forget();
        setDisplayed(isIn);
        _canvas.Enabled =
            _reconnectionAnimationRoutine is not null
            || _maintenanceAnimationRoutine is not null
            || _isReconnectionDisplayed
            || _isMaintenanceDisplayed;
    }

    /// <param name="value">From 0, outside the screen, to 1, fully visible.</param>
    private static void PlaceBanner(UiRect banner, float value)
    {
        // The anchors are always one parent width apart: 0 gives -1 to 0, just left of the parent,
        // 0.25 gives -0.75 to 0.25, and 1 gives 0 to 1.
        banner.AnchorMin = new Vector2(value - 1f, 0f);
        banner.AnchorMax = new Vector2(value, 1f);
        // Without horizontal offsets the anchors alone decide position and width. The vertical
        // offsets stay as authored.
        banner.OffsetMin = banner.OffsetMin with { X = 0f };
        banner.OffsetMax = banner.OffsetMax with { X = 0f };
    }
}
