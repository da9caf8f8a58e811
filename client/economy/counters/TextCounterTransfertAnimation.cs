using Zorvik.Kivo.Player;

namespace Zorvik.UI.Animation;

/// <summary>Moves an amount in several parts from one counter to another, or to the experience gauge.</summary>
public sealed partial class TextCounterTransfertAnimation : ITextCounterAnimation
{
    public enum Mode
    {
        /// <summary>Each part takes the configured time.</summary>
        FixedIncrements = 0,

        /// <summary>The intervals are chosen so that the last part arrives after about the overall duration.</summary>
        FixedTime = 1,
    }

    [Authored]
    internal TextCounter? _startCounter;

    [Authored]
    internal TextCounter? _endCounter;

    // Positions that are used instead of those of the counters.
    [Authored]
    internal UITarget? _alternateStart;

    [Authored]
    internal UITarget? _alternateEnd;

    [Authored]
    internal XPGauge? _endGauge;

    [Authored]
    internal Ease _translationEaseType = Ease.InExpo;

    // Durations and the interval are in seconds.
    [Authored]
    internal float _translationDuration = 1f;

    [Authored]
    internal float _translationInterval = 0.2f;

    [Authored]
    internal Vector3 _scale = new(1.1f, 1.1f, 1.1f);

    [Authored]
    internal Ease _scaleEaseType = Ease.InOutQuad;

    [Authored]
    internal float _scaleDuration = 0.1f;

    [Authored]
    internal float _scaleBackDuration = 0.3f;

    [Authored]
    internal int _steps = 10;

    [Authored]
    internal float _fadeInDuration = 0.2f;

    /// <summary>0 uses the size of the target counter.</summary>
    [Authored]
    internal float _textSizeOnArrival;

    [Authored]
    internal SoundClip? _sfxOnDeparture;

    [Authored]
    internal SoundClip? _sfxOnArrival;

    [Authored]
    internal bool _useOnlyIcon;

    [Authored]
    internal Mode _mode;

    [Authored]
    internal float _overallDuration = 1.5f;

    private readonly List<Increment> _increments = [];
    private ICounter? _end;

    /// <summary>
    /// The current screen's header, set by <see cref="UseHeaderAsTarget"/>. With <see cref="UIHeaderMenu.AutoRefreshWallet"/> it counts up by itself.
    /// </summary>
    private UIHeaderMenu? _header;
    private float _startValue;
    private bool _endCounterUpdateStarted;

    public TextCounter? StartCounter
    {
        get => _startCounter;
        set => _startCounter = value;
    }

    public TextCounter? EndCounter
    {
        get => _endCounter;
        set => _endCounter = value;
    }

    public UITarget? AlternateStart
    {
        get => _alternateStart;
        set => _alternateStart = value;
    }

    public UITarget? AlternateEnd
    {
        get => _alternateEnd;
        set => _alternateEnd = value;
    }

    public XPGauge? EndGauge
    {
        get => _endGauge;
        set => _endGauge = value;
    }

    public float TranslationDuration
    {
        get => _translationDuration;
        set => _translationDuration = value;
    }

    /// <summary>The counter that receives the amount.</summary>
    public ICounter? End
    {
        get
        {
            if (_end is Component end && end != null)
                return _end;
            if (_end is not null)
                Logger.LogWarning(nameof(TextCounterTransfertAnimation), "Old reference destroyed?");
            _end = _endCounter != null ? _endCounter : _endGauge.Alive;
            return _end;
        }
        set
        {
            if (value is XPGauge gauge)
                _endGauge = gauge;
            if (value is TextCounter counter)
                _endCounter = counter;
            _end = value;
        }
    }

    /// <summary>Sets the target to the header's counter for the start counter's currency. Returns false if there is none.</summary>
    public bool TryFindEndInHeader()
    {
        if (_startCounter == null || UIHeaderFinder.TryGetInstance?.Header is not { } header)
            return false;
        if (header.GetTextCounterForConsumable(_startCounter.CounterUnit) is not { } counter)
            return false;
        End = counter;
        return true;
    }

    /// <summary>
    /// Uses the current screen's header as the target, or else the main menu's header, which counts up by itself. Returns false if there is no
    /// target.
    /// </summary>
    public bool UseHeaderAsTarget(Consumable currency)
    {
        Reset();
        _alternateEnd = null;
        _header = UIHeaderFinder.TryGetInstance?.Header;
        if (_header?.GetTextCounterForConsumable(currency) is { } counter)
            End = counter;
        else
            _alternateEnd = Common.MainMenu.MainMenu.Current?.UIMainMenu?.Header?.GetCounterTarget(currency);
        return _alternateEnd != null || End is not null;
    }

    /// <summary>Starts moving the amount. Does nothing while the component is inactive.</summary>
    public override void StartAnimation()
    {
        if (!IsActiveAndEnabled || _startCounter == null)
            return;
        base.StartAnimation();
        if (_mode == Mode.FixedTime)
        {
            _translationInterval = _overallDuration / (_steps + 1);
            _translationDuration = 2f * _translationInterval;
        }
        // Use the target value, as the counter may still be counting.
        _startValue = _startCounter.TargetValue;
        _endCounterUpdateStarted = false;
        StartRoutine(TransfertRoutine());
    }

    /// <summary>Ends the animation. The whole amount arrives immediately.</summary>
    public override void SkipAnimation()
    {
        StopAllRoutines();
        foreach (Increment increment in _increments)
            if (increment != null)
                Destroy(increment.SceneObject);
        _increments.Clear();
        if (!IsStarted)
        {
            _startValue = _startCounter != null ? _startCounter.TargetValue : 0f;
            _endCounterUpdateStarted = false;
        }

        float missing = _endCounterUpdateStarted ? 0f : _startValue;
        _endCounterUpdateStarted = true;
        AddValueToEndOverTime(missing, _translationInterval);
        if (_startCounter != null)
            _startCounter.ChangeValueOverTime(0f, _translationInterval);
        if (SceneObject.ActiveInHierarchy)
            ScaleEndCounter();
        else
            EndPulse();
        base.SkipAnimation();
    }

    /// <summary>Completes the current animation, then clears the target.</summary>
    public void Reset()
    {
        if (IsStarted)
            SkipAnimation();
        _end = null;
        _endCounter = null;
        _endGauge = null;
        _header = null;
    }

    private void AddValueToEndOverTime(float value, float duration)
    {
        if (_header is { AutoRefreshWallet: true })
            return;
        if (End is TextCounter counter)
            counter.AddOverTime(value, duration);
        else if (End is XPGauge gauge)
            gauge.EnqueueNewValue(gauge.LastQueuedValue + QuorPlayerHelper.GetCurrentLevelProgressionGain((int)value), duration);
    }

    private Tween? ScaleEndCounter() =>
        End is { } end ? Pulse(end.Transform, _scale, _scaleDuration, _scaleBackDuration, _scaleEaseType) : null;
}
