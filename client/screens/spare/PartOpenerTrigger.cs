/*
 * Checks in each frame whether the main camera is inside a box around this object, and acts only
 * when the answer changes. The matching action is then applied to the selected part openers below
 * the target stand. These are searched at that moment, so a car placed on the stand later isn't
 * affected until the next crossing.
 */
namespace Zorvik.Vehicle;

/// <summary>Opens or closes the doors and bonnet of a car when the camera enters or leaves an area.</summary>
public sealed class PartOpenerTrigger : Component
{
    public enum TriggerAction
    {
        None = 0,
        Open = 1,
        Close = 2,
    }

    /// <summary>Parent of the car.</summary>
    [Authored]
    internal SceneObject? _targetStand;

    [Authored]
    internal TriggerAction _actionOnEnter = TriggerAction.Open;

    [Authored]
    internal TriggerAction _actionOnExit = TriggerAction.Close;

    [Authored]
    internal bool _openLeftDoor = true;

    [Authored]
    internal bool _openRightDoor = true;

    [Authored]
    internal bool _openHood = true;

    [Authored]
    internal float _openDuration = 1f;

    /// <summary>Size of the area around this object.</summary>
    [Authored]
    internal Vector3 _size = Vector3.One;

    /// <summary>
    /// Starts as false, so a camera that is inside from the beginning counts as entering.
    /// </summary>
    private bool _isInside;

    protected override void OnFirstFrame()
    {
        if (_targetStand == null)
            Logger.LogWarning(nameof(PartOpenerTrigger), "You haven't selected a target stand, this trigger will not work.");
    }

    protected override void OnFrame()
    {
        // Without a camera or stand the last state is kept, and a crossing is noticed once both
        // are available.
        if (CameraManager.MainFrameCurrentCamera is not { } eye || _targetStand == null)
            return;
        Vector3 place = Transform.InverseTransformPoint(eye.Transform.Position);
        // The position is local and the box is centred on the object, so a size of 4 reaches from
        // -2 to 2. The border counts as inside.
        bool isInside = MathF.Abs(place.X) * 2f <= _size.X && MathF.Abs(place.Y) * 2f <= _size.Y && MathF.Abs(place.Z) * 2f <= _size.Z;
        if (isInside == _isInside)
            return;
        _isInside = isInside;
        ApplyAction(isInside ? _actionOnEnter : _actionOnExit);
    }

    private void ApplyAction(TriggerAction action)
    {
        if (action == TriggerAction.None)
            return;
        // Inactive objects are included, so hidden openers are also moved.
        foreach (PartOpener opener in _targetStand!.Transform.GetComponentsInChildren<PartOpener>(includeInactive: true))
        {
            if (!IsSelectedPart(opener.Part))
                continue;
            if (action == TriggerAction.Open)
                opener.OpenOverTime(_openDuration);
            else
                opener.CloseOverTime(_openDuration);
        }
    }

    /// <summary>
    /// A part without a case here throws, which also ends the loop in ApplyAction, so a new
    /// openable part needs its own case.
    /// </summary>
    private bool IsSelectedPart(PartOpener.OpenablePart part) =>
        part switch
        {
            PartOpener.OpenablePart.LeftDoor => _openLeftDoor,
            PartOpener.OpenablePart.RightDoor => _openRightDoor,
            PartOpener.OpenablePart.EngineHood => _openHood,
            _ => throw new NotImplementedException($"{part}"),
        };
}
