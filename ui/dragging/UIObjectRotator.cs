namespace Zorvik.UI;

/// <summary>Lets the player turn another object by dragging, for example a car on a stand.</summary>
public sealed class UIObjectRotator : Component, IDragHandler
{
    [Authored]
    internal Transform? _target;

    /// <summary>In degrees per pixel.</summary>
    [Authored]
    internal float _sensitivity = 1f;

    public Transform? Target
    {
        get => _target;
        set => _target = value;
    }

    public void OnDrag(PointerEventData data)
    {
        if (_target != null)
            _target.LocalRotation *= Quaternion.AngleAxis(-data.Delta.X * _sensitivity, Vector3.Up);
    }
}
