/*
 * Runs two separate displays during races: a short banner, timed by a routine, and a bindings
 * panel, timed by OnFrame. OnFirstFrame hides both and subscribes to the start and stop of game
 * modes. The start of a race subscribes to the device events, and the stop of a mode removes them
 * and closes the panel. A saved preference decides whether a gamepad that is in use at the start
 * gets the banner or, the first time, the panel.
 */
using System.Collections;
using MessageBoard;
using Zorvik.Inputs;
using Zorvik.UI;

namespace Zorvik.Kivo.Tools;

/// <summary>
/// Shows during a race that a gamepad was connected or disconnected. Also explains the controls to players who use a gamepad for the first time.
/// </summary>
[FrameOrder(-50)]
public sealed class GamepadConnectionUI : Singleton<GamepadConnectionUI>
{
    /// <summary>Seconds for which the bindings are shown, unless the player closes them before.</summary>
    private const float BindingsDisplayDuration = 20f;

    // Formats of the icons. Sticks, triggers and directional pads are drawn larger than buttons to be readable.
    private const string Stick = "<voffset=-.2em><size=180%>{0}</size></voffset>";
    private const string Button = "<voffset=-.1em><size=150%>{0}</size></voffset>";

    /// <summary>
    /// ShowBindings pairs these entries with _captions by index, so both must have the same order,
    /// and there can't be more captions than entries.
    /// </summary>
    private static readonly (string Placeholder, InputActionType Action)[] _commands =
    [
        ("%%accelerationCommand%%", InputActionType.Accel),
        ("%%wheelAxisCommand%%", InputActionType.SteerLeft),
        ("%%brakeCommand%%", InputActionType.Brake),
        ("%%drsCommand%%", InputActionType.Clutch),
        ("%%pauseCommand%%", InputActionType.Pause),
    ];

    /// <summary>In seconds.</summary>
    [Authored]
    internal int _bannerDisplayDuration = 4;

    [Authored]
    internal SceneObject _container = null!;

    [Authored]
    internal SceneObject _connectedGamepadGo = null!;

    [Authored]
    internal SceneObject _disconnectedGamepadGo = null!;

    [Authored]
    internal SceneObject _bindingsPanelGo = null!;

    [Authored]
    internal Image _bindingsImage = null!;

    [Authored]
    internal string _xboxStyleBindingsPath = "";

    [Authored]
    internal string _psStyleBindingsPath = "";

    [Authored]
    internal string _defaultStyleBindingsPath = "";

    /// <summary>Throttle, steering, brake, DRS and pause.</summary>
    [Authored]
    internal LocalizedRichText[] _captions = [];

    /// <summary>
    /// The latest banner's routine, kept so that the next banner can stop it.
    /// </summary>
    private Routine? _routine;
    /// <summary>
    /// Seconds left for the panel. Zero or less means closed; above zero it's open, even while a
    /// pause hides it.
    /// </summary>
    private float _bindingsTime;

    /// <summary>The tick of the press that opened the panel. The same press must not close it.</summary>
    private ulong _bindingsTick;

    public int BannerDisplayDuration => _bannerDisplayDuration;
    public SceneObject Container => _container;
    public SceneObject ConnectedGamepadGo => _connectedGamepadGo;
    public SceneObject DisconnectedGamepagGo => _disconnectedGamepadGo;

    /// <summary>Whether the panel would cover a race on a shared screen, or the countdown to its start.</summary>
    private static bool WouldCoverRace =>
        GameManager.TryGetInstance?.CurrentGameMode is IRaceMode { IsLocalMultiplayer: true } race
        && (race.IsRaceStarted || race.Sequencer?.CurrentSequence is IIntroSequence);

    /// <summary>Shows the player's bindings with the icons of the gamepad.</summary>
    public void ShowBindings()
    {
        string path = InputManager.CurrentMainInputStyle switch
        {
            InputStyle.PS3 or InputStyle.PS4 => _psStyleBindingsPath,
            InputStyle.XBox360 or InputStyle.XBoxOne => _xboxStyleBindingsPath,
            _ => _defaultStyleBindingsPath,
        };
        _bindingsImage.Sprite = Resources.Load<Sprite>(path);
        for (int i = 0; i < _captions.Length; i++)
        {
            (string placeholder, InputActionType action) = _commands[i];
            // Without the icon manager the placeholder is replaced with an empty icon, so the
            // player doesn't see the raw placeholder.
            string icon = MultiplatformInputsUIManager.TryGetInstance?.GetIconFromCommand(action, InputManager.MainDevice) ?? "";
            // This depends on the order of InputControlType: values below Action1 get the larger
            // format, and so do the two triggers, which are named one by one.
            bool isStick =
                ControlBindings.GetControl(action)
                is < InputControlType.Action1
                    or InputControlType.LeftTrigger
                    or InputControlType.RightTrigger;
            _captions[i].AddReplacementString(placeholder, (isStick ? Stick : Button).Replace("{0}", icon));
        }
        _bindingsTime = BindingsDisplayDuration;
        _bindingsTick = InputManager.CurrentTick;
        _bindingsPanelGo.SetActive(true);
    }

    // Called by the panel's close button.
    public void CloseBindings()
    {
        // If the time stayed above zero, OnFrame would activate the panel again in the next frame.
        _bindingsTime = 0f;
        _bindingsPanelGo.SetActive(false);
    }

    protected override void OnFirstFrame()
    {
        _bindingsPanelGo.SetActive(false);
        _container.SetActive(false);
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GameModeStarted += OnGameModeStarted;
        game.GameModeStopped += OnGameModeStopped;
    }

