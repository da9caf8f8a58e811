namespace Zorvik.Kivo.Leaderboards;

/// <summary>A reward on a <see cref="FriezeWidget"/>, collected when its value is reached.</summary>
public class FriezeLevelReward : Component
{
    /// <summary>Marks the point of the reward that is aligned with its value on the frieze. If null, the reward's centre is aligned.</summary>
    [Authored]
    internal UiRect? _rewardPositionTransform;

    private FriezeWidget? _frieze;
    private float _thresholdValue;
    private bool _isCollected;

    public FriezeWidget? Frieze => _frieze.Alive;
    public float ThresholdValue => _thresholdValue;
    public bool IsCollected => _isCollected;
    public float Width
    {
        get => Rect.Size.X;
        set => Rect.SetSize(UiAxis.Horizontal, value);
    }

    public float LeftOffset => Width * 0.5f + PointX;
    public float RightOffset => Width * 0.5f - PointX;

    private UiRect Rect => (UiRect)Transform;
    private float PointX => _rewardPositionTransform != null ? _rewardPositionTransform.LocalPosition.X : 0f;

    public void Init(FriezeWidget frieze, float thresholdValue)
    {
        _frieze = frieze;
        int[] reached = frieze.GetCursorCollect(thresholdValue);
        if (reached.Length == 0)
            ResetReward();
        foreach (int cursor in reached)
            Collect(cursor, useAnimation: false);
        SetThresholdValue(thresholdValue);
    }

    public virtual void SetThresholdValue(float value) => _thresholdValue = value;

    public virtual void Collect(int cursorIndex, bool useAnimation) => _isCollected = true;

    public virtual void ResetReward() => _isCollected = false;

    // Bound to the reward's card.
    public void OnClickReward() => Frieze?.OnRewardClic(this);
}
