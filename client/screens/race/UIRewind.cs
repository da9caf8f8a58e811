/*
 * Keeps a slider in step with the RewindCoefficient of VehicleManager in both directions. OnFrame
 * copies the coefficient to the slider, while OnSliderValueChanged writes small changes back to it
 * and hands jumps to Rewind.GoTo. The main buttons pass their presses to Rewind, whose events then
 * show or hide the panel, unlock the resume buttons, update the price and open the shop offer.
 * OnEnable subscribes to these events and OnDisable removes the handlers. The rewind sound is
 * created at the start event and stopped at the end event, and _dragDuration decides when it falls
 * silent in between.
 */
using System.Globalization;
using Purchase;
using Zorvik.Common;
using Zorvik.Inputs;
using Zorvik.Localization;
using Zorvik.Race;

namespace Zorvik.UI;

/// <summary>Lets the player rewind the race by dragging a slider or jumping in steps. Resuming the race from an earlier moment has a price.</summary>
public sealed class UIRewind : IMenu
{
    /// <summary>Distance from either end at which the handle shows that it can't move further.</summary>
    public static readonly float EPSILON = 0.025f;

    /// <summary>Seconds without a change of the slider after which the rewind sound stops.</summary>
    private const float SoundSeconds = 0.1f;
    /// <summary>
    /// Infinity equals itself, unlike NaN, so == can test for it, and no real duration can collide
    /// with it.
    /// </summary>
    private const float NotDragging = float.NegativeInfinity;
    private const float DimAlpha = 0.5f;

    /// <summary>The point in time, from 0 (oldest) to 1 (now).</summary>
    [Authored]
    internal Slider _slider = null!;

    [Authored]
    internal Button _validateButton = null!;

    [Authored]
    internal Button _cancelButton = null!;

    [Authored]
    internal Button _fastRewindButton = null!;

    [Authored]
    internal Button _fastForwardButton = null!;

    /// <summary>Offers rewinds to players who have none left.</summary>
    [Authored]
    internal SceneObject _shopPopUp = null!;

    [Authored]
    internal Label? _rewindCounter;

    [Authored]
    internal Image _sliderHandle = null!;

    [Authored]
    internal Sprite _sliderLeftSprite = null!;

    [Authored]
    internal Sprite _sliderCenterSprite = null!;

    [Authored]
    internal Sprite _sliderRightSprite = null!;

    /// <summary>A smaller change of the slider counts as dragging, a larger change as a jump.</summary>
    [Authored]
    internal float _minSliderDelta = 0.05f;

    [Authored]
    internal SoundSource? _rewindSoundTemplate;

    /// <summary>The only button for keys and gamepads, because the other actions have their own keys.</summary>
    [Authored]
    internal Button _defaultButton = null!;

    /// <summary>Dims <see cref="_defaultButton"/> while the race can't be resumed from the selected moment. The button stays selected.</summary>
    [Authored]
    internal CanvasGroup _defaultAppearance = null!;

    /// <summary>Texts of both buttons that resume the race. They contain the price.</summary>
    [Authored]
    internal List<LocalizedRichText> _driveOnTexts = [];

    /// <summary>Contains the buttons for touch and mouse.</summary>
    [Authored]
    internal UiRect _panelRewindButton = null!;

    /// <summary>
    /// Seconds since the last small slider change, or NotDragging. OnSliderValueChanged sets it to
    /// 0 and OnFrame counts it up: with frames of 0.04 s it reaches 0.04, 0.08 and 0.12, so the
    /// sound stops in the third frame without a change.
    /// </summary>
    private float _dragDuration = NotDragging;
    /// <summary>
    /// Null outside a rewind, which makes SetSoundPlaying return early, so the car's sound isn't
    /// touched either.
    /// </summary>
    private SoundSource? _rewindSound;
    private IRaceMode? _raceMode;

    public Slider Slider => _slider;
    public SceneObject ShopPopUp => _shopPopUp;

    /// <summary>Whether the slider is being dragged.</summary>
    public bool IsScrubbing => _dragDuration != NotDragging;

    /// <summary>Whether the keys belong to a window above the panel, such as a question or the offer of more rewinds.</summary>
    public bool IsCovered => ShopPopUp.ActiveInHierarchy || MenuContext?.IsLastContext() == false;

    private static VehicleManager Cars => VehicleManager.Instance;

    // Bound to the buttons.

    public void OnCancelButtonPressed() => Rewind.TryGetInstance?.CancelRewind();

    public void OnDefaultButtonPressed() => Rewind.TryGetInstance?.EndRewind();

