using Zorvik.UI;

namespace Zorvik.Kivo.UI;

/// <summary>A place for a reward's box in a <see cref="RewardSocketFan"/>. Moves and rotates the box.</summary>
public sealed class RewardSocket : Component
{
    [Authored]
    internal Transform _rewardCard = null!;

    /// <param name="angle">In degrees.</param>
    public void SetPlacement(float angle, float yOffset)
    {
        Vector3 place = _rewardCard.LocalPosition;
        _rewardCard.LocalPosition = new Vector3(place.X, -yOffset, place.Z);
        _rewardCard.EulerAngles = new Vector3(0f, 0f, angle);
    }
}

/// <summary>Arranges boxes like a hand of cards. Hidden boxes leave no gap.</summary>
public sealed class RewardSocketFan : Component
{
    /// <summary>Its children are the sockets.</summary>
    [Authored]
    internal HorizontalLayout _horizontalLayout = null!;

    // The outermost boxes are rotated by _maxAngle degrees and moved vertically by half of _maxY.
    [Authored]
    internal float _maxAngle;

    [Authored]
    internal float _maxY;

    private readonly List<RewardSocket> _rewardSockets = [];
    private bool _shouldUpdateSocketList;
    private bool _shouldReplaceFan;

    /// <summary>Places the boxes again when the layout has been updated. Call this after showing or hiding boxes.</summary>
    public void AutoPlaceFan() => _shouldUpdateSocketList = _shouldReplaceFan = true;

    public void DebugFan() => AutoPlaceFan();

    public void ResetRotations()
    {
        foreach (RewardSocket socket in _rewardSockets)
            socket.SetPlacement(0f, 0f);
    }

    public void UpdateSocketList()
    {
        _rewardSockets.Clear();
        foreach (Transform place in _horizontalLayout.Transform)
        {
            RewardSocket? socket =
                place.ChildCount > 0 && place.GetChild(0).SceneObject.ActiveSelf ? place.GetComponent<RewardSocket>() : null;
            place.SceneObject.SetActive(socket is not null);
            if (socket is not null)
                _rewardSockets.Add(socket);
        }
    }

    public void UpdateRewardsPlacement()
    {
        UiRect room = _horizontalLayout.UiRect;
        float width = room.Size.X;
        float lean = Transform.EulerAngles.Z;
        foreach (RewardSocket socket in _rewardSockets)
        {
            // -1 at the left edge, 1 at the right edge.
            float side = width > 0f ? (socket.Transform.LocalPosition.X / width + room.Pivot.X - 0.5f) * 2f : 0f;
            socket.SetPlacement(lean - side * _maxAngle, (MathF.Cos(side * MathF.PI * 0.5f) - 1f) * 0.5f * _maxY);
        }
    }

    protected override void OnLateFrame()
    {
        if (_shouldUpdateSocketList)
        {
            UpdateSocketList();
            _shouldUpdateSocketList = false;
        }
        else if (_shouldReplaceFan)
        {
            UpdateRewardsPlacement();
            _shouldReplaceFan = false;
        }
    }

    protected override void OnDestroy() => _rewardSockets.Clear();
}
