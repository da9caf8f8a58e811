using Zorvik.Kivo.Player;

namespace Zorvik.UI.Animation;

/// <summary>An amount flies piece by piece from one counter to another, or into the experience gauge.</summary>
public sealed partial class TextCounterTransfertAnimation : ITextCounterAnimation
{
    public enum Mode
    {
        /// <summary>Each piece takes as long as set.</summary>
        FixedIncrements = 0,

        /// <summary>All pieces have left after the overall time.</summary>
        FixedTime = 1,
    }

    [Authored(Optional = true)] internal TextCounter? _startCounter, _endCounter;

    // Other places to leave from and fly to.
    [Authored(Optional = true)] internal UITarget? _alternateStart, _alternateEnd;
    [Authored(Optional = true)] internal XPGauge? _endGauge;
    [Authored] internal Ease _translationEaseType = Ease.InExpo;

    // Seconds.
    [Authored] internal float _translationDuration = 1f;
    [Authored] internal float _translationInterval = 0.2f;
    [Authored] internal Vector3 _scale = new(1.1f, 1.1f, 1.1f);
    [Authored] internal Ease _scaleEaseType = Ease.InOutQuad;
    [Authored] internal float _scaleDuration = 0.1f;
    [Authored] internal float _scaleBackDuration = 0.3f;
    [Authored] internal int _steps = 10;
    [Authored] internal float _fadeInDuration = 0.2f;

    /// <summary>0 takes that of the counter at the end.</summary>
    [Authored] internal float _textSizeOnArrival;
    [Authored(Optional = true)] internal SoundClip? _sfxOnDeparture, _sfxOnArrival;
    [Authored] internal bool _useOnlyIcon;
    [Authored] internal Mode _mode;
    [Authored] internal float _overallDuration = 1.5f;

    private readonly List<Increment> _increments = [];
    private ICounter? _end;

    /// <summary>While it follows the wallet it counts up by itself.</summary>
    private UIHeaderMenu? _header;
    private float _startValue;
    private bool _endCounterUpdateStarted;

    public TextCounter? StartCounter { get => _startCounter; set => _startCounter = value; }
    public TextCounter? EndCounter { get => _endCounter; set => _endCounter = value; }
    public UITarget? AlternateStart { get => _alternateStart; set => _alternateStart = value; }
    public UITarget? AlternateEnd { get => _alternateEnd; set => _alternateEnd = value; }
    public XPGauge? EndGauge { get => _endGauge; set => _endGauge = value; }
    public float TranslationDuration { get => _translationDuration; set => _translationDuration = value; }

    /// <summary>What receives the amount.</summary>
    public ICounter? End
    {
        get
        {
            if (_end is Component end && end != null) return _end;
            if (_end is not null) Logger.LogWarning(nameof(TextCounterTransfertAnimation), "Old reference destroyed?");
            return _end = _endCounter != null ? _endCounter : _endGauge != null ? _endGauge : null;
        }
        set
        {
            if (value is XPGauge gauge) _endGauge = gauge;
            if (value is TextCounter counter) _endCounter = counter;
            _end = value;
        }
    }

    /// <summary>Lets the header's counter of the same currency receive, if there is one.</summary>
    public bool TryFindEndInHeader()
    {
        if (_startCounter == null || UIHeaderFinder.TryGetInstance?.Header is not { } header) return false;
        if (header.GetTextCounterForConsumable(_startCounter.CounterUnit) is not { } counter) return false;
        End = counter;
        return true;
    }

    /// <summary>Lets the header of whatever screen this is receive. False where it has no counter for the currency. That of the main menu counts up by itself.</summary>
    public bool LeadToHeader(Consumable currency)
    {
        Reset();
        _alternateEnd = null;
        _header = UIHeaderFinder.TryGetInstance?.Header;
        if (_header?.GetTextCounterForConsumable(currency) is { } counter) End = counter;
        else _alternateEnd = Common.MainMenu.MainMenu.Current?.UIMainMenu?.Header?.GetCounterTarget(currency);
        return _alternateEnd != null || End is not null;
    }

    /// <summary>Nothing happens while the animation is hidden.</summary>
    public override void StartAnimation()
    {
        if (!IsActiveAndEnabled || _startCounter == null) return;
        base.StartAnimation();
        if (_mode == Mode.FixedTime)
        {
            _translationInterval = _overallDuration / (_steps + 1);
            _translationDuration = 2f * _translationInterval;
        }
        // Counters that still count already hold what they count to.
        (_startValue, _endCounterUpdateStarted) = (_startCounter.TargetValue, false);
        StartRoutine(TransfertRoutine());
    }

    /// <summary>The whole amount arrives at once.</summary>
    public override void SkipAnimation()
    {
        StopAllRoutines();
        foreach (Increment increment in _increments)
            if (increment != null) Destroy(increment.SceneObject);
        _increments.Clear();
        if (!IsStarted) (_startValue, _endCounterUpdateStarted) = (_startCounter != null ? _startCounter.TargetValue : 0f, false);

        float missing = _endCounterUpdateStarted ? 0f : _startValue;
        _endCounterUpdateStarted = true;
        AddValueToEndOverTime(missing, _translationInterval);
        if (_startCounter != null) _startCounter.ChangeValueOverTime(0f, _translationInterval);
        if (SceneObject.ActiveInHierarchy) ScaleEndCounter();
        else EndPulse();
        base.SkipAnimation();
    }

    /// <summary>Forgets who receives, once he has what is on its way.</summary>
    public void Reset()
    {
        if (IsStarted) SkipAnimation();
        (_end, _endCounter, _endGauge, _header) = (null, null, null, null);
    }

    private void AddValueToEndOverTime(float value, float duration)
    {
        if (_header is { AutoRefreshWallet: true }) return;
        if (End is TextCounter counter) counter.AddOverTime(value, duration);
        else if (End is XPGauge gauge)
            gauge.EnqueueNewValue(gauge.LastQueuedValue + QuorPlayerHelper.GetCurrentLevelProgressionGain((int)value), duration);
    }

    private Tween? ScaleEndCounter() =>
        End is { } end ? Pulse(end.Transform, _scale, _scaleDuration, _scaleBackDuration, _scaleEaseType) : null;
}
