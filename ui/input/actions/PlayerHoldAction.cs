namespace Zorvik.Inputs;

/// <summary>Measures how long another action is held. The value rises from 0 to 1 within `holdDuration`.</summary>
public sealed class PlayerHoldAction(int id, string name, PlayerAction holdAction, float holdDuration)
    : PlayerOneAxisAction(id, name, holdAction, holdAction)
{
    private const float FullPress = 1f;

    private readonly PlayerAction _holdAction = holdAction;
    private float _holdingDuration;
    private float _previousValue;
    private float _previousPress;
    private bool _canCompleteHold = true;

    /// <summary>In seconds.</summary>
    public float HoldingDuration => Enabled ? _holdingDuration : 0f;
    public bool IsHolding => RawValue > 0f;
    public bool IsHold => Enabled && _holdingDuration >= holdDuration;

    /// <summary>Whether the hold ended in this tick.</summary>
    public bool WasHolding => Enabled && RawValue < _previousValue;

    /// <summary>Whether a complete hold was released.</summary>
    public bool WasHold => WasHolding && _previousValue >= 1f;

    /// <summary>Whether the control has been held long enough. Returns true only once per hold.</summary>
    public bool JustCompleteHold
    {
        get
        {
            if (!IsHold || !_canCompleteHold)
                return false;
            _canCompleteHold = false;
            return true;
        }
    }

    public override void Update(ulong updateTick, float deltaTime)
    {
        float press = _holdAction.RawValue;
        _previousValue = RawValue;
        if (press >= FullPress)
        {
            bool isNew = _previousPress <= 0f;
            _canCompleteHold |= isNew;
            _holdingDuration = MathF.Min((isNew ? 0f : _holdingDuration) + deltaTime, holdDuration);
        }
        else
        {
            _holdingDuration = 0f;
            _canCompleteHold = true;
        }
        _previousPress = press;
        CommitWithValue(Maths.Clamp01(_holdingDuration / holdDuration), updateTick, deltaTime);
    }

    public override void ClearInputState()
    {
        _holdingDuration = 0f;
        _previousValue = 0f;
        base.ClearInputState();
    }
}
