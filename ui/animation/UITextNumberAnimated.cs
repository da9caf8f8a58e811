using System.Globalization;

namespace Zorvik.UI;

/// <summary>Settings for displaying an increase or a decrease of a number.</summary>
[Storable]
public sealed class TextAnimationSettings
{
    [Authored]
    internal bool _enabled = true;

    [Authored]
    internal Color _textColor = Color.White;

    public bool Enabled => _enabled;
    public Color TextColor => _textColor;
}

/// <summary>Displays a number. A change first appears in a second text, for example as "+5".</summary>
public sealed class UITextNumberAnimated : Component
{
    public const string FADE_IN_ANIMATION_NAME = "FadeIn";
    public const string FADE_OUT_ANIMATION_NAME = "FadeOut";

    [Authored]
    internal Label _text = null!;

    [Authored]
    internal Label _animatedText = null!;

    /// <summary>Fades the change in and out. The fade-out clip calls <see cref="SetTextFromAnimation"/>.</summary>
    [Authored]
    internal ClipPlayer _animationFading = null!;

    /// <summary>Plays while counting.</summary>
    [Authored]
    internal SoundSource? _audioSource;

    [Authored]
    internal TextAnimationSettings _animateIncrease = new();

    [Authored]
    internal TextAnimationSettings _animateDecrease = new();

    /// <summary>Duration of the counting in seconds.</summary>
    [Authored]
    internal float _timeAnimation = 1f;

    private int _currentValue;
    private int _diffValue;
    private int _shownChange;
    private bool _initialized;
    private bool _animate;
    private bool _isAnimating;
    private float _stackedTime;
    private string _prefix = "";
    private string _suffix = "";
    private Listeners<Action<int>> _valueUpdatedTrigger;

    /// <summary>Raised with the number that is now displayed.</summary>
    public event Action<int> ValueUpdatedTrigger
    {
        add => _valueUpdatedTrigger.Add(value);
        remove => _valueUpdatedTrigger.Remove(value);
    }

    // The texts before and after the displayed change.
    public void SetPrefix(string prefix) => _prefix = prefix;

    public void SetSuffix(string suffix) => _suffix = suffix;

    /// <summary>Displays a number. If it differs from the previous one, the change is displayed first.</summary>
    /// <param name="reset">Shows the value immediately, without comparing it with the previous one.</param>
    public void Set(int value, bool reset)
    {
        if (reset)
            _initialized = false;
        // The same value was set again while its change is displayed.
        if (_initialized && _isAnimating && value == _currentValue)
            return;
        TextAnimationSettings way = value > _currentValue ? _animateIncrease : _animateDecrease;
        if (!_initialized || value == _currentValue || !way.Enabled)
        {
            SetTextDirectly(value);
            _initialized = true;
            return;
        }
        _diffValue = value - _currentValue;
        _currentValue = value;
        _animatedText.Color = way.TextColor;
        _isAnimating = true;
        BeginCount();
    }

    public void SetTextDirectly(int value)
    {
        _currentValue = value;
        Write();
    }

    /// <summary>Bound to the clip in which the change fades away.</summary>
    public void SetTextFromAnimation()
    {
        _isAnimating = false;
        Write();
    }

    /// <summary>Restarts an animation that was interrupted, or that was requested while the object was inactive.</summary>
    protected override void OnEnable()
    {
        if (_animate)
            BeginCount();
        else if (_isAnimating)
            Replay(FADE_OUT_ANIMATION_NAME);
    }

    protected override void OnFrame()
    {
        if (!_animate)
        {
            if (_audioSource is { IsPlaying: true } counting)
                counting.Stop();
            return;
        }
        if (_audioSource is { IsPlaying: false, Enabled: true } source && !GameProxy.Current.IsInTransition)
            source.Play();
        _stackedTime += Clock.UnscaledFrameTime;
        ShowChange((int)Maths.Lerp(0f, _diffValue, _stackedTime / _timeAnimation));
        if (_stackedTime < _timeAnimation)
            return;
        _animate = false;
        Replay(FADE_OUT_ANIMATION_NAME);
    }

    protected override void OnDestroy() => _valueUpdatedTrigger = default;

    private void BeginCount()
    {
        _animate = true;
        _stackedTime = 0f;
        ShowChange(0);
        Replay(FADE_IN_ANIMATION_NAME);
    }

    private void ShowChange(int change)
    {
        if (change == _shownChange && _stackedTime > 0f)
            return;
        _shownChange = change;
        _animatedText.Text = $"{_prefix}{(change > 0 ? "+" : "")}{change.ToString(CultureInfo.InvariantCulture)}{_suffix}";
    }

    private void Write()
    {
        _text.Text = _currentValue.ToString(CultureInfo.InvariantCulture);
        _valueUpdatedTrigger.Alive?.Invoke(_currentValue);
    }

    private void Replay(string clip)
    {
        _animationFading.Stop();
        _animationFading.Play(clip);
    }
}