    public void OnBuyRewindButtonPressed() => Rewind.TryGetInstance?.ShowShop();

    public void OnFastRewindButtonPressed() => Rewind.TryGetInstance?.FastRewind();

    public void OnFastForwardButtonPressed() => Rewind.TryGetInstance?.FastForward();

    public void OnValidateButtonPressed()
    {
        // Checks the button itself, so that a call that doesn't come from a click can't resume the
        // race while OnRewindUnlocked or the shop has disabled the button.
        if (_validateButton.IsInteractable())
            Rewind.TryGetInstance?.EndRewind();
    }

    public void OnBuyCancel() => CloseShop();

    public void OnBuyButton() => CloseShop();

    public override SceneObject GetFirstSelectable() => _defaultButton.SceneObject;

    public void EnableRewindSound() => SetSoundPlaying(true);

    public void DisableRewindSound() => SetSoundPlaying(false);

    public void EnableChildren(bool enable)
    {
        SceneObject.EnableChildren(enable);
        // Comes after the children are switched, so that the shop offer stays closed even if it
        // was enabled along with them.
        _shopPopUp.SetActive(false);
    }

    public void SetButtonInteractable(bool interactable)
    {
        ReadOnlySpan<Button> buttons = [_validateButton, _cancelButton, _fastRewindButton, _fastForwardButton];
        foreach (Button button in buttons)
            if (button != null)
                button.Interactable = interactable;
        RefreshSelection();
    }

    /// <summary>
    /// Values below 0.025 get the left sprite and values above 0.975 the right one. Exactly 0.025
    /// still gets the centre sprite.
    /// </summary>
    public void UpdateHandle() =>
        _sliderHandle.Sprite =
            _slider.Value < EPSILON ? _sliderLeftSprite
            : _slider.Value > 1f - EPSILON ? _sliderRightSprite
            : _sliderCenterSprite;

    protected override void OnEnable()
    {
        base.OnEnable();
        if (Rewind.TryGetInstance is { } rewind)
        {
            rewind.RewindStartEndEvent += OnRewindStarted;
            rewind.RewindUnlockedEvent += OnRewindUnlocked;
            rewind.RewindBuyNeededEvent += OnBuyNeeded;
            rewind.RewindCountChangedEvent += OnRewindCountChanged;
            rewind.EnableSoundEvent += OnSoundEnabled;
            // The event reports changes, so the current count is shown by a direct call first.
            // Otherwise price and counter would keep their old texts until the next change.
            OnRewindCountChanged(rewind.RewindsLeft, Rewind.InfiniteRewinds);
        }
        InputManager.PointingChanged += OnPointingChanged;
        EnableChildren(false);
        ShowButtons();
        _slider.ValueChanged.AddListener(OnSliderValueChanged);
        _raceMode = GameManager.TryGetInstance?.CurrentGameMode as IRaceMode;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        _rewindSound = null;
        _raceMode = null;
        _slider.ValueChanged.RemoveListener(OnSliderValueChanged);
        Unsubscribe();
        InputManager.PointingChanged -= OnPointingChanged;
    }

    protected override void OnDestroy()
    {
        Unsubscribe();
        base.OnDestroy();
    }

    protected override void OnFrame()
    {
        // Move the slider to the current position of the rewind. This may raise the slider's event, as if the player had dragged the slider.
        _slider.Value = Cars.RewindCoefficient;
        UpdateHandle();
        if (_dragDuration == NotDragging)
            return;
        _dragDuration += Clock.FrameTime;
        if (_dragDuration <= SoundSeconds)
            return;
        DisableRewindSound();
        _dragDuration = NotDragging;
    }

    protected override void _OnGamepadConnected(InputDevice device)
    {
        base._OnGamepadConnected(device);
        RefreshSelection();
    }

    protected override void _OnGamepadDisconnected(InputDevice device)
    {
        base._OnGamepadDisconnected(device);
        RefreshSelection();
    }

    private void Unsubscribe()
    {
        if (Rewind.TryGetInstance is not { } rewind)
            return;
        rewind.RewindStartEndEvent -= OnRewindStarted;
        rewind.RewindUnlockedEvent -= OnRewindUnlocked;
        rewind.RewindBuyNeededEvent -= OnBuyNeeded;
        rewind.RewindCountChangedEvent -= OnRewindCountChanged;
        rewind.EnableSoundEvent -= OnSoundEnabled;
    }

