using Zorvik.UI;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>
/// A bar with a row of equally wide rewards at increasing values. Cursors move to new values and collect the rewards that they pass.
/// </summary>
public abstract partial class FriezeWidget : Component
{
    [Authored]
    internal UiRect _friezeTransform = null!;

    [Authored]
    internal HorizontalLayout _containerLayout = null!;

    [Authored]
    internal int _padding;

    [Authored]
    internal int _spacing;

    /// <summary>Whether the rewards share the available width.</summary>
    [Authored]
    internal bool _isFixeSize = true;

    /// <summary>Whether values are animated.</summary>
    [Authored]
    internal bool _isDynamics = true;

    [Authored]
    internal FriezeLevelReward _LevelRewardTemplate = null!;

    [Authored]
    internal List<CursorContainer> _cursorArray = [];

    [Authored]
    internal float _minValue;

    [Authored]
    internal float _maxValue;

    /// <summary>Increase per second during the animation.</summary>
    [Authored]
    internal float _nbValueIncrementSec = 1f;

    private readonly List<FriezeLevelReward> _rewardList = [];
    private bool _isStartAnimationPoint;
    private bool _isInitialize;
    private Vector2 _previousSizeDelta;
    private Listeners<Action<int>> _rewardClickEvent;

    public event Action<int> RewardClickEvent
    {
        add => _rewardClickEvent.Add(value);
        remove => _rewardClickEvent.Remove(value);
    }

    public float MinValue
    {
        get => _minValue;
        set => _minValue = value;
    }

    /// <summary>Value at the right end. While it's 0, the cursors aren't moved.</summary>
    public float MaxValue
    {
        get => _maxValue;
        set => _maxValue = value;
    }

    public float NbValueIncrementSec
    {
        get => _nbValueIncrementSec;
        set => _nbValueIncrementSec = value;
    }

    public bool IsDynamics => _isDynamics;
    public bool IsInitialize => _isInitialize;
    public bool IsReward => _rewardList.Count > 0;
    public IReadOnlyList<FriezeLevelReward> RewardList => _rewardList;
    public IReadOnlyList<CursorContainer> CursorArray => _cursorArray;
    public UiRect RewardContainer => _containerLayout.UiRect;

    /// <summary>Width of all rewards together.</summary>
    public float Width => IsReward ? _rewardList.Count * _rewardList[0].Width + _spacing * (_rewardList.Count - 1) : 0f;

    /// <summary>Width of the rewards including the margins.</summary>
    public float WidthContainer => Width + _friezeTransform.OffsetMin.X - _friezeTransform.OffsetMax.X;

    /// <summary>Recreates the rewards and resets the cursors.</summary>
    public virtual void Init()
    {
        _isStartAnimationPoint = false;
        RemoveReward();
        foreach (CursorContainer cursor in _cursorArray)
        {
            cursor.ApplyChange(this);
            cursor.ClearThresholdCursor();
        }
        InitCursorValue();
        InitReward();
        UpdateSize();
        CheckAllCursorThresholdCursor();
        _isInitialize = true;
    }

    /// <param name="nbReward">Total number of rewards.</param>
    public SceneObject AddReward(float thresholdValue, float nbReward)
    {
        FriezeLevelReward reward = EngineObject.Clone(_LevelRewardTemplate, _containerLayout.Transform);
        reward.SceneObject.SetActive(true);
        reward.Init(this, thresholdValue);
        int place = _rewardList.FindIndex(other => other.ThresholdValue > thresholdValue);
        if (place < 0)
            _rewardList.Add(reward);
        else
        {
            int sibling = _rewardList[place].Transform.SiblingIndex;
            _rewardList.Insert(place, reward);
            reward.Transform.SiblingIndex = sibling;
        }
        SetRewardWidth(reward, nbReward);
        return reward.SceneObject;
    }

    /// <summary>Returns how far along the bar a value lies, from 0 (left) to 1 (right). Values between two rewards are interpolated.</summary>
    public float GetNormalizedValue(float value)
    {
        if (!IsReward)
        {
            Logger.LogError(GetType().Name, "Reward list is null or empty");
            return 0f;
        }
        int next = 0;
        while (next < _rewardList.Count && value >= _rewardList[next].ThresholdValue)
            next++;
        if (next == _rewardList.Count)
            return Maths.Clamp01(value / _maxValue);
        float width = _rewardList[0].Width;
        float whole = Width;
        float from = next == 0 ? 0f : _rewardList[next - 1].ThresholdValue;
        float start = next == 0 ? 0f : (next * width + (next - 1) * _spacing) / whole;
        float end = ((next + 1) * width + next * _spacing) / whole;
        return Maths.Lerp(start, end, (value - from) / (_rewardList[next].ThresholdValue - from));
    }

    /// <summary>Returns the distance of a value from the left edge of the row, including the margin.</summary>
    public float GetPosition(float value) => _friezeTransform.OffsetMin.X + GetNormalizedValue(value) * Width;

    public void OnRewardClic(FriezeLevelReward reward)
    {
        int place = _rewardList.IndexOf(reward);
        if (place < 0)
            Logger.LogError(GetType().Name, "reward not found in rewardList");
        else
            _rewardClickEvent.Alive?.Invoke(place);
    }

    /// <summary>Adds the rewards and sets the maximum value.</summary>
    protected abstract void InitReward();
    protected abstract void InitCursorValue();

    /// <summary>Adapts the layout if the window was resized, and continues the animation.</summary>
    protected override void OnFrame()
    {
        if (_isFixeSize && _isInitialize && RewardContainer.Size != _previousSizeDelta)
        {
            foreach (FriezeLevelReward reward in _rewardList)
                SetRewardWidth(reward, _rewardList.Count);
            UpdateSize();
        }
        if (_isDynamics && _isStartAnimationPoint)
            MoveCursors();
    }

    protected override void OnDestroy()
    {
        _rewardList.Clear();
        _rewardClickEvent = default;
        foreach (CursorContainer cursor in _cursorArray)
            cursor.ClearValueJoinNextValueEvent();
    }

    /// <summary>Updates the layout and lines up the rewards with their values on the frieze.</summary>
    protected void UpdateSize()
    {
        _previousSizeDelta = RewardContainer.Size;
        if (!IsReward)
            return;
        float right = _rewardList[0].RightOffset;
        _containerLayout.Padding = new Padding(_padding + (int)right, _padding, 0, 0);
        _containerLayout.Spacing = _spacing;
        _friezeTransform.OffsetMin = new Vector2(_padding, _friezeTransform.OffsetMin.Y);
        _friezeTransform.OffsetMax = new Vector2(-right - _padding, _friezeTransform.OffsetMax.Y);
        foreach (CursorContainer cursor in _cursorArray)
            cursor.RefreshValue();
    }

    protected void RemoveReward()
    {
        foreach (FriezeLevelReward reward in _rewardList)
            EngineObject.Destroy(reward.SceneObject);
        _rewardList.Clear();
    }

    /// <summary>
    /// Sets the width of a reward, so that all rewards fit into the row. Leaves room for the margin that <see cref="UpdateSize"/> adds, which can be
    /// half as wide as a reward.
    /// </summary>
    private void SetRewardWidth(FriezeLevelReward reward, float count)
    {
        if (!_isFixeSize)
            return;
        float width = (RewardContainer.Size.X - (2 * _padding + (count - 1f) * _spacing)) / (count + 0.5f);
        if (reward.GetComponent<LayoutElement>() is { } element)
            element.MinSize = element.PreferredSize = new Vector2(width, element.PreferredSize.Y);
        reward.Width = width;
    }
}
