using System.Globalization;
using Transitions;

namespace Zorvik.UI;

/// <summary>How a number that rises, or one that falls, shows its change.</summary>
[Storable]
public sealed class TextAnimationSettings
{
    [Authored] internal bool _enabled = true;
    [Authored] internal Color _textColor = Color.White;

    public bool Enabled => _enabled;
    public Color TextColor => _textColor;
}

/// <summary>
/// A number that tells its changes in a second text: that counts to the difference and fades away, and only then the number follows.
/// </summary>
public sealed class UITextNumberAnimated : Component
{
    public const string FADE_IN_ANIMATION_NAME = "FadeIn", FADE_OUT_ANIMATION_NAME = "FadeOut";

    [Authored] internal Label _text = null!;
    [Authored] internal Label _animatedText = null!;

    /// <summary>Shows and hides the change. The second clip calls <see cref="SetTextFromAnimation"/>.</summary>
    [Authored] internal ClipPlayer _animationFading = null!;

    /// <summary>Runs while it counts.</summary>
    [Authored(Optional = true)] internal SoundSource? _audioSource;
    [Authored] internal TextAnimationSettings _animateIncrease = new(), _animateDecrease = new();

    /// <summary>Seconds that the count takes.</summary>
    [Authored] internal float _timeAnimation = 1f;

    private int _currentValue, _diffValue, _shownChange;
    private bool _initialized, _animate, _isAnimating;
    private float _stackedTime;
    private string _prefix = "", _suffix = "";
    private Listeners<Action<int>> _valueUpdatedTrigger;

    /// <summary>The number that is read now.</summary>
    public event Action<int> ValueUpdatedTrigger { add => _valueUpdatedTrigger.Add(value); remove => _valueUpdatedTrigger.Remove(value); }

    // Around the change.
    public void SetPrefix(string prefix) => _prefix = prefix;
    public void SetSuffix(string suffix) => _suffix = suffix;

    /// <param name="reset">There is nothing to compare with: the value is there at once, as the first one is.</param>
    public void Set(int value, bool reset)
    {
        if (reset) _initialized = false;
        // Told twice while its change is shown.
        if (_initialized && _isAnimating && value == _currentValue) return;
        TextAnimationSettings way = value > _currentValue ? _animateIncrease : _animateDecrease;
        if (!_initialized || value == _currentValue || !way.Enabled)
        {
            SetTextDirectly(value);
            _initialized = true;
            return;
        }
        (_diffValue, _currentValue) = (value - _currentValue, value);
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

    /// <summary>Whoever was hidden meanwhile sees the change from its beginning.</summary>
    protected override void OnEnable()
    {
        if (_animate) BeginCount();
        else if (_isAnimating) Replay(FADE_OUT_ANIMATION_NAME);
    }

    protected override void OnFrame()
    {
        if (!_animate)
        {
            if (_audioSource is { IsPlaying: true } counting) counting.Stop();
            return;
        }
        if (_audioSource is { IsPlaying: false, Enabled: true } source && TransitionManager.TryGetInstance is not { IsInTransition: true })
            source.Play();
        _stackedTime += Clock.UnscaledFrameTime;
        ShowChange((int)Maths.Lerp(0f, _diffValue, _stackedTime / _timeAnimation));
        if (_stackedTime < _timeAnimation) return;
        _animate = false;
        Replay(FADE_OUT_ANIMATION_NAME);
    }

    protected override void OnDestroy() => _valueUpdatedTrigger = default;

    private void BeginCount()
    {
        (_animate, _stackedTime) = (true, 0f);
        ShowChange(0);
        Replay(FADE_IN_ANIMATION_NAME);
    }

    private void ShowChange(int change)
    {
        if (change == _shownChange && _stackedTime > 0f) return;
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