    private void OnRewindStarted(bool started, int rewindsLeft, bool rewindConsumed)
    {
        EnableChildren(started);
        OnRewindUnlocked(Rewind.Instance.IsUnlocked);
        if (started)
        {
            // EnableChildren may have shown both sets of buttons, so the right one is chosen
            // again.
            ShowButtons();
            _rewindSound = AudioSoundManager.Instance.PlayAudioSource(
                _rewindSoundTemplate,
                SceneObject,
                mixerGroup: UISoundManager.TryGetInstance?.MixerGroup
            );
            // Starts silent; a drag or EnableSoundEvent resumes it.
            _rewindSound?.Pause();
        }
        else if (_rewindSound is { } sound)
        {
            AudioSoundManager.Instance.TryStopAudioSource(sound, SceneObject);
            // A drag timer may still be running. When it expires, DisableRewindSound finds null
            // here and changes nothing.
            _rewindSound = null;
        }
    }

    private void OnRewindUnlocked(bool unlocked)
    {
        _validateButton.Interactable = unlocked;
        _defaultAppearance.Alpha = unlocked ? 1f : DimAlpha;
    }

    /// <summary>
    /// Without rewinds left, or without a RewindUnit, the buttons show the no-tickets text instead
    /// of a price. The counter shows "x3" for 3, "-" for 0, and the infinity icon if
    /// infiniteRewinds is set, whatever the count.
    /// </summary>
    private void OnRewindCountChanged(int rewindsLeft, bool infiniteRewinds)
    {
        string price;
        if (rewindsLeft > 0 && PurchaseHelper.RewindUnit is { } unit)
        {
            price = FormatHelper.FormatPrice(
                new QuorPurchaseContext(unit),
                FormatHelper.ConsumablesSeparator.None,
                FormatHelper.ConsumablesFormatting.Default,
                setFreeTextifEmpty: true
            );
        }
        else
        {
            price = LocalizationTools.GetText("REWIND_NO_TICKETS");
        }
        foreach (LocalizedRichText text in _driveOnTexts)
            text.AddReplacementString("%%price%%", price);
        if (_rewindCounter == null)
            return;
        _rewindCounter.Text =
            infiniteRewinds ? TextIcon.INFINITY
            : rewindsLeft < 1 ? "-"
            : string.Create(CultureInfo.InvariantCulture, $"x{rewindsLeft}");
    }

    private void OnBuyNeeded()
    {
        _shopPopUp.SetActive(true);
        MenuContext?.SetupHelpBar();
        SetButtonInteractable(false);
        // Comes last, because SetButtonInteractable refreshes the selection and could move it away
        // from the offer.
        if (_shopPopUp.GetComponentInChildren<Selectable>() is { } choice)
            SetCurrentSelectable(choice.SceneObject);
    }

    private void CloseShop()
    {
        _shopPopUp.SetActive(false);
        MenuContext?.SetupHelpBar();
        SetButtonInteractable(true);
    }

    private void OnSliderValueChanged(float value)
    {
        // With the coefficient at 0.60 and a limit of 0.05, a slider value of 0.63 is a drag and
        // is written directly, whereas 0.70 goes to GoTo as a jump. The value 1 goes to GoTo
        // whatever the distance. A change below 1 that OnFrame raises hardly differs from the
        // coefficient, so it counts as a drag and keeps the sound going.
        if (value != 1f && MathF.Abs(value - Cars.RewindCoefficient) < _minSliderDelta)
        {
            Cars.RewindCoefficient = value;
            // Must be tested before the timer is reset below: the first change of a drag resumes
            // the sound, later ones just restart the timer.
            if (_dragDuration == NotDragging)
                EnableRewindSound();
            _dragDuration = 0f;
        }
        else
            Rewind.TryGetInstance?.GoTo(value);
        UpdateHandle();
        RefreshSelection();
    }

    private void OnSoundEnabled(bool enabled) => SetSoundPlaying(enabled);

    private void OnPointingChanged(bool isPointing) => ShowButtons();

    /// <summary>
    /// Shows either the default button or the panel for touch and mouse, never both. The selection
    /// is refreshed afterwards, since the button that GetFirstSelectable returns may have just
    /// appeared or vanished.
    /// </summary>
    private void ShowButtons()
    {
        _defaultButton.SceneObject.SetActive(!InputManager.IsPointing);
        _panelRewindButton.SceneObject.SetActive(InputManager.IsPointing);
        RefreshSelection();
    }

    private void SetSoundPlaying(bool isHeard)
    {
        if (_rewindSound is not { } sound)
            return;
        // The car's sound runs and pauses together with the rewind sound. Without a main racer,
        // just the rewind sound changes.
        if (_raceMode?.MainRacer?.Actor is { } car)
            car.HasSoundPaused = !isHeard;
        if (isHeard)
            sound.Resume();
        else
            sound.Pause();
    }
}
