using Zorvik.UI;

namespace Zorvik.Kivo.Race.UI;

/// <summary>An animated progress bar with an optional number. Gains and losses have their own colours.</summary>
public sealed class UIProgressionBarDisplay : Component
{
    private const int None = -1;

    // During a change, _barFill shows the smaller value, and _barDiff behind it the larger one.
    [Authored]
    internal Image _barFill = null!;

    [Authored]
    internal Image _barDiff = null!;

    // In seconds.
    [Authored]
    internal float _delayAnimation = 1f;

    [Authored]
    internal float _timeToFill = 2f;

    [Authored]
    internal Color _colorUp = Color.Green;

    [Authored]
    internal Color _colorDown = Color.Red;

    /// <summary>Whether lower levels are better.</summary>
    [Authored]
    internal bool _revertedLevel;

    [Authored]
    internal Label? _amountText;

    [Authored]
    internal Label? _infosText;

    [Authored]
    internal Label? _rewardText;

    [Authored]
    internal Label? _totalToReachText;

    [Authored]
    internal LocalizedRichText? _currentLevelText;

    /// <summary>Placeholder for the level.</summary>
    [Authored]
    internal string _currentLevelReservedString = "";

    [Authored]
    internal ClipPlayer? _levelUpAnimation;

    private bool _animate;
    private bool _animateText;
    private bool _newLevelTriggered;
    private float _currentDelta;
    private float _delayDelta;
    private float _currentProgression;
    private float _newProgression;
    private float _currentProgressionInt;
    private float _newProgressionInt;
    private int _currentLevel = None;

    /// <summary>The bar's value, from 0 to 1. During an animation, still the value at the start.</summary>
    public float CurrentProgression => _currentProgression;
    public int CurrentLevel => _currentLevel;

    public void SetTitle(string identifier, string reservedString, string replacementString)
    {
        if (_infosText == null || _infosText.GetComponent<LocalizedRichText>() is not { } title)
            return;
        title.SetUniqueId(identifier);
        title.ClearReplacementStrings();
        title.AddReplacementString(reservedString, replacementString);
    }

    public void SetAmount(int amount)
    {
        _currentProgressionInt = amount;
        Write(_amountText, $"{amount}");
    }

    public void SetTotal(string total) => Write(_totalToReachText, total);

    public void SetRewardText(string reward) => Write(_rewardText, reward);

    public void SetCurrentLevel(int level, string replacementString = "")
    {
        _currentLevel = level;
        if (replacementString.Length > 0)
            _currentLevelReservedString = replacementString;
        if (_currentLevelText != null)
            _currentLevelText.AddReplacementString(_currentLevelReservedString, $"{level}");
    }

    public void SetProgressionBar(float currentAmount)
    {
        _barDiff.FillAmount = 0f;
        _barFill.FillAmount = currentAmount;
        _currentProgression = currentAmount;
    }

    /// <summary>Marks the difference between both values on the bar. The bar doesn't move yet.</summary>
    /// <param name="currentLevel">A negative value keeps the level.</param>
    public void PrepareAnimation(float currentAmount, float newAmount, int currentLevel)
    {
        _currentProgression = currentAmount;
        _newProgression = newAmount;
        bool isRise = currentAmount < newAmount;
        _barFill.FillAmount = isRise ? currentAmount : newAmount;
        _barDiff.FillAmount = isRise ? newAmount : currentAmount;
        _barDiff.Color = isRise ? _colorUp : _colorDown;
        if (currentLevel >= 0)
            SetCurrentLevel(currentLevel);
    }

    public void PrepareAnimation(float newAmount, int currentLevel) => PrepareAnimation(_currentProgression, newAmount, currentLevel);

    public void AnimateProgressionBar()
    {
        _animate = true;
        _currentDelta = 0f;
        _delayDelta = _delayAnimation;
    }

    public void AnimateProgressionBar(float currentAmount, float newAmount, int currentLevel)
    {
        PrepareAnimation(currentAmount, newAmount, currentLevel);
        AnimateProgressionBar();
    }

    /// <summary>Animates the number together with the bar.</summary>
    public void AnimateProgressionText(int currentAmount, int newAmount)
    {
        SetAmount(currentAmount);
        _newProgressionInt = newAmount;
        _animateText = true;
    }

    public void NewLevelTrigger() => SetCurrentLevel(_currentLevel + (_revertedLevel ? -1 : 1));

    protected override void OnFrame()
    {
        if (!_animate)
            return;
        if (_delayDelta > 0f)
        {
            _delayDelta -= Clock.FrameTime;
            return;
        }
        _currentDelta += Clock.FrameTime;
        float way = Maths.Clamp01(_currentDelta / _timeToFill);
        (_currentProgression < _newProgression ? _barFill : _barDiff).FillAmount = Maths.Lerp(_currentProgression, _newProgression, way);
        if (_animateText)
            Write(_amountText, $"{(int)Maths.Lerp(_currentProgressionInt, _newProgressionInt, way)}");
        if (_currentDelta >= _timeToFill)
        {
            _animate = false;
            _animateText = false;
            _currentProgression = _newProgression;
            return;
        }
        if (_newProgression != 1f || _newLevelTriggered)
            return;
        _newLevelTriggered = true;
        if (_levelUpAnimation == null || !_levelUpAnimation.Play())
            NewLevelTrigger();
    }

    private static void Write(Label? label, string text)
    {
        if (label != null)
            label.Text = text;
    }
}