    protected override void OnFrame()
    {
        if (_bindingsTime <= 0f)
            return;
        // A missing manager counts as not paused, no rewind and no dialog, so the panel can still
        // be shown without them.
        bool isDriving =
            GameManager.TryGetInstance?.IsPaused() != true
            && Zorvik.Race.Rewind.TryGetInstance is not { IsActive: true }
            && ConfirmDialogManager.TryGetInstance is not { HaveCurrentMessage: true };
        // While the panel is hidden, its time stands still. A panel hidden after 5 of its 20
        // seconds comes back with 15 left.
        _bindingsPanelGo.SetActive(isDriving);
        if (!isDriving)
            return;
        _bindingsTime -= Clock.UnscaledFrameTime;
        // The press is tested last, so it's consumed only if nothing else closes the panel in this
        // frame.
        if (_bindingsTime <= 0f || WouldCoverRace || TryConsumeClosingPress())
            CloseBindings();
    }

    protected override void OnDestroy()
    {
        // The events belong to the game manager and the static InputManager, which can outlive
        // this component and would go on calling its handlers.
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameModeStarted -= OnGameModeStarted;
            game.GameModeStopped -= OnGameModeStopped;
        }
        StopListening();
        base.OnDestroy();
    }

    /// <summary>
    /// Cancel is tested first. If it closes the panel, a submit press in the same frame isn't
    /// consumed.
    /// </summary>
    private bool TryConsumeClosingPress() =>
        ZorvikStandaloneInputModule.Module()?.ActionSet is { } actions
        && (TryConsumePress(actions.cancel) || TryConsumePress(actions.submit));

    private bool TryConsumePress(PlayerAction action)
    {
        // Skips the press that opened the panel, recognised by its tick, and a press that other
        // code has already used.
        if (!action.WasPressed || action.PressTick == _bindingsTick || InputManager.IsPressConsumed(action))
            return false;
        InputManager.ConsumePress(action);
        return true;
    }

    private void OnGameModeStarted(IGameMode gameMode)
    {
        if (gameMode is not IRaceMode)
            return;
        InputManager.OnActiveDeviceAttached += OnActiveDeviceAttached;
        InputManager.OnActiveDeviceDetached += OnActiveDeviceDetached;
        InputManager.MainInputStyleChangedEvent += OnMainInputStyleChanged;
        // The events report only later changes, so a device that is already in use is handled
        // here.
        if (!InputManager.UsesMainDevice())
            return;
        if (Preferences.Has(KivoConstants.GAMEPAD_BINDINGS_SEEN))
            OnActiveDeviceAttached(InputManager.MainDevice);
        else
            ShowBindingsOnFirstUse(InputManager.MainDevice);
    }

    /// <summary>
    /// Also runs when a mode other than a race stops. Removing handlers that were never added does
    /// nothing.
    /// </summary>
    private void OnGameModeStopped(IGameMode gameMode)
    {
        StopListening();
        CloseBindings();
    }

    private void StopListening()
    {
        InputManager.OnActiveDeviceAttached -= OnActiveDeviceAttached;
        InputManager.OnActiveDeviceDetached -= OnActiveDeviceDetached;
        InputManager.MainInputStyleChangedEvent -= OnMainInputStyleChanged;
    }

    private void OnActiveDeviceAttached(InputDevice newDevice)
    {
        if (InputManager.UsesMainDevice() && newDevice is not KeyboardInputDevice)
            Show(_connectedGamepadGo);
    }

    private void OnActiveDeviceDetached(InputDevice newDevice)
    {
        if (newDevice is not KeyboardInputDevice)
            Show(_disconnectedGamepadGo);
    }

    /// <summary>Called when the player switches to another type of device, which may be their first gamepad.</summary>
    private void OnMainInputStyleChanged(InputStyle old, InputStyle now) => ShowBindingsOnFirstUse(InputManager.MainDevice);

    /// <summary>Shows the gamepad's bindings when the player uses a gamepad for the first time.</summary>
    private void ShowBindingsOnFirstUse(InputDevice device)
    {
        // A first use that is refused here, for example because the panel would cover a race,
        // doesn't set the preference. The next change of input style or start of a race tries
        // again.
        if (
            device is KeyboardInputDevice
            || ReferenceEquals(device, InputDevice.Null)
            || WouldCoverRace
            || Preferences.Has(KivoConstants.GAMEPAD_BINDINGS_SEEN)
        )
            return;
        ShowBindings();
        // Only the existence of the key is tested, so the value 1 has no meaning of its own.
        Preferences.SetInt(KivoConstants.GAMEPAD_BINDINGS_SEEN, 1);
    }

    private void Show(SceneObject content)
    {
        _connectedGamepadGo.SetActive(content == _connectedGamepadGo);
        _disconnectedGamepadGo.SetActive(content == _disconnectedGamepadGo);
        // The older routine would otherwise hide the shared container before the new banner's time
        // is over.
        if (_routine is not null)
            StopRoutine(_routine);
        _routine = StartRoutine(ShowBanner());
    }

    private IEnumerator ShowBanner()
    {
        _container.SetActive(true);
        // Counts unscaled time, so a slowed or stopped game clock doesn't keep the banner on the
        // screen. With 4 seconds at 60 frames a second it waits for about 240 frames.
        for (float time = 0f; time < _bannerDisplayDuration; time += Clock.UnscaledFrameTime)
            yield return null;
        _container.SetActive(false);
    }
}
