using System.Collections;
using Zorvik.UI;

namespace NewContent;

/// <summary>The interactions that mark new content as seen.</summary>
[Flags]
public enum NodeValidationType
{
    ValidateOnStare = 1,
    ValidateOnTouch = 2,
    ValidateOnDrag = 4,
    ValidateOnClose = 8,
}

/// <summary>A button or icon that can be marked as new.</summary>
public class NewContentNode : Component
{
    [Authored]
    internal NodeSpecificType _type;

    [Authored]
    internal bool _isVisible = true;

    [Authored]
    internal NodeValidationType _validationType = NodeValidationType.ValidateOnTouch;

    /// <summary>Seconds for which the content must be visible to count as seen.</summary>
    [Authored]
    internal float _validationTime;

    // Appearance and position of the badge.
    [Authored]
    internal UiRect? _spotAnchor; // Stored; nothing reads it.

    [Authored]
    internal SpotType _spotType = SpotType.New; // Stored; nothing reads it.

    [Authored]
    internal SpotSize _spotSize; // Stored; nothing reads it.

    /// <summary>Whether to hide the parents' badges while this one is shown.</summary>
    [Authored]
    internal bool _shouldHideParentsOnDisplay; // Stored; nothing reads it.

    /// <summary>Buttons for marking the content as seen.</summary>
    [Authored]
    internal Button? _buttonToValidate; // Stored; nothing reads it.

    [Authored]
    internal List<Button> _buttonsToValidate = []; // Stored; nothing reads it.

    [Authored]
    internal ButtonDrag? _buttonDragToValidate; // Stored; nothing reads it.

    private Routine? _onScreenValidationRoutine;

    public NodeSpecificType Type => _type;

    /// <summary>The new item to which the badge belongs; null if there is nothing new.</summary>
    public NewContentData? Data { get; set; }

    public bool IsVisible
    {
        get => _isVisible;
        set
        {
            _isVisible = value;
            _onScreenValidationRoutine?.Stop();
            bool isStaredAt = value && Data is { IsLeaf: true } && _validationType.HasFlag(NodeValidationType.ValidateOnStare);
            _onScreenValidationRoutine = isStaredAt ? StartRoutine(ValidateOnScreen()) : null;
        }
    }

    protected override void OnDestroy()
    {
        _onScreenValidationRoutine = null;
        Data = null;
        base.OnDestroy();
    }

    private IEnumerator ValidateOnScreen()
    {
        yield return new WaitSeconds(_validationTime);
        NewContentManager.TryGetInstance?.MarkContentAsSeen(this);
    }
}
